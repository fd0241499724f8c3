#pragma once

#include <string>
#include <unordered_map>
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

// A drawn glyph: its texture, and where that lies from the origin, in the texture's units.
struct GlyphPicture {
    Ref<Texture> texture; // none for a space
    double left = 0;
    double top = 0;
    double size = 0; // of the letters that it was drawn for
};

// Letters drawn beforehand, with a shadow for instance.
struct BitmapFont {
    struct Letter {
        GlyphPicture picture;
        double advance = 0;
    };
    double size = 0;
    double ascent = 0;
    double descent = 0;
    std::unordered_map<char32_t, Letter> letters;
};

// The faces that texts are written in. A letter that a face lacks is taken from the device's fonts.
class Fonts {
public:
    static Fonts& get();

    // Makes a face known under a name that formats use. Boldness is how much thicker its lines are drawn, as
    // a share of the letters' size; their widths stay.
    void add(const std::string& name, const std::string& file, double boldness = 0);
    void add(const std::string& name, BitmapFont letters);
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
