// Makes a sound file from its recipe: sounds RECIPE SOUNDFONT FILE.wav|FILE.ogg
#include <sndfile.h>

#include <algorithm>
#include <cstdio>
#include <stdexcept>

#include "Finish.h"
#include "Layers.h"
#include "Players.h"

namespace poker::sounds {
namespace {

// Writes Ogg Vorbis if the path ends in ".ogg", and 16-bit WAV for any other ending.
void write(const Sound& sound, const std::string& path) {
    const bool isOgg = path.ends_with(".ogg");
    SF_INFO info{};
    info.samplerate = static_cast<int>(RATE);
    info.channels = 2;
    info.format = isOgg ? SF_FORMAT_OGG | SF_FORMAT_VORBIS : SF_FORMAT_WAV | SF_FORMAT_PCM_16;
    SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
    if (!file) throw std::runtime_error(path + " can't be written: " + sf_strerror(nullptr));
    double quality = 0.3;
    // The encoder takes its quality only before the first samples are written.
    if (isOgg) sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    // In small blocks: the library's Vorbis encoder takes no large ones.
    constexpr std::size_t BLOCK = 4096;
    bool isWhole = true;
    for (std::size_t start = 0; start < sound.size(); start += BLOCK) {
        std::vector<float> frames;
        // Left and right alternate in the file, so a frame is two floats; the last block may be
        // shorter.
        for (std::size_t i = start; i < std::min(start + BLOCK, sound.size()); ++i) {
            frames.push_back(sound.channels[0][i]);
            frames.push_back(sound.channels[1][i]);
        }
        const auto size = static_cast<sf_count_t>(frames.size() / 2);
        // After a block fails, no more are written, but the loop runs out so that the file is
        // still closed below.
        isWhole = isWhole && sf_writef_float(file, frames.data(), size) == size;
    }
    if (sf_close(file) != 0 || !isWhole) throw std::runtime_error(path + " can't be written in full");
}

// Layers and score come first so that both get the same room, and finish works on the complete
// mix. One Chance runs through all layers, so two equal noise lines don't give the same samples.
void make(const std::string& recipePath, const std::string& soundfont, const std::string& path) {
    const Recipe recipe = Recipe::read(recipePath);
    Sound sound;
    Chance chance;
    for (const Recipe::Layer& layer : recipe.layers)
        addLayer(sound, layer, chance);
    addScore(sound, recipe, soundfont);
    addRoom(sound, recipe.room);
    finish(sound, recipe);
    write(sound, path);
}

} // namespace
} // namespace poker::sounds

// Returns 2 for a wrong call and 1 for a failure, whose message begins with the recipe's path.
int main(int argc, char** argv) {
    if (argc != 4) {
        std::fprintf(stderr, "sounds RECIPE SOUNDFONT FILE.wav|FILE.ogg\n");
        return 2;
    }
    try {
        poker::sounds::make(argv[1], argv[2], argv[3]);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s: %s\n", argv[1], error.what());
        return 1;
    }
    return 0;
}
