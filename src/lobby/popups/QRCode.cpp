#include "lobby/popups/QRCode.h"

#include <cstdint>
#include <cstdlib>

#include "kernel/Error.h"

namespace poker::lobby {

namespace {

using Bytes = std::vector<std::uint8_t>;

// The five smallest codes, with the least correction: a screen is clean. Their bytes are one block.
struct Version {
    std::size_t data;
    std::size_t correction;
};
constexpr Version VERSIONS[] = {{19, 7}, {34, 10}, {55, 15}, {80, 20}, {108, 26}};
constexpr std::size_t HEAD = 2; // of the data: kind, length and end
constexpr int FORMAT = 0x77C4;  // the least correction, every other square turned

std::uint8_t multiply(std::uint8_t a, std::uint8_t b) {
    int product = 0;
    for (int bit = 7; bit >= 0; --bit) {
        product = (product << 1) ^ ((product >> 7) * 0x11D);
        if (b >> bit & 1) product ^= a;
    }
    return static_cast<std::uint8_t>(product);
}

Bytes correctionOf(const Bytes& data, std::size_t count) {
    Bytes divisor(count);
    divisor.back() = 1;
    std::uint8_t root = 1;
    for (std::size_t i = 0; i < count; ++i) {
        for (std::size_t j = 0; j < count; ++j)
            divisor[j] = multiply(divisor[j], root) ^ (j + 1 < count ? divisor[j + 1] : 0);
        root = multiply(root, 2);
    }
    Bytes rest(count);
    for (const std::uint8_t byte : data) {
        const std::uint8_t factor = byte ^ rest.front();
        rest.erase(rest.begin());
        rest.push_back(0);
        for (std::size_t i = 0; i < count; ++i)
            rest[i] ^= multiply(divisor[i], factor);
    }
    return rest;
}

Bytes dataOf(std::string_view text, std::size_t size) {
    Bytes data{0x40}; // bytes follow; all are shifted by half a byte
    const auto add = [&](std::uint8_t byte) {
        data.back() |= byte >> 4;
        data.push_back(static_cast<std::uint8_t>(byte << 4));
    };
    add(static_cast<std::uint8_t>(text.size()));
    for (const char byte : text)
        add(static_cast<std::uint8_t>(byte));
    for (std::uint8_t filling = 0xEC; data.size() < size; filling ^= 0xEC ^ 0x11)
        data.push_back(filling);
    return data;
}

class Squares {
public:
    explicit Squares(int version)
        : size_(17 + 4 * version), dark(size_, std::vector<bool>(size_)), isFixed_(dark) {
        for (int i = 0; i < size_; ++i) {
            fix(6, i, i % 2 == 0);
            fix(i, 6, i % 2 == 0);
        }
        for (const auto& [x, y] : {std::pair{3, 3}, {size_ - 4, 3}, {3, size_ - 4}})
            addEye(x, y, 4);
        if (version > 1) addEye(size_ - 7, size_ - 7, 2);
        addFormat();
    }

    // Upwards and downwards in columns of two, from the right.
    void fill(const Bytes& bytes) {
        std::size_t bit = 0;
        bool isUpwards = true;
        for (int right = size_ - 1; right > 0; right -= 2, isUpwards = !isUpwards) {
            if (right == 6) --right;
            for (int i = 0; i < size_; ++i) {
                const int y = isUpwards ? size_ - 1 - i : i;
                for (const int x : {right, right - 1}) {
                    if (isFixed_[y][x]) continue;
                    const bool isSet = bit < 8 * bytes.size() && (bytes[bit / 8] >> (7 - bit % 8) & 1);
                    dark[y][x] = isSet != ((x + y) % 2 == 0);
                    ++bit;
                }
            }
        }
    }

private:
    void fix(int x, int y, bool isDark) {
        if (x < 0 || y < 0 || x >= size_ || y >= size_) return;
        dark[y][x] = isDark;
        isFixed_[y][x] = true;
    }
    void addEye(int x, int y, int radius) {
        for (int dy = -radius; dy <= radius; ++dy) {
            for (int dx = -radius; dx <= radius; ++dx) {
                const int ring = std::max(std::abs(dx), std::abs(dy));
                fix(x + dx, y + dy, radius == 4 ? ring != 2 && ring != 4 : ring != 1);
            }
        }
    }
    void addFormat() {
        for (int i = 0; i < 15; ++i) {
            const bool isDark = FORMAT >> i & 1;
            const int along = i < 6 ? i : i < 8 ? i + 1 : 14 - i;
            i < 8 ? fix(8, along, isDark) : fix(i == 8 ? 7 : along, 8, isDark);
            i < 8 ? fix(size_ - 1 - i, 8, isDark) : fix(8, size_ - 15 + i, isDark);
        }
        fix(8, size_ - 8, true);
    }

    int size_;

public:
    std::vector<std::vector<bool>> dark;

private:
    std::vector<std::vector<bool>> isFixed_;
};

} // namespace

std::vector<std::vector<bool>> qrCode(std::string_view text) {
    int number = 0;
    for (const Version& version : VERSIONS) {
        ++number;
        if (text.size() + HEAD > version.data) continue;
        Bytes bytes = dataOf(text, version.data);
        const Bytes correction = correctionOf(bytes, version.correction);
        bytes.insert(bytes.end(), correction.begin(), correction.end());
        Squares squares(number);
        squares.fill(bytes);
        return squares.dark;
    }
    throw Error("Too long for a code: " + std::to_string(text.size()) + " bytes");
}

} // namespace poker::lobby
