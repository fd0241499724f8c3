/*
 * Keeps textures and atlas parts by name, and loads them from files without holding up the loop.
 * enqueue only notes names; loadQueue turns them into a Queue, starting a background read for each
 * file unless readAhead has a current one. loadNext then walks the entries in their order, waiting
 * where a file isn't read yet, and take makes a texture of a picture or pairs a description with
 * its sheet. A failed file travels as an error text in its Content and is reported in its turn, so
 * the walk still reaches its end.
 */
#include "assets/ResourceManager.h"

#include <cmath>
#include <filesystem>
#include <memory>
#include <pugixml.hpp>

#include "display/Png.h"
#include "display/text/Fonts.h"
#include "foundation/platform/SystemUtil.h"
#include "kernel/Background.h"
#include "kernel/Loop.h"
#include "runtime/Files.h"

namespace poker::assets {

using foundation::SystemUtil;

// Single textures win over atlas parts of the same name. Among atlases the first by name wins, as
// the map is sorted, whatever order they were loaded in.
Ref<Texture> ResourceManager::find(std::string_view name) const {
    if (const auto texture = textures_.find(name); texture != textures_.end()) return texture->second;
    for (const auto& [atlas, parts] : atlases_) {
        if (const auto part = parts.find(name); part != parts.end()) return part->second;
    }
    return {};
}

Ref<Texture> ResourceManager::getTexture(std::string_view name) const {
    Ref<Texture> texture = find(name);
    if (!texture) throw Error(std::string(name) + " -- there is no such texture");
    return texture;
}

void ResourceManager::addTexture(const std::string& name, Ref<Texture> texture) {
    textures_[name] = std::move(texture);
}

namespace {
// The document is returned whole because pugixml nodes only point into it: callers have to keep it
// as long as they walk its nodes.
pugi::xml_document parse(const std::string& name, std::string_view description) {
    pugi::xml_document document;
    if (const auto result = document.load_buffer(description.data(), description.size()); !result)
        throw Error("The description of " + name + " can't be read: " + result.description());
    return document;
}
} // namespace

void ResourceManager::addBitmapFont(const std::string& name, const Ref<Texture>& sheet,
                                    std::string_view description) {
    const pugi::xml_document document = parse(name, description);
    const pugi::xml_node root = document.document_element();
    BitmapFont font{.size = root.attribute("size").as_double(),
                    .ascent = root.attribute("ascent").as_double(),
                    .descent = root.attribute("descent").as_double()};
    const double margin = root.attribute("margin").as_double();
    for (const pugi::xml_node& node : root.children("Letter")) {
        // Places on the sheet are given in its pixels and become stage units here: at scale 2, an
        // x of 64 turns into 32. Size, ascent, margin and advance are taken as they are.
        const auto number = [&](const char* attribute) {
            return node.attribute(attribute).as_double() / sheet->scale();
        };
        // The picture of a letter has a margin around it, so it starts further up and left. With
        // an ascent of 30 and a margin of 2, top is -32 and left is -2.
        font.letters[node.attribute("code").as_uint()] = {
            {.texture = sheet->part({number("x"), number("y"), number("width"), number("height")}),
             .left = -margin,
             .top = -margin - font.ascent,
             .size = font.size},
            node.attribute("advance").as_double()};
    }
    Fonts::get().add(name, std::move(font));
}

void ResourceManager::addTextureAtlas(const std::string& name, const Ref<Texture>& sheet,
                                      std::string_view description) {
    const pugi::xml_document document = parse(name, description);
    // Reached only when the description could be parsed, so a broken one leaves the old atlas as
    // it was. A good one replaces all parts, and names it no longer lists are gone.
    auto& parts = atlases_[name];
    parts.clear();
    const double scale = sheet->scale();
    for (const pugi::xml_node& node : document.document_element().children("SubTexture")) {
        const auto number = [&](const char* attribute) {
            return node.attribute(attribute).as_double() / scale;
        };
        Rectangle frame;
        if (node.attribute("frameWidth"))
            frame = {number("frameX"), number("frameY"), number("frameWidth"), number("frameHeight")};
        const auto part = sheet->part({number("x"), number("y"), number("width"), number("height")}, frame,
                                      node.attribute("rotated").as_bool());
        if (node.attribute("gridWidth"))
            part->setScale9Grid(
                {number("gridX"), number("gridY"), number("gridWidth"), number("gridHeight")});
        // The opaque part is kept as shares of the picture, so the sheet's scale cancels out: 80
        // of a width of 100 gives 0.8 at any scale.
        if (const double width = number("width"), height = number("height"); node.attribute("opaqueWidth"))
            part->setOpaque({number("opaqueX") / width, number("opaqueY") / height,
                             number("opaqueWidth") / width, number("opaqueHeight") / height});
        parts[node.attribute("name").value()] = part;
    }
}

void ResourceManager::removeTexture(std::string_view name) {
    // Searched first because erase by key takes no string_view before C++23. An unknown name
    // changes nothing.
    if (const auto found = textures_.find(name); found != textures_.end()) textures_.erase(found);
}
void ResourceManager::removeTextureAtlas(std::string_view name) {
    if (const auto found = atlases_.find(name); found != atlases_.end()) atlases_.erase(found);
}

void ResourceManager::enqueue(const std::string& name, const std::string& file) {
    queued_.emplace_back(name, file);
}

namespace {

constexpr double AHEAD = 60'000; // milliseconds

// The pixels stay only until the GPU has them. Should it lose them, they are unpacked anew.
class PackedPicture final : public PixelSource {
public:
    PackedPicture(std::string png, Bitmap bitmap) : png_(std::move(png)), bitmap_(std::move(bitmap)) {}
    const Bitmap& load() override {
        // Empty pixels mean that release was called. The packed PNG stays in memory for this, so
        // the file isn't read again.
        if (bitmap_.pixels.empty()) bitmap_ = fromPng(png_, INFINITY);
        return bitmap_;
    }
    void release() override { bitmap_ = {}; }

private:
    std::string png_;
    Bitmap bitmap_;
};

struct Content {
    std::string bytes;
    Bitmap picture;
    std::string error; // why it can't be read
};

// Runs in the background, so nothing is thrown out of it: a failure becomes the error text, which
// loadNext raises later.
std::shared_ptr<Content> load(const std::string& file) {
    auto content = std::make_shared<Content>();
    try {
        Maybe<std::string> bytes = readFile(file);
        if (!bytes) throw Error("It isn't there");
        content->bytes = std::move(*bytes);
        if (file.ends_with(".png")) content->picture = fromPng(content->bytes, INFINITY);
    } catch (const std::exception& error) {
        content->error = file + " can't be read: " + error.what();
    }
    return content;
}

// With an error code a missing file doesn't throw but gives the smallest time. Two looks at a
// missing file therefore agree.
std::filesystem::file_time_type writtenAt(const std::string& file) {
    std::error_code missing;
    return std::filesystem::last_write_time(file, missing);
}

} // namespace

struct ResourceManager::Reading : Object {
    std::filesystem::file_time_type version; // another one has to be read anew
    std::shared_ptr<Content> content;        // once it is there
    Callback<> onRead;
};

Ref<ResourceManager::Reading> ResourceManager::read(const std::string& file) {
    const auto reading = make<Reading>();
    // Noted before the reading starts. If the file is written meanwhile, its time differs later
    // and loadQueue reads it anew; noted afterwards, old bytes could pass for current ones.
    reading->version = writtenAt(file);
    inBackground<std::shared_ptr<Content>>([file] { return load(file); },
                                           unowned([reading](const std::shared_ptr<Content>& content) {
                                               reading->content = content;
                                               // Emptied before the call, because onRead holds the
                                               // queue and the queue holds this Reading: left in
                                               // place, the two would keep each other alive.
                                               std::exchange(reading->onRead, {})();
                                           }));
    return reading;
}

void ResourceManager::readAhead(const std::string& file) {
    ahead_[file] = read(file);
    // By then loadQueue may have taken the entry out, and erasing does nothing.
    Loop::current().after(AHEAD, bind(this, [this, file] { ahead_.erase(file); }));
}

// The state of one loadQueue call, kept alive by the callbacks that wait on it. Sheets and
// descriptions are collected here until both halves of an atlas have come.
struct ResourceManager::Queue : Object {
    struct Entry {
        std::string name;
        Ref<Reading> file;
    };
    std::vector<Entry> entries;
    std::size_t next = 0;
    std::map<std::string, Ref<Texture>> sheets;
    std::map<std::string, std::string> descriptions;
    Callback<ResourceManager&> onComplete;
    Callback<const std::string&> onError;
    Callback<double> onProgress;
};

void ResourceManager::loadQueue(Callback<ResourceManager&> onComplete, Callback<const std::string&> onError,
                                Callback<double> onProgress) {
    const auto queue = make<Queue>();
    // The list is emptied at once, so what is enqueued from now on belongs to the next loadQueue.
    for (const auto& [name, file] : std::exchange(queued_, {})) {
        // Extracting hands the reading to this queue alone, which matters because take moves the
        // bytes out of it. The same file queued twice is read a second time.
        const auto ahead = ahead_.extract(file);
        const bool isCurrent = ahead && ahead.mapped()->version == writtenAt(file);
        queue->entries.push_back({name, isCurrent ? ahead.mapped() : read(file)});
    }
    queue->onComplete = std::move(onComplete);
    queue->onError = std::move(onError);
    queue->onProgress = std::move(onProgress);
    // Posted and not called, so that even an empty queue or one read ahead reports only after
    // loadQueue has returned.
    Loop::current().post(bind(this, [this, queue] { loadNext(queue); }));
}

void ResourceManager::loadNext(const Ref<Queue>& queue) {
    // Also reached at once by an empty queue, and after failed files too: completion means that
    // all were tried, not that all are there.
    if (queue->next == queue->entries.size()) {
        queue->onComplete(*this);
        return raise(ResourceEvent::COMPLETE);
    }
    const auto& [name, file] = queue->entries[queue->next];
    if (!file->content) {
        // The walk stops here and is taken up by the reading itself. Files may arrive in any
        // order, but they are taken in the order queued.
        file->onRead = bind(this, [this, queue] { loadNext(queue); });
        return;
    }
    // Counted before the attempt, so a file that fails is passed over and not tried again.
    ++queue->next;
    try {
        // Has to come before take: a broken PNG still has its bytes but no pixels, and would be
        // kept as a description.
        if (!file->content->error.empty()) throw Error(file->content->error);
        take(*queue, name, *file);
    } catch (const Error& error) {
        if (logger) logger->warn("ResourceManager: {0}", error.message());
        queue->onError(error.message());
    }
    // Failed files count as well: after the first of four the share is 0.25.
    const double share = static_cast<double>(queue->next) / static_cast<double>(queue->entries.size());
    queue->onProgress(share);
    raise(ResourceEvent::PROGRESS, share);
    loadNext(queue);
}

void ResourceManager::take(Queue& queue, const std::string& name, Reading& file) {
    const bool isDescription = name.ends_with("_xml") || name.ends_with("_fnt");
    // Both endings have four characters, so "cards_xml" belongs to the picture queued as "cards".
    const std::string atlas = isDescription ? name.substr(0, name.size() - 4) : name;
    auto& [bytes, picture, error] = *file.content;
    if (!picture.pixels.empty()) {
        if (logger) logger->warn("ResourceManager: keep asset on added: {0}", name);
        // Read before the picture is moved into its source on the next statement.
        const int width = picture.width;
        const int height = picture.height;
        queue.sheets[name] = Texture::fromSource(
            width, height, make<PackedPicture>(std::move(bytes), std::move(picture)), scaleFactor_);
        queue.sheets[name]->pixels()->setCopies(GpuPixels::Copies::SHEET);
        addTexture(name, queue.sheets[name]);
    } else {
        queue.descriptions[atlas] = std::move(bytes);
    }
    // Picture and description come in any order.
    if (!queue.sheets.contains(atlas) || !queue.descriptions.contains(atlas)) return;
    const std::string description = std::exchange(queue.descriptions[atlas], {});
    queue.descriptions.erase(atlas);
    // The beginning of the text decides, not the ending of the name. Anything before the tag, even
    // an XML declaration, makes it count as an atlas.
    if (description.starts_with("<BitmapFont")) return addBitmapFont(atlas, queue.sheets[atlas], description);
    addTextureAtlas(atlas, queue.sheets[atlas], description);
}

const Rectangle& ResourceManager::getDefaultScale9Rect(const std::string& name) {
    if (const auto known = scale9Rects_.find(name); known != scale9Rects_.end()) return known->second;
    const Ref<Texture> texture = getTexture(name);
    const double width = texture->width();
    const double height = texture->height();
    // A texture of 100 by 50 gives {40, 20, 20, 10}. The reference stays good while others are
    // added, as a map doesn't move its entries.
    return scale9Rects_[name] = {0.4 * width, 0.4 * height, 0.2 * width, 0.2 * height};
}

const Rectangle& ResourceManager::getDefaultScale3Rect(const std::string& name) {
    if (const auto known = scale3Rects_.find(name); known != scale3Rects_.end()) return known->second;
    const Ref<Texture> texture = getTexture(name);
    return scale3Rects_[name] = {0.4 * texture->width(), 0, 0.2 * texture->width(), texture->height()};
}

Ref<Image> ResourceManager::getScale9Image(const std::string& name, Maybe<Rectangle> grid) {
    auto image = make<Image>(getTexture(name));
    image->setScale9Grid(grid ? *grid : getDefaultScale9Rect(name));
    return image;
}

Ref<Image> ResourceManager::getScale3Image(const std::string& name, Maybe<Rectangle> grid) {
    auto image = make<Image>(getTexture(name));
    // The scale-9 grid serves here too: its middle spans the full height, {40, 0, 20, 50} for 100
    // by 50, so only left and right borders remain.
    image->setScale9Grid(grid ? *grid : getDefaultScale3Rect(name));
    return image;
}

Ref<Texture> ResourceManager::getTileTextureForPlatform() const {
    return getTexture(!SystemUtil::isAppRuntime() ? "tile_backGround_web"
                      : SystemUtil::isIOS()       ? "tile_backGround_ios"
                                                  : "tile_backGround");
}

} // namespace poker::assets
