#include "foundation/text/OneLine.h"

#include <algorithm>

namespace poker::foundation {

namespace {

struct Range {
    char32_t first, last;
};

// Also letters that look like a blank.
constexpr Range BLANKS[] = {{0x09, 0x0D},     {0x20, 0x20},     {0x85, 0x85},     {0xA0, 0xA0},
                            {0x115F, 0x1160}, {0x1680, 0x1680}, {0x2000, 0x200A}, {0x2028, 0x2029},
                            {0x202F, 0x202F}, {0x205F, 0x205F}, {0x2800, 0x2800}, {0x3000, 0x3000},
                            {0x3164, 0x3164}, {0xFFA0, 0xFFA0}};
// Control letters, direction marks, marks of no width.
constexpr Range UNSEEN[] = {{0x00, 0x1F},     {0x7F, 0x9F},     {0xAD, 0xAD},      {0x061C, 0x061C},
                            {0x200B, 0x200B}, {0x200E, 0x200F}, {0x202A, 0x202E},  {0x2060, 0x206F},
                            {0xFEFF, 0xFEFF}, {0xFFF9, 0xFFFB}, {0x1D173, 0x1D17A}};
// They join and part letters of many scripts, and emojis; alone they are nothing.
constexpr Range JOINERS[] = {{0x034F, 0x034F}, {0x180E, 0x180E}, {0x200C, 0x200D}};

template <std::size_t SIZE>
bool isOneOf(const Range (&ranges)[SIZE], char32_t letter) {
    return std::any_of(std::begin(ranges), std::end(ranges), [letter](const Range& range) {
        return letter >= range.first && letter <= range.last;
    });
}

// The value of a letter in UTF-8; 0 for half a letter.
char32_t valueOf(std::string_view letter) {
    constexpr unsigned char FIRST_BITS[] = {0, 0x7F, 0x1F, 0x0F, 0x07};
    if (letter.size() >= std::size(FIRST_BITS)) return 0;
    char32_t value = static_cast<unsigned char>(letter[0]) & FIRST_BITS[letter.size()];
    for (const char c : letter.substr(1))
        value = value << 6 | (static_cast<unsigned char>(c) & 0x3F);
    return value;
}

// A longer text is cut to so many UTF-16 units, including the dots at its end.
std::string oneLine(std::string_view text, std::size_t longest) {
    constexpr std::string_view REST = "...";
    std::string line;
    std::string between; // what only counts when a letter follows
    std::size_t units = 0;
    std::size_t cut = 0; // where there is still room for the dots
    while (!text.empty()) {
        const auto next = std::find_if(text.begin() + 1, text.end(),
                                       [](char c) { return (static_cast<unsigned char>(c) & 0xC0) != 0x80; });
        const std::string_view letter = text.substr(0, static_cast<std::size_t>(next - text.begin()));
        text.remove_prefix(letter.size());
        const char32_t value = valueOf(letter);
        if (isOneOf(BLANKS, value)) {
            between = " ";
        } else if (isOneOf(JOINERS, value)) {
            if (between.empty()) between = letter;
        } else if (!isOneOf(UNSEEN, value)) {
            if (line.empty()) between.clear();
            units += (between.empty() ? 0 : 1) + (value > 0xFFFF ? 2 : 1);
            if (units > longest) return line.substr(0, cut) + std::string(REST);
            line += between;
            line += letter;
            between.clear();
            if (units + REST.size() <= longest) cut = line.size();
        }
    }
    return line;
}

} // namespace

std::string oneLine(std::string_view text) {
    return oneLine(text, text.size());
}

void cutToLine(Text& text, std::size_t longest) {
    if (!text.isNone()) text = oneLine(text, longest);
}

} // namespace poker::foundation
