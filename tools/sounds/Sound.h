#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

namespace poker::sounds {

inline constexpr double RATE = 44100;
inline constexpr double TAU = 6.283185307179586;

inline std::size_t samplesIn(double seconds) {
    return static_cast<std::size_t>(seconds * RATE + 0.5);
}

// Two channels that grow as something is added to them.
struct Sound {
    std::array<std::vector<float>, 2> channels;

    std::size_t size() const { return channels[0].size(); }
    void resize(std::size_t size) {
        for (auto& channel : channels)
            channel.resize(size);
    }
    // Pan runs from -1, left, to 1, right.
    void add(std::size_t at, const std::vector<float>& mono, double volume, double pan) {
        if (size() < at + mono.size()) resize(at + mono.size());
        const std::array<double, 2> gains{volume * (pan > 0 ? 1 - pan : 1), volume * (pan < 0 ? 1 + pan : 1)};
        for (int side = 0; side < 2; ++side) {
            for (std::size_t i = 0; i < mono.size(); ++i)
                channels[side][at + i] += static_cast<float>(gains[side] * mono[i]);
        }
    }
};

// The same numbers on every machine and at every build.
class Chance {
public:
    // Between -1 and 1.
    double next() {
        state_ = state_ * 6364136223846793005ULL + 1442695040888963407ULL;
        return static_cast<double>(state_ >> 33) / static_cast<double>(1ULL << 30) - 1;
    }

private:
    std::uint64_t state_ = 1;
};

} // namespace poker::sounds
