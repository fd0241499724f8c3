/*
 * Draws all random values from one shared generator, seeded by the device at first use. Everything
 * goes through share(), so one seed() repeats the whole sequence.
 */
#include "foundation/utils/Random.h"

#include <cmath>
#include <random>

namespace poker::foundation {

namespace {
std::mt19937_64& generator() {
    static std::mt19937_64 generator{std::random_device{}()};
    return generator;
}
} // namespace

void Random::seed(std::uint64_t value) {
    generator().seed(value);
}

double Random::share() {
    // Keeps the top 53 bits, as many as a double holds exactly, so the result stays below 1 and
    // getString() never indexes past its letters.
    return static_cast<double>(generator()() >> 11) * 0x1p-53;
}

int Random::getInt(int min, int max) {
    // Computed as a double because the full int range has 2^32 values, too many for an int.
    const double span = static_cast<double>(max) - min + 1;
    return static_cast<int>(std::floor(share() * span) + min);
}

std::string Random::getString(int length) {
    static constexpr std::string_view LETTERS =
        "qwertyuiopasdfghjklzxcvbnm123456789QWERTYUIOPASDFGHJKLZXCVBNM";
    std::string text;
    for (int i = 0; i < length; ++i)
        text += LETTERS[static_cast<std::size_t>(share() * LETTERS.size())];
    return text;
}

std::uint32_t Random::getColor() {
    const auto channel = [] { return static_cast<std::uint32_t>(share() * 255); };
    return channel() << 16 | channel() << 8 | channel();
}

} // namespace poker::foundation
