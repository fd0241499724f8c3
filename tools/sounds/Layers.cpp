/*
 * Turns one layer of a recipe into samples and mixes them into the sound. addLayer checks the
 * names, then builds each repetition as a mono piece, either noise swept through a band filter or
 * a struck body made of decaying sines, and gives it to Sound::add with a start, volume and pan.
 * The random numbers come from the caller's Chance in a fixed order, so adding or moving a layer
 * changes those after it.
 */
#include "Layers.h"

#include <cmath>
#include <set>
#include <stdexcept>

namespace poker::sounds {

namespace {

// A body rings with partials that no string or pipe has; the higher, the shorter.
struct Material {
    struct Partial {
        double ratio;
        double volume;
    };
    std::vector<Partial> partials;
    double ring;   // seconds until the lowest partial is 60 dB down
    double impact; // how much of the blow itself is heard
};

// Each entry lists pairs of ratio and volume, then ring and impact. The first ratio is 1, so a
// strike's pitch is the frequency of its lowest partial.
const std::map<std::string, Material> MATERIALS{
    {"clay", {{{1, 1}, {1.52, 0.7}, {2.17, 0.5}, {2.74, 0.35}, {3.4, 0.2}}, 0.07, 0.5}},
    {"wood", {{{1, 1}, {2.57, 0.35}, {4.2, 0.15}}, 0.09, 0.3}},
    {"steel", {{{1, 1}, {1.83, 0.6}, {2.76, 0.5}, {4.07, 0.3}, {5.4, 0.2}}, 0.8, 0.2}},
    {"felt", {{{1, 1}, {1.6, 0.4}}, 0.12, 0.8}},
};

// Lets a band of frequencies through.
class Band {
public:
    // Keeps two states from sample to sample, so a Band must get its samples in order and serve
    // one sound only. The frequency may change at each call, as the sweep in makeNoise needs. It
    // is held to 0.45 of the rate, 19845 Hz, because the tangent runs to infinity at half the
    // rate.
    double pass(double value, double frequency, double width) {
        const double g = std::tan(TAU / 2 * std::min(frequency, 0.45 * RATE) / RATE);
        const double k = width;
        const double a = 1 / (1 + g * (g + k));
        const double band = a * (g * (value - low_) + band_);
        const double low = low_ + g * band;
        band_ = 2 * band - band_;
        low_ = 2 * low - low_;
        return k * band;
    }

private:
    double band_ = 0;
    double low_ = 0;
};

std::vector<float> makeNoise(const Recipe::Numbers& numbers, double pitchChange, Chance& chance) {
    const double length = numberOr(numbers, "for", 0.1);
    const double from = numberOr(numbers, "from", 2000) * pitchChange;
    // The default takes the pitch change out before it is applied again, so a noise without "to"
    // stays at one frequency.
    const double to = numberOr(numbers, "to", from / pitchChange) * pitchChange;
    const double attack = numberOr(numbers, "attack", 0.005);
    const double width = numberOr(numbers, "width", 1);
    std::vector<float> sound(samplesIn(length));
    Band band;
    for (std::size_t i = 0; i < sound.size(); ++i) {
        const double time = i / RATE;
        const double progress = time / length;
        const double rise = time < attack ? std::sin(TAU / 4 * time / attack) : 1;
        const double fall = time < attack ? 1 : std::cos(TAU / 4 * (time - attack) / (length - attack));
        // Equal times change the pitch by equal ratios: from 3000 to 900 Hz it passes 1643 Hz
        // halfway.
        const double frequency = from * std::pow(to / from, progress);
        sound[i] = static_cast<float>(2 * rise * fall * fall * band.pass(chance.next(), frequency, width));
    }
    return sound;
}

std::vector<float> makeStrike(const Material& material, double pitch, double ring, Chance& chance) {
    std::vector<float> sound(samplesIn(material.ring * ring));
    for (const Material::Partial& partial : material.partials) {
        const double frequency = pitch * partial.ratio;
        // Above half the sample rate a partial would fold back as a wrong tone.
        if (frequency > 0.45 * RATE) continue;
        // e to the power of -6.9 is about 0.001, or -60 dB, which the lowest partial reaches just
        // where the samples end. A partial at ratio 4 fades twice as fast.
        const double decay = -6.9 * std::sqrt(partial.ratio) / (material.ring * ring);
        for (std::size_t i = 0; i < sound.size(); ++i) {
            const double time = i / RATE;
            sound[i] += static_cast<float>(0.5 * partial.volume * std::exp(decay * time) *
                                           std::sin(TAU * frequency * time));
        }
    }
    Band band;
    for (std::size_t i = 0; i < std::min(sound.size(), samplesIn(0.006)); ++i) {
        const double blow = 4 * material.impact * std::exp(i / RATE / -0.0012);
        sound[i] += static_cast<float>(blow * band.pass(chance.next(), pitch * 1.4, 1.5));
    }
    // Ramps up from zero over 16 samples, about 0.4 ms, since a jump at the first sample would
    // click.
    for (std::size_t i = 0; i < std::min<std::size_t>(sound.size(), 16); ++i)
        sound[i] *= static_cast<float>(i) / 16;
    return sound;
}

// Without this a misspelt name would go unnoticed, as numberOr would quietly give the default.
void checkNames(const Recipe::Numbers& numbers) {
    static const std::set<std::string> KNOWN{"at",    "volume", "pan", "times", "every", "last",   "rough",
                                             "pitch", "ring",   "for", "from",  "to",    "attack", "width"};
    for (const auto& [name, number] : numbers) {
        if (!KNOWN.contains(name))
            throw std::runtime_error("\"" + name + "\" says nothing about a noise or strike");
    }
}

} // namespace

void addLayer(Sound& sound, const Recipe::Layer& layer, Chance& chance) {
    const Recipe::Numbers& numbers = layer.numbers;
    checkNames(numbers);
    const int times = static_cast<int>(numberOr(numbers, "times", 1));
    const double every = numberOr(numbers, "every", 0);
    const double lastGap = numberOr(numbers, "last", every);
    const double rough = numberOr(numbers, "rough", 0);
    double at = numberOr(numbers, "at", 0);
    for (int i = 0; i < times; ++i) {
        // Drawn even when rough is 0, so that changing rough leaves the noise of later layers as
        // it was.
        const double pitchChange = 1 + rough * chance.next();
        std::vector<float> one;
        if (layer.material.empty()) {
            one = makeNoise(numbers, pitchChange, chance);
        } else {
            const auto material = MATERIALS.find(layer.material);
            if (material == MATERIALS.end())
                throw std::runtime_error("nothing is made of \"" + layer.material + "\"");
            one = makeStrike(material->second, numberOr(numbers, "pitch", 1000) * pitchChange,
                             numberOr(numbers, "ring", 1), chance);
        }
        // Gaps grow by a constant factor: times 3, every 0.1 and last 0.4 give 0.1, 0.2 and 0.4,
        // so the starts are 0, 0.1 and 0.3. A single one skips the division by times - 1.
        const double gap = times > 1 ? every * std::pow(lastGap / every, i / (times - 1.0)) : 0;
        // Moves this start but not "at", so the deviations don't add up.
        const double late = i > 0 ? rough * gap * chance.next() : 0;
        sound.add(samplesIn(std::max(0.0, at + late)), one,
                  numberOr(numbers, "volume", 1) * (1 + 2 * rough * chance.next()),
                  numberOr(numbers, "pan", 0));
        at += gap;
    }
}

} // namespace poker::sounds
