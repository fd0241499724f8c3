#include "foundation/text/Md5.h"

#include <array>
#include <bit>
#include <cmath>
#include <cstdint>

namespace poker::foundation {

namespace {

using State = std::array<std::uint32_t, 4>;

void digestBlock(State& state, const char* block) {
    static const auto SINES = [] {
        std::array<std::uint32_t, 64> sines{};
        for (std::size_t i = 0; i < sines.size(); ++i)
            sines[i] = static_cast<std::uint32_t>(
                std::floor(std::abs(std::sin(static_cast<double>(i + 1))) * 4294967296.0));
        return sines;
    }();
    constexpr int SHIFTS[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};
    std::array<std::uint32_t, 16> words{};
    for (std::size_t i = 0; i < 64; ++i)
        words[i / 4] |= static_cast<std::uint32_t>(static_cast<unsigned char>(block[i])) << i % 4 * 8;
    auto [a, b, c, d] = state;
    for (std::size_t i = 0; i < 64; ++i) {
        std::uint32_t mixed = 0;
        std::size_t word = 0;
        switch (i / 16) {
            case 0: mixed = (b & c) | (~b & d), word = i; break;
            case 1: mixed = (d & b) | (~d & c), word = 5 * i + 1; break;
            case 2: mixed = b ^ c ^ d, word = 3 * i + 5; break;
            default: mixed = c ^ (b | ~d), word = 7 * i; break;
        }
        const std::uint32_t turned =
            std::rotl(a + mixed + SINES[i] + words[word % 16], SHIFTS[i / 16][i % 4]);
        a = d;
        d = c;
        c = b;
        b += turned;
    }
    state = {state[0] + a, state[1] + b, state[2] + c, state[3] + d};
}

} // namespace

std::string md5(std::string_view text) {
    std::string padded(text);
    padded += '\x80';
    padded.resize((padded.size() + 8 + 63) / 64 * 64 - 8);
    for (std::uint64_t bits = text.size() * 8, i = 0; i < 8; ++i)
        padded += static_cast<char>(bits >> i * 8);
    State state{0x67452301, 0xEFCDAB89, 0x98BADCFE, 0x10325476};
    for (std::size_t block = 0; block < padded.size(); block += 64)
        digestBlock(state, padded.data() + block);
    std::string digits;
    for (const std::uint32_t part : state) {
        for (int byte = 0; byte < 4; ++byte) {
            digits += "0123456789abcdef"[part >> (byte * 8 + 4) & 15];
            digits += "0123456789abcdef"[part >> byte * 8 & 15];
        }
    }
    return digits;
}

} // namespace poker::foundation
