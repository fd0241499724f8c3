#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace poker::sounds {

// What a sound is made of. Each line of a recipe adds something; # starts a comment, times are in seconds.
//
//     loudness -22                  of the loudest moment, in LUFS
//     room 0.2                      how much of the room is heard
//     loop 1                        the end runs on into the start; without a number a score sets the length
//     cut 1.5                       fades out by then
//
//     noise from 3000 to 900 for 0.2 attack 0.01 width 1     air: a card, a whir; from and to in Hz
//     strike clay pitch 2600 at 0.1                          something hard hits clay, wood, steel or felt
//
//     play Vibraphone volume 0.7 pan -0.2 | C5 E5+G5:2 -:1 A5!
//         | C6:4                    goes on where the line before ended
//
// Both noises and strikes take "volume", "pan", "at", and "times 9 every 0.05 last 0.3": nine of them, the
// gaps growing from 0.05 to 0.3 s. "rough 0.1" varies each by a tenth.
//
// An instrument is called as the soundfont names it. A note lasts as many beats as it says, or else as the
// one before; + joins notes that sound together, - is a rest, ! makes a note louder and ? softer. A drum kit
// takes General MIDI's key numbers. "times 4" repeats the line.
//
//     tempo 90
//     loose 0.01                    players are so many seconds early or late
//     let Am7 A3+C4+E4+G4
//     section theme                 what follows belongs to it, until the next
//     form chords+theme chords      plays the sections one after the other, joined ones together
struct Recipe {
    using Numbers = std::map<std::string, double>;

    struct Layer {
        std::string material; // empty for noise
        Numbers numbers;
    };
    struct Note {
        double time = 0;
        double length = 0;
        int key = 0;
        double force = 0;
        std::size_t player = 0;
    };
    struct Player {
        std::string instrument;
        double volume = 1;
        double pan = 0;
    };

    double loudness = -20;
    double room = 0.15;
    bool isLoop = false;
    double length = 0; // of a loop or a cut sound
    std::vector<Layer> layers;
    std::vector<Player> players;
    std::vector<Note> notes;

    // Throws a std::runtime_error that names the line.
    static Recipe read(const std::string& path);
};

double numberOr(const Recipe::Numbers& numbers, const std::string& name, double otherwise);

} // namespace poker::sounds
