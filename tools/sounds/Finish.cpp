/*
 * Gives raw sounds their room, length and loudness. finish takes out the rumble, then fits the
 * length, then repeats measuring, gain and softening, and trims the end last, because the level
 * for silence is meant for the final loudness. addRoom is a step of its own that finish doesn't
 * call. Everything works in place on a Sound with two channels.
 */
#include "Finish.h"

#include <algorithm>
#include <cmath>

namespace poker::sounds {

namespace {

// A filter of second order, with coefficients divided so that a0 is 1. It remembers the last two
// inputs and outputs, so each channel needs a fresh one.
struct Filter {
    double b0, b1, b2, a1, a2;
    double x1 = 0, x2 = 0, y1 = 0, y2 = 0;

    double pass(double x) {
        const double y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
        // The older value must be moved on before the newer one is overwritten.
        x2 = x1, x1 = x, y2 = y1, y1 = y;
        return y;
    }
};

// A Butterworth high-pass at 28 Hz, by the bilinear transform; the tangent makes up for its
// bending of frequencies. The three b add up to 0, so a constant offset vanishes too.
void removeRumble(Sound& sound) {
    const double w = std::tan(TAU / 2 * 28 / RATE);
    const double n = 1 / (1 + std::sqrt(2.0) * w + w * w);
    for (auto& channel : sound.channels) {
        Filter highPass{n, -2 * n, n, 2 * (w * w - 1) * n, (1 - std::sqrt(2.0) * w + w * w) * n};
        for (float& value : channel)
            value = static_cast<float>(highPass.pass(value));
    }
}

// What rings on after the end of a loop is heard at its start.
void joinEnds(Sound& sound, std::size_t length) {
    // The length must be above zero for the remainder below. With a loop of 1000 samples, sample
    // 2100 is added to sample 100.
    sound.resize(std::max(sound.size(), length));
    for (auto& channel : sound.channels) {
        for (std::size_t i = length; i < channel.size(); ++i)
            channel[i % length] += channel[i];
    }
    sound.resize(length);
}

// Both channels must be quiet for a sample to go. Pauses inside the sound stay, and a sound that
// is quiet throughout becomes empty.
void cutSilence(Sound& sound, double level) {
    std::size_t end = sound.size();
    while (end > 0 && std::abs(sound.channels[0][end - 1]) < level &&
           std::abs(sound.channels[1][end - 1]) < level)
        --end;
    sound.resize(end);
}

// Counts from the end backwards: the last sample is multiplied by 0, the one halfway by 0.5. A
// fade longer than the sound is shortened to it, so the index can't run below 0.
void fadeOut(Sound& sound, std::size_t length) {
    length = std::min(length, sound.size());
    for (auto& channel : sound.channels) {
        for (std::size_t i = 0; i < length; ++i) {
            const double left = std::sin(TAU / 4 * i / length);
            channel[channel.size() - 1 - i] *= static_cast<float>(left * left);
        }
    }
}

// Rounds off the peaks: straight up to the knee, never beyond the top.
float soften(double value) {
    constexpr double KNEE = 0.4;
    constexpr double TOP = 0.7;
    const double over = std::abs(value) - KNEE;
    if (over <= 0) return static_cast<float>(value);
    // The curve leaves the knee with slope 1, so there is no kink. A value of 1 gives 0.4 + 0.3 *
    // tanh(2), about 0.69, and -1 the same below zero.
    return static_cast<float>(std::copysign(KNEE + (TOP - KNEE) * std::tanh(over / (TOP - KNEE)), value));
}

} // namespace

void addRoom(Sound& sound, double amount) {
    if (amount <= 0) return;
    // Eight echoes feed each other; the walls swallow the high notes first.
    constexpr std::array<std::size_t, 8> DELAYS{887, 1061, 1279, 1453, 1693, 1951, 2221, 2531};
    constexpr double REVERBERATION = 0.75; // seconds to 60 dB down
    std::array<std::vector<double>, 8> echoes;
    std::array<double, 8> damped{};
    for (std::size_t i = 0; i < echoes.size(); ++i)
        echoes[i].resize(DELAYS[i]);
    // Small ones at the door blur each blow, so that it doesn't come back as a flutter.
    constexpr std::array<std::size_t, 4> DOORS{113, 173, 281, 419};
    std::array<std::array<std::vector<double>, 4>, 2> blurs;
    for (auto& side : blurs) {
        for (std::size_t i = 0; i < side.size(); ++i)
            side[i].resize(DOORS[i]);
    }
    const std::size_t dry = sound.size();
    // The echoes outlast the sound, so it grows by the time they take to fade.
    sound.resize(dry + samplesIn(REVERBERATION));
    for (std::size_t now = 0; now < sound.size(); ++now) {
        std::array<double, 8> heard{};
        double sum = 0;
        for (std::size_t i = 0; i < echoes.size(); ++i) {
            // Each delay is a ring: this place holds what was written one full round ago, and must
            // be read before it is overwritten below.
            damped[i] += 0.55 * (echoes[i][now % DELAYS[i]] - damped[i]);
            // A longer delay loses more per round, so that all fade alike: rounds that add up to
            // 0.75 seconds make a factor of 0.001, which is 60 dB.
            heard[i] = damped[i] * std::pow(10.0, -3.0 * DELAYS[i] / (RATE * REVERBERATION));
            sum += heard[i];
        }
        std::array<double, 2> entering{sound.channels[0][now], sound.channels[1][now]};
        for (std::size_t side = 0; side < 2; ++side) {
            for (std::size_t i = 0; i < DOORS.size(); ++i) {
                double& kept = blurs[side][i][now % DOORS[i]];
                // An all-pass: it spreads a blow over time but leaves all frequencies equally
                // strong.
                const double out = kept - 0.6 * entering[side];
                kept = entering[side] + 0.6 * out;
                entering[side] = out;
            }
        }
        // Taking off a quarter of the sum mixes the eight without changing their energy: a lone 1
        // becomes 0.75 and seven times -0.25, whose squares add up to 1. So only the damping and
        // the factor above make the room fade.
        for (std::size_t i = 0; i < echoes.size(); ++i)
            echoes[i][now % DELAYS[i]] = heard[i] - sum / 4 + entering[i % 2];
        for (std::size_t i = 0; i < echoes.size(); ++i)
            sound.channels[i % 2][now] += static_cast<float>(amount * (i % 4 < 2 ? heard[i] : -heard[i]));
    }
}

// Measures the loudest 0.2 seconds, both channels together, so a short blow isn't judged by the
// quiet after it. A sound shorter than that is still divided by the whole window and counts as
// quieter.
double loudnessOf(const Sound& sound) {
    std::vector<double> power(sound.size());
    for (const auto& channel : sound.channels) {
        // The ear's curve of ITU-R BS.1770, for 44.1 kHz.
        Filter shelf{1.5308412300503478, -2.6509799951547297, 1.1690790799215869, -1.6636551132560204,
                     0.7125954280732254};
        Filter highPass{1, -2, 1, -1.9891696736297957, 0.9891990357870394};
        for (std::size_t i = 0; i < channel.size(); ++i) {
            const double value = highPass.pass(shelf.pass(channel[i]));
            power[i] += value * value;
        }
    }
    const std::size_t window = samplesIn(0.2);
    double sum = 0;
    double loudest = 0;
    for (std::size_t i = 0; i < power.size(); ++i) {
        // A running sum: the new sample comes in and the one that leaves the window goes out.
        sum += power[i] - (i >= window ? power[i - window] : 0);
        loudest = std::max(loudest, sum);
    }
    // The lower limit keeps silence from the logarithm of 0; it gives about -120.7.
    return -0.691 + 10 * std::log10(std::max(loudest / window, 1e-12));
}

void finish(Sound& sound, const Recipe& recipe) {
    removeRumble(sound);
    if (recipe.isLoop) {
        joinEnds(sound, samplesIn(recipe.length));
    } else if (recipe.length > 0 && sound.size() > samplesIn(recipe.length)) {
        // Only a longer sound is cut, and its last third then fades. A length of 0 leaves it as it
        // is.
        sound.resize(samplesIn(recipe.length));
        fadeOut(sound, samplesIn(recipe.length / 3));
    }
    // Softened peaks cost a little loudness; a second pass gives it back.
    for (int pass = 0; pass < 3; ++pass) {
        // Decibels of amplitude, hence 20: a sound 6 dB too quiet is multiplied by about 2.
        const double gain = std::pow(10, (recipe.loudness - loudnessOf(sound)) / 20);
        for (auto& channel : sound.channels) {
            for (float& value : channel)
                value = soften(gain * value);
        }
    }
    // A loop must keep its exact length and its level at the seam, so it is neither trimmed nor
    // faded.
    if (!recipe.isLoop) {
        cutSilence(sound, 0.001);
        fadeOut(sound, samplesIn(0.02));
    }
}

} // namespace poker::sounds
