#include "rtmp/SecureToken.h"

#include <cstdint>
#include <vector>

namespace poker::rtmp {

namespace {

using Words = std::vector<std::uint32_t>;
constexpr std::uint32_t DELTA = 0x9E3779B9;

// The first byte is the lowest.
Words toWords(std::string_view bytes) {
    Words words((bytes.size() + 3) / 4);
    for (std::size_t i = 0; i < bytes.size(); ++i)
        words[i / 4] |= static_cast<std::uint32_t>(static_cast<std::uint8_t>(bytes[i])) << (8 * (i % 4));
    return words;
}

Words keyOf(std::string_view secret) {
    Words key = toWords(secret.substr(0, 16));
    key.resize(4);
    return key;
}

std::uint32_t mix(std::uint32_t before, std::uint32_t after, std::uint32_t sum, std::size_t place,
                  const Words& key) {
    return ((before >> 5 ^ after << 2) + (after >> 3 ^ before << 4)) ^
           ((sum ^ after) + (key[(place & 3) ^ (sum >> 2 & 3)] ^ before));
}

} // namespace

std::string encipherToken(std::string_view plain, std::string_view secret) {
    const Words key = keyOf(secret);
    Words words = toWords(plain);
    const std::size_t count = words.size();
    if (count > 1) {
        std::uint32_t sum = 0;
        for (std::size_t rounds = 6 + 52 / count; rounds > 0; --rounds) {
            sum += DELTA;
            for (std::size_t i = 0; i < count; ++i)
                words[i] += mix(words[(i + count - 1) % count], words[(i + 1) % count], sum, i, key);
        }
    }
    std::string token;
    for (std::size_t i = 0; i < 4 * count; ++i) {
        const std::uint32_t byte = words[i / 4] >> (8 * (i % 4)) & 255;
        token += "0123456789abcdef"[byte >> 4];
        token += "0123456789abcdef"[byte & 15];
    }
    return token;
}

std::string decipherToken(std::string_view token, std::string_view secret) {
    if (token.starts_with("0x")) token.remove_prefix(2);
    std::string bytes;
    for (; !token.empty(); token.remove_prefix(std::min<std::size_t>(2, token.size()))) {
        const std::string digits(token.substr(0, 2));
        if (digits.find_first_not_of("0123456789abcdefABCDEF") != std::string::npos) return {};
        bytes += static_cast<char>(std::stoi(digits, nullptr, 16));
    }
    const Words key = keyOf(secret);
    Words words = toWords(bytes);
    const std::size_t count = words.size();
    if (count > 1) {
        const std::size_t rounds = 6 + 52 / count;
        for (auto sum = static_cast<std::uint32_t>(rounds * DELTA); sum != 0; sum -= DELTA) {
            for (std::size_t i = count; i-- > 0;)
                words[i] -= mix(words[(i + count - 1) % count], words[(i + 1) % count], sum, i, key);
        }
    }
    std::string plain;
    for (std::size_t i = 0; i < 4 * count; ++i)
        plain += static_cast<char>(words[i / 4] >> (8 * (i % 4)));
    return plain;
}

} // namespace poker::rtmp
