#include "display/Painter.h"

#include <GLES3/gl3.h>

#include <string>

#include "display/Borders.h"
#include "display/DrawOrder.h"
#include "display/GpuContext.h"
#include "display/GpuStage.h"
#include "display/Mask.h"
#include "display/PhotoPace.h"
#include "kernel/Error.h"

namespace poker {

namespace {

constexpr const char* VERTEX_SHADER = R"(#version 300 es
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
uniform vec4 stage; // scale and offset to clip space
out vec2 at;
out vec2 onStage;
out vec4 tint;
void main() {
    at = uv;
    onStage = place;
    tint = color;
    gl_Position = vec4(place * stage.xy + stage.zw, 0.0, 1.0);
})";

// A mask multiplies; each further one that lies round it does too.
constexpr const char* FRAGMENT_SHADER = R"(
precision highp float;
in vec2 at;
in vec2 onStage;
in vec4 tint;
uniform sampler2D picture;
#if MASKS > 0
uniform sampler2D masks[MASKS];
uniform vec3 toMask[2 * MASKS]; // from the stage to the mask's area, 0 to 1
uniform vec4 cuts[2 * MASKS];   // where its borders end, in the area and in the picture
uniform vec4 inked[MASKS];      // what the texture holds of the picture: place and size
uniform vec3 toTexel[2 * MASKS];
uniform float threshold[MASKS];
float along(float place, vec4 cut) {
    return place < cut.x   ? place / cut.x * cut.z
           : place > cut.y ? cut.w + (place - cut.y) / (1.0 - cut.y) * (1.0 - cut.w)
                           : cut.z + (place - cut.x) / (cut.y - cut.x) * (cut.w - cut.z);
}
float share(sampler2D mask, vec3 row1, vec3 row2, vec4 cut1, vec4 cut2, vec4 ink, vec3 texel1, vec3 texel2,
            float limit) {
    vec2 place = vec2(dot(row1, vec3(onStage, 1.0)), dot(row2, vec3(onStage, 1.0)));
    vec2 edge = max(fwidth(place), vec2(1e-6));
    vec2 inside = clamp(place / edge + 0.5, 0.0, 1.0) * clamp((1.0 - place) / edge + 0.5, 0.0, 1.0);
    place = clamp(place, 0.0, 1.0);
    vec3 at = vec3((vec2(along(place.x, cut1), along(place.y, cut2)) - ink.xy) / ink.zw, 1.0);
    vec3 held = vec3(clamp(at.xy, 0.0, 1.0), 1.0);
    float alpha = at == held ? texture(mask, vec2(dot(texel1, held), dot(texel2, held))).a : 0.0;
    if (limit >= 0.0) {
        float soft = max(fwidth(alpha), 2.0 / 255.0); // alpha comes in steps
        alpha = clamp((alpha - limit) / soft, 0.0, 1.0);
    }
    return alpha * inside.x * inside.y;
}
#endif
out vec4 result;
void main() {
#if DISTANCE_FIELD
    float distance = texture(picture, at).a;
    float soft = fwidth(distance) * 0.7;
    result = tint * smoothstep(0.5 - soft, 0.5 + soft, distance);
#else
    result = tint * texture(picture, at);
#endif
#if MASKS > 0
    result *= share(masks[0], toMask[0], toMask[1], cuts[0], cuts[1], inked[0], toTexel[0], toTexel[1],
                    threshold[0]);
#endif
#if MASKS > 1
    result *= share(masks[1], toMask[2], toMask[3], cuts[2], cuts[3], inked[1], toTexel[2], toTexel[3],
                    threshold[1]);
#endif
})";

constexpr int MOST_MASKS = 2;

GLuint compile(GLenum kind, const std::string& source) {
    const GLuint shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint isCompiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
    if (!isCompiled) {
        char log[1024] = "";
        glGetShaderInfoLog(shader, sizeof log, nullptr, log);
        throw Error("A shader does not compile: " + std::string(log));
    }
    return shader;
}

} // namespace

