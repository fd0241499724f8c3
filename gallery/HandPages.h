#pragma once

#include <string>

namespace poker::gallery {

// How recorded hands are filmed.
struct Filming {
    int width = 1280;
    int height = 720;
    std::string language = "en";
    int edition = 2;
    bool isInBrowser = false;
};
// Pictures of the hands whose names start so, one whenever the table has come to rest.
void writeHands(const std::string& folder, const std::string& start, const Filming& filming);
// The whole hand, as a film of 30 frames a second. Needs the program ffmpeg.
void writeFilm(const std::string& file, const std::string& hand, const Filming& filming);

} // namespace poker::gallery
