#pragma once

#include <vector>

#include "kernel/Text.h"

namespace poker::foundation {

// An offset, followed by character codes raised by it: a marker that doesn't stand in the program as it is.
using CodeList = std::vector<int>;

struct CharCodeUtil {
    static std::string fromCharCode(const CodeList& codes);
};

// Turns a stored value into plain text at the moment of use. A value without the marker is plain already; one
// that can't be read gives none. This hides values from a glance, not from an attacker.
Text initialize(const std::string& value, const CodeList* codes = nullptr);

// What tools/scramble does: the stored form of a plain value.
std::string scramble(std::string_view plain, const CodeList* codes = nullptr);

// For bytes that travel in a text; none for a text that has no such bytes.
std::string toBase64(std::string_view bytes);
Text fromBase64(std::string_view text);

} // namespace poker::foundation
