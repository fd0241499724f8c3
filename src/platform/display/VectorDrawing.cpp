#include "display/VectorDrawing.h"

#include <cairo.h>
#include <librsvg/rsvg.h>

#include <fstream>
#include <sstream>

#include "kernel/Error.h"

namespace poker {

VectorDrawing::VectorDrawing(const std::string& svg) : handle_(nullptr) {
    GError* error = nullptr;
    RsvgHandle* handle =
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error);
    if (!handle) {
        const std::string reason = error ? error->message : "unknown reason";
        g_clear_error(&error);
        throw Error("A drawing can't be read: " + reason);
    }
    handle_ = handle;
    if (!rsvg_handle_get_intrinsic_size_in_pixels(handle, &width_, &height_)) {
        gboolean hasWidth = FALSE;
        gboolean hasHeight = FALSE;
        gboolean hasBox = FALSE;
        RsvgLength width;
        RsvgLength height;
        RsvgRectangle box{0, 0, 100, 100};
        rsvg_handle_get_intrinsic_dimensions(handle, &hasWidth, &width, &hasHeight, &height, &hasBox, &box);
        width_ = box.width;
        height_ = box.height;
    }
}

VectorDrawing::~VectorDrawing() {
    g_object_unref(handle_);
}

Ref<VectorDrawing> VectorDrawing::fromFile(const std::string& file) {
    std::ifstream in(file, std::ios::binary);
    if (!in) throw Error("The drawing " + file + " can't be read");
    std::ostringstream text;
    text << in.rdbuf();
    return make<VectorDrawing>(text.str());
}

Bitmap VectorDrawing::draw(int pixelWidth, int pixelHeight) const {
    Bitmap bitmap(std::max(1, pixelWidth), std::max(1, pixelHeight));
    cairo_surface_t* surface = cairo_image_surface_create_for_data(
        bitmap.pixels.data(), CAIRO_FORMAT_ARGB32, bitmap.width, bitmap.height, bitmap.width * 4);
    cairo_t* context = cairo_create(surface);
    const RsvgRectangle whole{0, 0, static_cast<double>(bitmap.width), static_cast<double>(bitmap.height)};
    // The drawing fills the picture, whatever its own proportions.
    cairo_scale(context, whole.width / width_, whole.height / height_);
    const RsvgRectangle own{0, 0, width_, height_};
    rsvg_handle_render_document(static_cast<RsvgHandle*>(handle_), context, &own, nullptr);
    cairo_destroy(context);
    cairo_surface_flush(surface);
    cairo_surface_destroy(surface);
    // Its pixels are blue, green, red, alpha.
    for (std::size_t i = 0; i < bitmap.pixels.size(); i += 4)
        std::swap(bitmap.pixels[i], bitmap.pixels[i + 2]);
    return bitmap;
}

} // namespace poker
