/*
 * Parses the text of a recipe into its layers, players and timed notes. Reader goes through the
 * lines once, keeping notes in beats under the section they belong to. Only when all lines are
 * read does playForm lay the sections end to end and turn beats into seconds, so "tempo", "loose"
 * and "form" may stand anywhere and their place among the notes doesn't matter. A chord, by
 * contrast, must be defined before the notes that use it.
 */
#include "Recipe.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <sstream>
#include <stdexcept>

#include "Sound.h"

namespace poker::sounds {

namespace {

using Words = std::vector<std::string>;

// Serves for one recipe only: read moves the result out, and the sections, chords and position in
// the score stay behind from the text.
class Reader {
public:
    Recipe read(std::istream& text) {
        int number = 0;
        for (std::string line; std::getline(text, line);) {
            ++number;
            try {
                readLine(line);
            } catch (const std::exception& error) {
                throw std::runtime_error("line " + std::to_string(number) + ": " + error.what());
            }
        }
        playForm();
        return std::move(recipe_);
    }

private:
    // A note in beats from the start of its section, so that a form can play the section several
    // times at different places.
    struct BeatNote {
        double beat;
        double beats;
        int key;
        double force;
        std::size_t player;
    };
    struct Section {
        std::vector<BeatNote> notes;
        double beats = 0;
    };

    void readLine(const std::string& line) {
        Words words;
        std::istringstream text(line);
        // Only a # that begins a word starts a comment, so the sharp in C#5 stays part of its
        // note.
        for (std::string word; text >> word && word[0] != '#';)
            words.push_back(word);
        if (words.empty()) return;

        const std::string what = words[0];
        if (what == "|") {
            if (recipe_.players.empty()) throw std::runtime_error("no \"play\" comes before these notes");
            // Goes on with the player, beat and note length that the last "play" or "|" line left
            // behind.
            readNotes(words, 1, 1);
        } else if (what == "play") {
            readPlay(words);
        } else if (what == "noise" || what == "strike") {
            const std::size_t first = what == "noise" ? 1 : 2;
            // An empty material marks a noise. A strike has its material as second word, so its
            // numbers begin one word later.
            recipe_.layers.push_back({what == "noise" ? "" : at(words, 1), readNumbers(words, first)});
        } else if (what == "section") {
            section_ = at(words, 1);
        } else if (what == "form") {
            // Several "form" lines add up to one long form.
            form_.insert(form_.end(), words.begin() + 1, words.end());
        } else if (what == "let") {
            chords_[at(words, 1)] = keysOf(at(words, 2));
        } else if (what == "loop") {
            recipe_.isLoop = true;
            if (words.size() > 1) recipe_.length = number(words[1]);
        } else {
            // Words that just set one number. "cut" writes the same length as "loop", so the later
            // of the two holds.
            const std::map<std::string, double*> settings{{"loudness", &recipe_.loudness},
                                                          {"room", &recipe_.room},
                                                          {"cut", &recipe_.length},
                                                          {"tempo", &tempo_},
                                                          {"loose", &loose_}};
            const auto setting = settings.find(what);
            if (setting == settings.end()) throw std::runtime_error("\"" + what + "\" is no recipe's word");
            *setting->second = number(at(words, 1));
        }
    }

    void readPlay(const Words& words) {
        const auto isNumberName = [](const std::string& word) {
            return word == "volume" || word == "pan" || word == "times" || word == "|";
        };
        // An instrument's name may have spaces: it runs until "volume", "pan", "times" or the bar,
        // and its words are joined again by single spaces. Without a bar no notes are read here,
        // and "|" lines can bring them.
        const auto nameEnd = std::find_if(words.begin() + 1, words.end(), isNumberName);
        const auto notes = std::find(nameEnd, words.end(), "|");
        Recipe::Player player;
        for (auto word = words.begin() + 1; word != nameEnd; ++word)
            player.instrument += (player.instrument.empty() ? "" : " ") + *word;
        const Recipe::Numbers numbers = readNumbers({nameEnd, notes}, 0);
        player.volume = numberOr(numbers, "volume", 1);
        player.pan = numberOr(numbers, "pan", 0);
        // Must come before readNotes, which gives its notes to the last player. The beat goes back
        // to 0, so that players of a section start together.
        recipe_.players.push_back(player);
        beat_ = 0;
        beats_ = 1;
        readNotes(words, notes - words.begin() + 1, static_cast<int>(numberOr(numbers, "times", 1)));
    }

    // Reads the notes from word "first" on, "times" times over. From beat 0, "C5 E5+G5:2 -:1 A5!"
    // puts C5 at 0, E5 and G5 at 1 for two beats, a rest at 3 and A5 at 4, and leaves the beat at
    // 5.
    void readNotes(const Words& words, std::size_t first, int times) {
        Section& section = sections_[section_];
        for (; times > 0; --times) {
            for (std::size_t i = first; i < words.size(); ++i) {
                std::string note = words[i];
                double force = 0.7;
                // The mark stands at the very end, behind any length, so it is taken off before
                // the length is read.
                if (note.back() == '!' || note.back() == '?') {
                    force = note.back() == '!' ? 0.9 : 0.45;
                    note.pop_back();
                }
                const std::size_t colon = note.find(':');
                if (colon != std::string::npos) beats_ = number(note.substr(colon + 1));
                for (const int key : keysOf(note.substr(0, colon)))
                    section.notes.push_back({beat_, beats_, key, force, recipe_.players.size() - 1});
                beat_ += beats_;
            }
        }
        // The longest player sets the section's length; rests at the end count too.
        section.beats = std::max(section.beats, beat_);
    }

