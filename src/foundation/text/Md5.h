#pragma once

#include <string>
#include <string_view>

namespace poker::foundation {

// The MD5 digest as 32 lower-case hexadecimal digits. The server knows devices by it; it protects nothing.
std::string md5(std::string_view text);

} // namespace poker::foundation
