#pragma once

#include <string>
#include <string_view>

namespace poker::rtmp {

// A media server lets in who can read what it has enciphered with the secret that both know (XXTEA). Tokens
// are hexadecimal; only the first 16 characters of a secret count.
std::string encipherToken(std::string_view plain, std::string_view secret);
// Each byte is a character. Whatever is no token gives an empty text.
std::string decipherToken(std::string_view token, std::string_view secret);

} // namespace poker::rtmp