struct Painter::Program {
    Ink ink;
    int masks;
    GLuint handle;
    GLint stage;
    GLint toMask;
    GLint cuts;
    GLint inked;
    GLint toTexel;
    GLint threshold;
};

Painter::Painter() {
    restoreContext();
}

Painter::~Painter() {
    for (const Program& program : programs_)
        glDeleteProgram(program.handle);
    glDeleteBuffers(1, &vertexBuffer_);
    glDeleteBuffers(1, &indexBuffer_);
    glDeleteVertexArrays(1, &vertexArray_);
}

void Painter::restoreContext() {
    if (aside_) aside_->restoreContext();
    programs_.clear();
    glGenVertexArrays(1, &vertexArray_);
    glBindVertexArray(vertexArray_);
    glGenBuffers(1, &vertexBuffer_);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex),
                          reinterpret_cast<void*>(offsetof(Vertex, x)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex),
                          reinterpret_cast<void*>(offsetof(Vertex, u)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex),
                          reinterpret_cast<void*>(offsetof(Vertex, color)));
    for (const GLuint attribute : {0U, 1U, 2U})
        glEnableVertexAttribArray(attribute);
    glGenBuffers(1, &indexBuffer_);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer_);
}

Painter::Program& Painter::programFor(const Batch& batch) {
    int masks = 0;
    for (int mask = batch.mask; mask >= 0 && masks < MOST_MASKS; mask = masks_[mask].outer)
        ++masks;
    for (Program& program : programs_) {
        if (program.ink == batch.ink && program.masks == masks) return program;
    }
    const GLuint handle = glCreateProgram();
    const std::string header = "#version 300 es\n#define MASKS " + std::to_string(masks) +
                               "\n#define DISTANCE_FIELD " + (batch.ink == Ink::DISTANCE_FIELD ? "1" : "0");
    const GLuint vertexShader = compile(GL_VERTEX_SHADER, VERTEX_SHADER);
    const GLuint fragmentShader = compile(GL_FRAGMENT_SHADER, header + FRAGMENT_SHADER);
    glAttachShader(handle, vertexShader);
    glAttachShader(handle, fragmentShader);
    glLinkProgram(handle);
    glDeleteShader(vertexShader);
    glDeleteShader(fragmentShader);
    glUseProgram(handle);
    glUniform1i(glGetUniformLocation(handle, "picture"), 0);
    const GLint units[MOST_MASKS] = {1, 2};
    if (masks > 0) glUniform1iv(glGetUniformLocation(handle, "masks"), masks, units);
    programs_.push_back({batch.ink, masks, handle, glGetUniformLocation(handle, "stage"),
                         glGetUniformLocation(handle, "toMask"), glGetUniformLocation(handle, "cuts"),
                         glGetUniformLocation(handle, "inked"), glGetUniformLocation(handle, "toTexel"),
                         glGetUniformLocation(handle, "threshold")});
    return programs_.back();
}

void Painter::begin(const Rectangle& area) {
    vertices_.clear();
    indices_.clear();
    batches_.clear();
    masks_.clear();
    matrix_ = {1, 0, 0, 1, -area.x, -area.y};
    alpha_ = 1;
    mask_ = -1;
    size_ = {area.width, area.height};
    clip_ = {0, 0, area.width, area.height};
}

void Painter::collect(GpuStage& stage) {
    begin({0, 0, stage.stageWidth(), stage.stageHeight()});
    background_ = stage.color();
    stage.render(*this);
}

std::size_t Painter::fingerprint() const {
    std::size_t all = 0;
    const auto add = [&all](const void* data, std::size_t bytes) {
        all = all * 31 + std::hash<std::string_view>()({static_cast<const char*>(data), bytes});
    };
    add(vertices_.data(), vertices_.bytes());
    for (const Batch& batch : batches_)
        add(&batch.pixels, sizeof batch.pixels);
    for (const MaskState& mask : masks_) {
        add(&mask.toMask, sizeof mask.toMask);
        add(&mask.threshold, sizeof mask.threshold);
    }
    return all;
}

