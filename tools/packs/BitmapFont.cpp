#include "BitmapFont.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <cmath>
#include <map>
#include <sstream>

#include "Atlas.h"
#include "kernel/Error.h"

namespace poker {

namespace {

constexpr double MARGIN = 3; // round each letter, for its overhang and shadow
constexpr const char* SHADOW =
    R"(<defs><filter id="shadow" x="-50%" y="-50%" width="200%" height="200%">
<feGaussianBlur in="SourceAlpha" stdDeviation="0.6"/><feOffset dy="0.9"/>
<feMerge><feMergeNode/><feMergeNode in="SourceGraphic"/></feMerge></filter></defs>)";

struct Range {
    unsigned first;
    unsigned last;
};
constexpr Range LETTERS[] = {{0x20, 0x7E},     {0xA0, 0xFF},     {0x11E, 0x11F},   {0x130, 0x131},
                             {0x152, 0x153},   {0x15E, 0x15F},   {0x178, 0x178},   {0x400, 0x45F},
                             {0x490, 0x491},   {0x2013, 0x2014}, {0x2018, 0x201E}, {0x2022, 0x2022},
                             {0x2026, 0x2026}, {0x20AC, 0x20AC}, {0x2116, 0x2116}};

using Point = const FT_Vector*;
int write(void* path, char command, std::initializer_list<Point> points) {
    auto& text = *static_cast<std::ostringstream*>(path);
    text << command;
    for (const Point point : points)
        text << point->x << ' ' << point->y << ' ';
    return 0;
}

// As the path of an SVG.
std::string outlineOf(FT_Outline& outline) {
    std::ostringstream path;
    const FT_Outline_Funcs functions{
        [](Point to, void* text) { return write(text, 'M', {to}); },
        [](Point to, void* text) { return write(text, 'L', {to}); },
        [](Point by, Point to, void* text) { return write(text, 'Q', {by, to}); },
        [](Point from, Point by, Point to, void* text) { return write(text, 'C', {from, by, to}); },
        0,
        0};
    FT_Outline_Decompose(&outline, &functions, &path);
    return path.str();
}

struct Face {
    explicit Face(const std::filesystem::path& file) {
        if (FT_Init_FreeType(&library) != 0 || FT_New_Face(library, file.c_str(), 0, &face) != 0)
            throw Error("The font " + file.string() + " can't be read");
    }
    ~Face() {
        FT_Done_Face(face);
        FT_Done_FreeType(library);
    }
    FT_Library library = nullptr;
    FT_Face face = nullptr;
};

} // namespace

BitmapFont makeBitmapFont(const BitmapFontRecipe& recipe, const std::filesystem::path& faces, int scale) {
    const Face own(faces / recipe.face);
    const FT_Face face = own.face;
    const double unit = recipe.size / face->units_per_EM;
    const double ascent = face->ascender * unit;
    const double descent = -face->descender * unit;

    std::vector<Picture> pictures;
    std::map<std::string, double> advances;
    for (const Range& range : LETTERS) {
        for (unsigned letter = range.first; letter <= range.last; ++letter) {
            const unsigned index = FT_Get_Char_Index(face, letter);
            if (index == 0 || FT_Load_Glyph(face, index, FT_LOAD_NO_SCALE) != 0) continue;
            const double advance = face->glyph->advance.x * unit;
            std::ostringstream svg;
            svg << R"(<svg xmlns="http://www.w3.org/2000/svg" width=")" << std::ceil(advance + 2 * MARGIN)
                << R"(" height=")" << std::ceil(ascent + descent + 2 * MARGIN) << "\">"
                << (recipe.hasShadow ? SHADOW : "") << "<g "
                << (recipe.hasShadow ? "filter=\"url(#shadow)\"" : "")
                << "><path fill=\"#FFF\" transform=\"translate(" << MARGIN << ' ' << MARGIN + ascent
                << ") scale(" << unit << ' ' << -unit << ")\" d=\"" << outlineOf(face->glyph->outline)
                << "\"/></g></svg>";
            const std::string code = std::to_string(letter);
            pictures.push_back({code, make<VectorDrawing>(svg.str()), recipe.hasShadow});
            advances[code] = advance;
        }
    }

    Atlas atlas = makeAtlas(pictures, scale);
    std::ostringstream text;
    text << "<BitmapFont size=\"" << recipe.size << "\" ascent=\"" << ascent << "\" descent=\"" << descent
         << "\" margin=\"" << MARGIN << "\">\n";
    for (const Atlas::Part& part : atlas.parts) {
        text << "<Letter code=\"" << part.name << "\" advance=\"" << advances[part.name] << "\" x=\""
             << part.x << "\" y=\"" << part.y << "\" width=\"" << part.width << "\" height=\"" << part.height
             << "\"/>\n";
    }
    text << "</BitmapFont>\n";
    return {std::move(atlas.sheet), text.str()};
}

} // namespace poker
