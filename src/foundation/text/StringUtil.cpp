#include "foundation/text/StringUtil.h"

#include <algorithm>

#include "kernel/Error.h"
#include "runtime/Globalization.h"

namespace poker::foundation {

namespace {

constexpr std::string_view WHITE_SPACE = " \t\n\r\f";
constexpr std::string_view NO_BREAK_SPACE = "\u00A0";

bool startsLetter(char c) {
    return (static_cast<unsigned char>(c) & 0xC0) != 0x80;
}
std::size_t unitsOf(char first) {
    return static_cast<unsigned char>(first) >= 0xF0 ? 2 : 1;
}

bool isWord(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_';
}

// Takes the letters, digits and hyphens that a text starts with; false when there are none.
bool takeLabel(std::string_view& text) {
    const auto end = std::find_if(text.begin(), text.end(), [](char c) { return !isWord(c) && c != '-'; });
    const auto size = static_cast<std::size_t>(end - text.begin());
    text.remove_prefix(size);
    return size > 0;
}

// A label, a point, a word and at least one more character of an address.
bool startsWithHost(std::string_view text) {
    return takeLabel(text) && text.size() > 2 && text[0] == '.' && isWord(text[1]) &&
           (isWord(text[2]) || std::string_view("?.=&-#+/").find(text[2]) != std::string_view::npos);
}

} // namespace

Text StringUtil::format(const Text& pattern, const std::vector<Any>& arguments) {
    Text text = pattern;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        text = replaceAll(text, "{" + std::to_string(i) + "}", arguments[i].text());
    }
    return text;
}

bool StringUtil::isTextValid(const Text& text) {
    return text.find_first_not_of(WHITE_SPACE) != std::string::npos;
}

std::string StringUtil::trimWhitespace(std::string_view text) {
    std::string kept;
    for (const char c : text) {
        if (WHITE_SPACE.find(c) == std::string_view::npos) kept += c;
    }
    return kept;
}

Text StringUtil::ltrim(const Text& text) {
    if (text.empty()) return text;
    return text.substr(std::min(text.find_first_not_of(WHITE_SPACE), text.size()));
}
Text StringUtil::rtrim(const Text& text) {
    if (text.empty()) return text;
    return text.substr(0, text.find_last_not_of(WHITE_SPACE) + 1);
}

bool StringUtil::isImageURLValid(std::string_view url) {
    constexpr std::string_view SEPARATOR = "://";
    for (std::size_t found = url.find(SEPARATOR); found != std::string_view::npos;
         found = url.find(SEPARATOR, found + 1)) {
        const std::string_view scheme = url.substr(0, found);
        if (!scheme.ends_with("http") && !scheme.ends_with("https") && !scheme.ends_with("ftp")) continue;
        std::string_view host = url.substr(found + SEPARATOR.size());
        if (startsWithHost(host)) return true;
        // The first label may be followed by one that starts with a hyphen.
        if (takeLabel(host) && host.starts_with('.') && startsWithHost(host.substr(1))) return true;
    }
    return false;
}

Text StringUtil::cutLineBreaksAndExtraSpaces(const Text& text) {
    if (text.empty()) return text;
    std::string cut;
    for (const char c : text) {
        if (c != ' ' || cut.empty() || cut.back() != ' ') cut += c;
    }
    return replaceAll(cut, "\r\n", "");
}

Text StringUtil::upperCaseFirstLetter(const Text& text) {
    if (text.empty()) return text;
    std::size_t end = 1;
    while (end < text.size() && !startsLetter(text[end]))
        ++end;
    return toUpperCase(std::string_view(text).substr(0, end)) + text.substr(end);
}

List<Text> StringUtil::split(const Text& text, char separator) {
    if (text.isNone()) return nullptr;
    List<Text> parts({});
    for (std::size_t start = 0; start < text.size();) {
        const std::size_t end = std::min(text.find(separator, start), text.size());
        parts.push_back(text.substr(start, end - start));
        start = end + 1;
    }
    return parts;
}

bool StringUtil::parseBoolean(std::string_view text) {
    return text == "true" || text == "TRUE" || text == "True" || text == "1";
}

Text StringUtil::nbspToSpaces(const Text& text) {
    return replaceAll(text, NO_BREAK_SPACE, " ");
}

Text StringUtil::replaceAll(const Text& input, std::string_view search, std::string_view replacement) {
    if (input.isNone() || search.empty()) return input;
    std::string result;
    std::size_t start = 0;
    for (std::size_t found = input.find(search); found != std::string::npos;
         found = input.find(search, start)) {
        result.append(input, start, found - start).append(replacement);
        start = found + search.size();
    }
    return result.append(input, start);
}

std::size_t StringUtil::length(std::string_view text) {
    std::size_t units = 0;
    for (const char c : text)
        units += startsLetter(c) ? unitsOf(c) : 0;
    return units;
}

std::string_view StringUtil::start(std::string_view text, std::size_t units) {
    std::size_t used = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (!startsLetter(text[i])) continue;
        used += unitsOf(text[i]);
        if (used > units) return text.substr(0, i);
    }
    return text;
}

Text StringUtil::truncate(const Text& text, std::size_t maxLength, const Text& pattern) {
    if (text.isNone() || length(text) <= maxLength) return text;
    if (pattern.isNone()) throw ArgumentError("Pattern is null");
    const std::size_t tail = length(pattern);
    return std::string(start(text, maxLength > tail ? maxLength - tail : 0)) + pattern;
}

Text truncate(const Text& text, std::size_t maxChars, const Text& pattern) {
    if (text.isNone() || StringUtil::length(text) <= maxChars) return text;
    return std::string(StringUtil::start(text, maxChars)) + pattern;
}

} // namespace poker::foundation