void Painter::filter(Filtered& kept, const Rectangle& area, double scale,
                     const std::function<void(Painter&)>& draw, const std::function<void(Bitmap&)>& work) {
    if (!aside_) aside_ = std::make_unique<Painter>();
    aside_->begin(area);
    aside_->isOpaque_ = false;
    draw(*aside_);
    const std::size_t drawn = aside_->fingerprint();
    if (kept.texture && kept.drawn == drawn && kept.texture->scale() == scale) return;
    const auto pixels = [scale](double units) { return std::max(1, static_cast<int>(units * scale)); };
    Bitmap picture = aside_->toBitmap(pixels(area.width), pixels(area.height));
    work(picture);
    kept = {Texture::fromBitmap(std::move(picture), scale), drawn};
}

void Painter::draw(DisplayObject& object) {
    if (object.isHidden()) return;
    const Matrix outerMatrix = matrix_;
    const double outerAlpha = alpha_;
    matrix_ = outerMatrix * object.transform();
    alpha_ *= object.alpha();

    if (const Mask* mask = object.mask().get()) {
        const int outerMask = mask_;
        const Rectangle outerClip = clip_;
        const Rectangle& area = mask->area();
        clip_ = clip_.intersection(matrix_.boundsOf(area));
        const bool isUpright = matrix_.b == 0 && matrix_.c == 0;
        if (mask->texture() || !isUpright) {
            const Matrix toArea =
                Matrix{1 / area.width, 0, 0, 1 / area.height, -area.x / area.width, -area.y / area.height} *
                matrix_.inverse();
            masks_.push_back({toArea,
                              {area.width, area.height},
                              mask->texture() ? mask->texture() : Texture::white(),
                              mask->threshold(),
                              mask_});
            mask_ = static_cast<int>(masks_.size()) - 1;
        }
        if (!clip_.isEmpty()) object.render(*this);
        mask_ = outerMask;
        clip_ = outerClip;
    } else {
        object.render(*this);
    }
    matrix_ = outerMatrix;
    alpha_ = outerAlpha;
}

inline void Painter::batchFor(const Texture& texture, Ink ink) {
    GpuPixels* pixels = texture.pixels().get();
    if (!batches_.empty()) {
        const Batch& last = batches_.back();
        if (last.pixels == pixels && last.ink == ink && last.mask == mask_ && last.clip == clip_) {
            return;
        }
    }
    batches_.push_back({pixels, ink, mask_, clip_, indices_.size(), 0});
}

inline std::uint32_t Painter::colorOf(std::uint32_t tint) const {
    if (alpha_ == 1) return 255U << 24 | (tint & 255) << 16 | (tint & 0xFF00) | (tint >> 16 & 255);
    const auto byte = [this](std::uint32_t value) {
        return static_cast<std::uint32_t>(value * alpha_ + 0.5);
    };
    return byte(tint >> 16 & 255) | byte(tint >> 8 & 255) << 8 | byte(tint & 255) << 16 | byte(255) << 24;
}

void Painter::addQuad(const Rectangle& place, const Texture& texture, const Rectangle& part,
                      std::uint32_t tint, Ink ink) {
    batchFor(texture, ink);
    const std::uint32_t color = colorOf(tint);
    // One corner and two edges give the others.
    const Point start = matrix_.apply({place.x, place.y});
    const Point across{matrix_.a * place.width, matrix_.b * place.width};
    const Point down{matrix_.c * place.height, matrix_.d * place.height};
    const Point uv = texture.uv(part.x, part.y);
    const Point uvEnd = texture.uv(part.right(), part.bottom());
    const Point uvAcross = texture.isTurned() ? Point{uv.x, uvEnd.y} : Point{uvEnd.x, uv.y};
    const Point uvDown = texture.isTurned() ? Point{uvEnd.x, uv.y} : Point{uv.x, uvEnd.y};

    const auto first = static_cast<std::uint32_t>(vertices_.size());
    Vertex* vertex = vertices_.add(4);
    const auto put = [&](std::size_t corner, double x, double y, const Point& texel) {
        vertex[corner] = {static_cast<float>(x), static_cast<float>(y), static_cast<float>(texel.x),
                          static_cast<float>(texel.y), color};
    };
    put(0, start.x, start.y, uv);
    put(1, start.x + across.x, start.y + across.y, uvAcross);
    put(2, start.x + down.x, start.y + down.y, uvDown);
    put(3, start.x + across.x + down.x, start.y + across.y + down.y, uvEnd);

    std::uint32_t* index = indices_.add(6);
    constexpr std::uint32_t CORNERS[] = {0, 1, 2, 1, 3, 2};
    for (std::size_t i = 0; i < 6; ++i)
        index[i] = first + CORNERS[i];
    batches_.back().indexCount += 6;
}

