#pragma once

#include <string>
#include <vector>

#include "display/Texture.h"

namespace poker {

// One glyph as it stands in a line.
struct Glyph {
    int face = 0;
    unsigned index = 0;
    double x = 0; // of its origin, in stage units
    double advance = 0;
    std::size_t byte = 0; // where its letter starts in the text
};

// A rasterised glyph: its texture, and where the ink lies from the origin, in pixels.
struct GlyphPicture {
    Ref<Texture> texture; // none for a space
    double left = 0;
    double top = 0;
};

// The faces that texts are written in. A letter that a face lacks is taken from the device's fonts.
class Fonts {
public:
    static Fonts& get();

    // Makes a face known under a name that formats use.
    void add(const std::string& name, const std::string& file);
    // Where letters are looked for that no embedded face has, in order.
    void addDeviceFont(const std::string& file);
    bool has(const std::string& name) const;

    // One line without breaks, set in a face of a size in stage units.
    std::vector<Glyph> shape(std::string_view line, const std::string& font, double size, bool hasKerning);
    // The height of the letters above and below the base line.
    struct LineHeight {
        double ascent;
        double descent;
    };
    LineHeight lineHeight(const std::string& font, double size);

    // For a size in pixels; phase is the share of a pixel, in quarters, by which the glyph stands to the
    // right.
    const GlyphPicture& picture(int face, unsigned index, double pixels, int phase);

private:
    Fonts();
    ~Fonts();
    struct Implementation;
    Implementation* own_;
};

} // namespace poker