    // Turns sections into notes in seconds. Sections joined by + start together, and the longest
    // decides when the next step begins.
    void playForm() {
        // Without a form, the notes written before any "section" line are played; they are kept
        // under the empty name. If there are none either, the recipe has no score, which is
        // allowed.
        if (form_.empty()) form_.push_back("");
        Chance chance;
        double start = 0;
        for (const std::string& step : form_) {
            double beats = 0;
            std::istringstream names(step);
            std::string name;
            // The test comes last so that an empty step still looks up the empty name once.
            do {
                std::getline(names, name, '+');
                const auto section = sections_.find(name);
                if (section == sections_.end()) {
                    if (form_.size() == 1 && step.empty()) return; // no score
                    throw std::runtime_error("the form plays a section \"" + name + "\" that is not there");
                }
                beats = std::max(beats, section->second.beats);
                for (const BeatNote& note : section->second.notes) {
                    // "loose" moves the start, while the length is still measured from the exact
                    // time, so the end moves along. The start is kept from going below 0, as
                    // samplesIn takes no negative time.
                    const double time = timeOf(start + note.beat);
                    const double end = timeOf(start + note.beat + note.beats);
                    recipe_.notes.push_back(
                        {std::max(0.0, time + loose_ * chance.next()), end - time, note.key,
                         note.force * (1 + (loose_ > 0 ? 0.1 * chance.next() : 0)), note.player});
                }
            } while (names.good());
            start += beats;
        }
        // A length given by the recipe goes before that of the score. 16 beats at tempo 90 give
        // 10.67 s.
        if (recipe_.isLoop && recipe_.length == 0) recipe_.length = timeOf(start);
    }

    double timeOf(double beat) const { return beat * 60 / tempo_; }

    // A chord's name is looked up first and so hides a note of the same name. It must be the whole
    // text: parts joined by + are read as notes. A rest gives no keys.
    std::vector<int> keysOf(const std::string& text) const {
        const auto chord = chords_.find(text);
        if (chord != chords_.end()) return chord->second;
        std::vector<int> keys;
        std::istringstream notes(text);
        for (std::string note; std::getline(notes, note, '+');) {
            if (note != "-") keys.push_back(keyOf(note));
        }
        return keys;
    }

    // A letter's place in the string is its distance from C in semitones, the spaces being the
    // black keys. C4 gives 0 + 12 * 5 = 60, and Bb3 gives 11 - 1 + 12 * 4 = 58. Anything that
    // begins with no such letter must be a plain key number, as drums use.
    static int keyOf(const std::string& note) {
        const std::string letters = "C D EF G A B";
        const std::size_t letter = letters.find(note[0]);
        if (letter == std::string::npos || note[0] == ' ') return static_cast<int>(number(note));
        const char sign = note.size() > 1 ? note[1] : ' ';
        const int shift = sign == '#' ? 1 : sign == 'b' ? -1 : 0;
        const double octave = number(note.substr(shift == 0 ? 1 : 2));
        return static_cast<int>(letter) + shift + 12 * (static_cast<int>(octave) + 1);
    }

    // Reads pairs of name and number. A name without its number is an error, and of a repeated
    // name the last number holds.
    static Recipe::Numbers readNumbers(const Words& words, std::size_t first) {
        Recipe::Numbers numbers;
        for (std::size_t i = first; i < words.size(); i += 2)
            numbers[words[i]] = number(at(words, i + 1));
        return numbers;
    }
    static const std::string& at(const Words& words, std::size_t index) {
        if (index >= words.size()) throw std::runtime_error("something is missing at the end");
        return words[index];
    }
    static double number(const std::string& word) {
        std::size_t end = 0;
        double value = 0;
        try {
            value = std::stod(word, &end);
        } catch (const std::exception&) {
        }
        // stod stops at the first character it can't use, so "12x" is refused by comparing
        // lengths. If it threw, "end" is still 0 and the same message follows.
        if (end == 0 || end != word.size()) throw std::runtime_error("\"" + word + "\" is no number");
        return value;
    }

    Recipe recipe_;
    std::map<std::string, std::vector<int>> chords_;
    std::map<std::string, Section> sections_;
    std::string section_;
    std::vector<std::string> form_;
    double tempo_ = 60;
    double loose_ = 0;
    double beat_ = 0;
    double beats_ = 1;
};

} // namespace

Recipe Recipe::read(const std::string& path) {
    std::ifstream text(path);
    if (!text) throw std::runtime_error("there is no such recipe");
    return Reader().read(text);
}

double numberOr(const Recipe::Numbers& numbers, const std::string& name, double otherwise) {
    const auto number = numbers.find(name);
    return number == numbers.end() ? otherwise : number->second;
}

} // namespace poker::sounds