void Painter::addTriangles(const std::vector<Point>& corners, std::uint32_t tint) {
    batchFor(*Texture::white(), Ink::PLAIN);
    const std::uint32_t color = colorOf(tint);
    for (const Point& corner : corners) {
        const Point at = matrix_.apply(corner);
        *indices_.add(1) = static_cast<std::uint32_t>(vertices_.size());
        *vertices_.add(1) = {static_cast<float>(at.x), static_cast<float>(at.y), 0.5F, 0.5F, color};
    }
    batches_.back().indexCount += corners.size();
}

void Painter::drawStage(GpuStage& stage, int surfaceHeight, const Rectangle& viewPort) {
    collect(stage);
    const PhotoPace pace;
    flush(surfaceHeight, viewPort);
    if (pace.isLate()) stage.requestDrawing();
}

// A mask's picture may have borders that keep their size, and may be trimmed or turned in its atlas.
void Painter::setPicture(const Program& program, int index, const MaskState& state) {
    const Texture& texture = *state.texture;
    const Borders all(texture, texture.scale9Grid(), state.area.x, state.area.y);
    const auto setCuts = [&all](GLint place, double area, double picture, double before, double after) {
        glUniform4f(place, static_cast<float>(before * all.scale / area),
                    static_cast<float>(1 - after * all.scale / area), static_cast<float>(before / picture),
                    static_cast<float>(1 - after / picture));
    };
    setCuts(program.cuts + 2 * index, state.area.x, texture.width(), all.left, all.right);
    setCuts(program.cuts + 2 * index + 1, state.area.y, texture.height(), all.top, all.bottom);
    const Rectangle inked = texture.inked();
    glUniform4f(program.inked + index, static_cast<float>(inked.x / texture.width()),
                static_cast<float>(inked.y / texture.height()),
                static_cast<float>(inked.width / texture.width()),
                static_cast<float>(inked.height / texture.height()));
    const Point start = texture.uv(0, 0);
    const Point across = texture.uv(1, 0);
    const Point down = texture.uv(0, 1);
    const float rows[6] = {static_cast<float>(across.x - start.x),
                           static_cast<float>(down.x - start.x),
                           static_cast<float>(start.x),
                           static_cast<float>(across.y - start.y),
                           static_cast<float>(down.y - start.y),
                           static_cast<float>(start.y)};
    glUniform3fv(program.toTexel + 2 * index, 2, rows);
}

