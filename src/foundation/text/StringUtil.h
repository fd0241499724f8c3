#pragma once

#include <vector>

#include "kernel/Any.h"

namespace poker::foundation {

// Texts are UTF-8; lengths and limits count UTF-16 units, and no cut halves a letter. White space means the
// ASCII kinds: the no-break space is none.
struct StringUtil {
    // Fills "{0}", "{1}", … one after the other; a placeholder that an argument brings in is filled too.
    static Text format(const Text& pattern, const std::vector<Any>& arguments);
    template <class... Arguments>
    static Text format(const Text& pattern, const Arguments&... arguments) {
        return format(pattern, std::vector<Any>{Any(arguments)...});
    }

    // Whether there is anything to read in it: the test for a usable text.
    static bool isTextValid(const Text& text);
    // Removes all white space, also inside.
    static std::string trimWhitespace(std::string_view text);
    static Text trim(const Text& text) { return ltrim(rtrim(text)); }
    static Text ltrim(const Text& text);
    static Text rtrim(const Text& text);
    static bool isImageURLValid(std::string_view url);
    // Runs of spaces become one, carriage returns with line feeds go.
    static Text cutLineBreaksAndExtraSpaces(const Text& text);
    static Text upperCaseFirstLetter(const Text& text);
    // None has no parts, and neither has an empty text.
    static List<Text> split(const Text& text, char separator);
    // Only for "true", "TRUE", "True" and "1".
    static bool parseBoolean(std::string_view text);
    static Text nbspToSpaces(const Text& text);
    static Text replaceAll(const Text& input, std::string_view search, std::string_view replacement);

    static std::size_t length(std::string_view text);
    // The first letters that take at most so many units.
    static std::string_view start(std::string_view text, std::size_t units);
    // Cut to at most maxLength units, the pattern included.
    static Text truncate(const Text& text, std::size_t maxLength, const Text& pattern = "...");
};

// Keeps maxChars units and appends the pattern: the cut for nicknames.
Text truncate(const Text& text, std::size_t maxChars, const Text& pattern = "...");

} // namespace poker::foundation
