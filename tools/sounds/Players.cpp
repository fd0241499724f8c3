/*
 * Plays the recipe's notes through FluidSynth and adds the result to what the sound already holds.
 * Each player gets the MIDI channel of its index, set up once before the first note. The notes
 * become a list of starts and ends sorted by time; addScore renders up to each of them, then tells
 * the synthesizer to start or stop the key. The synthesizer's time moves only by rendering, so
 * that order must stay.
 */
#include "Players.h"

#include <fluidsynth.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <stdexcept>

namespace poker::sounds {

namespace {

// Points into the recipe's notes, which must stay in place while strokes are in use.
struct Stroke {
    std::size_t sample;
    bool isStart;
    const Recipe::Note* note;
};

// Gives two strokes for each note: one at 1 s that lasts 0.5 s starts at sample 44100 and stops at
// 1.47 s, sample 64827. The minimum of 0.02 s keeps the stop behind the start even for very short
// notes.
std::vector<Stroke> strokesOf(const std::vector<Recipe::Note>& notes) {
    std::vector<Stroke> strokes;
    for (const Recipe::Note& note : notes) {
        strokes.push_back({samplesIn(note.time), true, &note});
        // A little early, so that the end of a note never hits its repetition.
        strokes.push_back({samplesIn(note.time + std::max(0.02, note.length - 0.03)), false, &note});
    }
    std::stable_sort(strokes.begin(), strokes.end(),
                     [](const Stroke& a, const Stroke& b) { return a.sample < b.sample; });
    return strokes;
}

// Takes the first preset whose name matches exactly. Bank 128 holds the drum kits, which need a
// drum channel.
void choose(fluid_synth_t* synth, int font, int channel, const Recipe::Player& player) {
    fluid_sfont_t* instruments = fluid_synth_get_sfont_by_id(synth, font);
    fluid_sfont_iteration_start(instruments);
    while (fluid_preset_t* instrument = fluid_sfont_iteration_next(instruments)) {
        if (player.instrument != fluid_preset_get_name(instrument)) continue;
        const int bank = fluid_preset_get_banknum(instrument);
        fluid_synth_set_channel_type(synth, channel, bank == 128 ? CHANNEL_TYPE_DRUM : CHANNEL_TYPE_MELODIC);
        fluid_synth_program_select(synth, channel, font, bank, fluid_preset_get_num(instrument));
        // The synthesizer's loudness follows the square of this controller, so the root makes
        // volume a plain factor: 0.25 gives 63, about half of 127 and so a quarter of the
        // amplitude.
        fluid_synth_cc(synth, channel, 7, static_cast<int>(127 * std::sqrt(player.volume)));
        fluid_synth_cc(synth, channel, 10, static_cast<int>(64 + 63 * player.pan));
        return;
    }
    throw std::runtime_error("the soundfont has no \"" + player.instrument + "\"");
}

} // namespace

void addScore(Sound& sound, const Recipe& recipe, const std::string& soundfont) {
    if (recipe.notes.empty()) return;
    // Declared before the synth and so destroyed after it, as the synth uses the settings while it
    // lives. They are filled in first because the synth reads them when it is made.
    const std::unique_ptr<fluid_settings_t, void (*)(fluid_settings_t*)> settings(new_fluid_settings(),
                                                                                  delete_fluid_settings);
    fluid_settings_setnum(settings.get(), "synth.sample-rate", RATE);
    fluid_settings_setint(settings.get(), "synth.midi-channels", 64);
    fluid_settings_setint(settings.get(), "synth.dynamic-sample-loading", 1);
    fluid_settings_setint(settings.get(), "synth.reverb.active", 0); // the room is ours
    fluid_settings_setint(settings.get(), "synth.chorus.active", 0);
    fluid_settings_setnum(settings.get(), "synth.gain", 0.5);
    const std::unique_ptr<fluid_synth_t, void (*)(fluid_synth_t*)> synth(new_fluid_synth(settings.get()),
                                                                         delete_fluid_synth);
    const int font = fluid_synth_sfload(synth.get(), soundfont.c_str(), 0);
    if (font < 0) throw std::runtime_error("the soundfont " + soundfont + " can't be read");
    for (std::size_t i = 0; i < recipe.players.size(); ++i)
        choose(synth.get(), font, static_cast<int>(i), recipe.players[i]);

    std::size_t now = 0;
    // Renders from "now" to "end" and mixes it in, growing the sound if needed. Strokes on the
    // same sample render nothing in between, so chords start together.
    const auto playUntil = [&](std::size_t end) {
        if (end <= now) return;
        if (sound.size() < end) sound.resize(end);
        std::vector<float> left(end - now);
        std::vector<float> right(end - now);
        fluid_synth_write_float(synth.get(), static_cast<int>(end - now), left.data(), 0, 1, right.data(), 0,
                                1);
        for (std::size_t i = now; i < end; ++i) {
            sound.channels[0][i] += left[i - now];
            sound.channels[1][i] += right[i - now];
        }
        now = end;
    };
    for (const Stroke& stroke : strokesOf(recipe.notes)) {
        playUntil(stroke.sample);
        const int channel = static_cast<int>(stroke.note->player);
        if (stroke.isStart) {
            // At least 1, because MIDI takes a start with force 0 as a stop.
            const int force = static_cast<int>(127 * stroke.note->force);
            fluid_synth_noteon(synth.get(), channel, stroke.note->key, std::clamp(force, 1, 127));
        } else {
            fluid_synth_noteoff(synth.get(), channel, stroke.note->key);
        }
    }
    // Lets the last notes ring out, a second at a time, until no voice sounds or 6 s are over.
    for (int seconds = 0; seconds < 6 && fluid_synth_get_active_voice_count(synth.get()) > 0; ++seconds)
        playUntil(now + samplesIn(1));
}

} // namespace poker::sounds