void Painter::flush(int surfaceHeight, const Rectangle& viewPort) {
    const auto component = [&](int shift) { return static_cast<float>(background_ >> shift & 255) / 255.0F; };
    glClearColor(component(16), component(8), component(0), isOpaque_ ? 1 : 0);
    glDisable(GL_SCISSOR_TEST);
    glClear(GL_COLOR_BUFFER_BIT);
    // The GPU counts from the bottom.
    const double bottom = surfaceHeight - viewPort.bottom();
    glViewport(static_cast<int>(viewPort.x), static_cast<int>(bottom), static_cast<int>(viewPort.width),
               static_cast<int>(viewPort.height));
    glEnable(GL_SCISSOR_TEST);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glBindVertexArray(vertexArray_);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices_.bytes()), vertices_.data(),
                 GL_STREAM_DRAW);
    static DrawOrder<Batch> order;
    const std::vector<std::uint32_t>& indices =
        order.join(batches_, vertices_.data(), indices_.data(), size_);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof indices[0]),
                 indices.data(), GL_STREAM_DRAW);

    const double scaleX = viewPort.width / size_.x;
    const double scaleY = viewPort.height / size_.y;
    for (const Batch& batch : batches_) {
        if (batch.clip.isEmpty()) continue;
        const double left = std::round(batch.clip.x * scaleX);
        const double top = std::round(batch.clip.y * scaleY);
        const double right = std::round(batch.clip.right() * scaleX);
        const double low = std::round(batch.clip.bottom() * scaleY);
        glScissor(static_cast<int>(viewPort.x + left), static_cast<int>(bottom + viewPort.height - low),
                  static_cast<int>(right - left), static_cast<int>(low - top));

        const GLuint picture = batch.pixels->handle();
        const Program& program = programFor(batch);
        glUseProgram(program.handle);
        glUniform4f(program.stage, static_cast<float>(2 / size_.x), static_cast<float>(-2 / size_.y), -1, 1);
        int mask = batch.mask;
        for (int i = 0; i < program.masks; ++i, mask = masks_[mask].outer) {
            const MaskState& state = masks_[mask];
            const Matrix& m = state.toMask;
            const float rows[6] = {static_cast<float>(m.a),  static_cast<float>(m.c),
                                   static_cast<float>(m.tx), static_cast<float>(m.b),
                                   static_cast<float>(m.d),  static_cast<float>(m.ty)};
            glUniform3fv(program.toMask + 2 * i, 2, rows);
            setPicture(program, i, state);
            glUniform1f(program.threshold + i, static_cast<float>(state.threshold));
            const GLuint pixels = state.texture->pixels()->handle();
            glActiveTexture(GL_TEXTURE1 + static_cast<GLenum>(i));
            glBindTexture(GL_TEXTURE_2D, pixels);
        }
        glActiveTexture(GL_TEXTURE0);
        glBindTexture(GL_TEXTURE_2D, picture);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.indexCount), GL_UNSIGNED_INT,
                       reinterpret_cast<void*>(batch.firstIndex * sizeof(std::uint32_t)));
    }
    glDisable(GL_SCISSOR_TEST);
}

Bitmap Painter::toBitmap(GpuStage& stage, int width, int height) {
    collect(stage);
    return toBitmap(width, height);
}

Bitmap Painter::toBitmap(int width, int height) {
    GLint surface = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &surface);
    GLint samples = 0;
    glGetIntegerv(GL_MAX_SAMPLES, &samples);
    GLuint frames[2] = {};
    GLuint colors[2] = {};
    glGenFramebuffers(2, frames);
    glGenRenderbuffers(2, colors);
    for (int i = 0; i < 2; ++i) { // drawn with several samples a pixel, then resolved to one
        glBindRenderbuffer(GL_RENDERBUFFER, colors[i]);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, i == 0 ? samples : 0, GL_RGBA8, width, height);
        glBindFramebuffer(GL_FRAMEBUFFER, frames[i]);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, colors[i]);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, frames[0]);
    flush(height, {0, 0, static_cast<double>(width), static_cast<double>(height)});
    glBindFramebuffer(GL_READ_FRAMEBUFFER, frames[0]);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, frames[1]);
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, frames[1]);
    Bitmap upsideDown(width, height);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, upsideDown.pixels.data());
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(surface));
    glDeleteFramebuffers(2, frames);
    glDeleteRenderbuffers(2, colors);

    Bitmap bitmap(width, height);
    for (int y = 0; y < height; ++y) {
        std::copy_n(upsideDown.at(0, height - 1 - y), static_cast<std::size_t>(width) * 4, bitmap.at(0, y));
    }
    return bitmap;
}

} // namespace poker
