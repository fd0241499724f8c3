// Draws the pictures that the local server has, and the client doesn't bring along.
//     servedpictures SHEETS PACKAGES OUTPUT
//
// SHEETS/<folder>.svg        becomes OUTPUT/<folder>/<name>_<pixels>.png
// OUTPUT/faces/<n>_big.jpg   photos of those who only have an account: n is a number from 1
#include <cmath>
#include <cstdio>
#include <fstream>

#include "Pictures.h"
#include "display/Photo.h"
#include "display/Png.h"
#include "kernel/Error.h"

using namespace poker;
namespace fs = std::filesystem;

namespace {

// As the local server's names: women and men take turns.
constexpr const char* PEOPLE[][2] = {
    {"woman", "man"},
    {"girl", "boy"},
    {"old-woman", "old-man"},
    {"woman-blonde-hair", "man-beard"},
    {"woman-curly-hair", "man-bald"},
    {"woman-red-hair", "man-blonde-hair"},
    {"woman-white-hair", "man-curly-hair"},
    {"woman-student", "man-red-hair"},
    {"woman-artist", "man-white-hair"},
    {"woman-cook", "man-astronaut"},
    {"woman-farmer", "man-detective"},
    {"woman-pilot", "man-firefighter"},
    {"woman-scientist", "man-office-worker"},
    {"woman-singer", "man-student"},
    {"woman-teacher", "man-singer"},
    {"woman-judge", "man-technologist"},
    {"woman-health-worker", "man-artist"},
    {"woman-with-headscarf", "man-wearing-turban"},
    {"princess", "man-in-tuxedo"},
    {"woman-elf", "prince"},
    {"woman-superhero", "man-mage"},
    {"mrs-claus", "santa-claus"},
};
// Each begins with the hyphen that joins it to a name: "woman" becomes "woman-dark".
constexpr const char* SKINS[] = {"-medium-light", "-dark", "-light", "-medium", "-medium-dark"};
// Used up exactly: the 22 rows of PEOPLE reach a fifth row four times, two are taken each time,
// and three rounds make 24. With 25 rows it would take 30, so both lists must grow together.
constexpr const char* OTHERS[] = {
    "bear",       "koala",      "panda",       "lion",       "fox",      "wolf",
    "frog",       "hamster",    "raccoon",     "polar-bear", "cat-face", "dog-face",
    "cow-face",   "horse-face", "monkey-face", "mouse-face", "pig-face", "rabbit-face",
    "tiger-face", "unicorn",    "owl",         "penguin",    "robot",    "alien",
};

// People and now and then two others, no two alike close to each other.
std::vector<std::string> heads() {
    // The place in this list becomes the number of the photo, so a change of the order gives
    // accounts other faces. Each round has 44 people and 8 others, 156 heads in all.
    std::vector<std::string> names;
    std::size_t other = 0;
    for (std::size_t skin = 0; skin < 3; ++skin) {
        for (std::size_t i = 0; i < std::size(PEOPLE); ++i) {
            // The tone moves on by one with each row and each round: the first row is
            // medium-light, then dark, then light. So nobody comes back in the same tone.
            for (const char* person : PEOPLE[i])
                names.push_back(person + std::string(SKINS[(skin + i) % std::size(SKINS)]));
            if (i % 5 != 4) continue;
            // Two at a time keep the count even, so that women stay on odd numbers and men on even
            // ones.
            names.push_back(OTHERS[other++]);
            names.push_back(OTHERS[other++]);
        }
    }
    return names;
}

// People send what they have: most photos are square, some wide or tall, one is very large.
std::pair<int, int> sizeOf(std::size_t number) {
    if (number % 10 == 3) return {280, 180};
    if (number % 10 == 8) return {170, 280};
    return {200, 200};
}

// Puts the head, which is the inside of an SVG 32 units wide and high, on a ground of its own
// colour. It covers nine tenths of the shorter side: on 280 by 180 it is 162 wide and begins at 59
// across and 9.9 down, a little below the middle.
Ref<VectorDrawing> drawFace(std::size_t number, const std::string& head) {
    const auto [width, height] = sizeOf(number);
    const int side = std::min(width, height);
    const auto text = [](double value) { return std::to_string(value); };
    // Steps of 137.5 degrees, close to the golden angle, keep neighbours apart: 137.5, 275, 52.5
    // and so on.
    const std::string hue = text(std::fmod(static_cast<double>(number) * 137.5, 360));
    return make<VectorDrawing>(
        "<svg xmlns='http://www.w3.org/2000/svg' width='" + text(width) + "' height='" + text(height) +
        "'><radialGradient id='ground' cy='.35' r='.8'><stop stop-color='hsl(" + hue +
        ",45%,72%)'/><stop offset='1' stop-color='hsl(" + hue +
        ",45%,42%)'/></radialGradient><rect width='100%' height='100%' fill='url(#ground)'/><svg x='" +
        text((width - side * 0.9) / 2) + "' y='" + text((height - side * 0.9) * 0.55) + "' width='" +
        text(side * 0.9) + "' height='" + text(side * 0.9) + "' viewBox='0 0 32 32'>" + head +
        "</svg></svg>");
}

void write(const fs::path& file, const std::string& bytes) {
    std::ofstream stream(file, std::ios::binary);
    stream << bytes;
    // Bytes may still wait in the buffer, and the destructor would swallow an error, so they are
    // flushed before the check. A file that couldn't be opened ends here as well.
    if (!stream.flush()) throw Error(file.string() + " can't be written");
}

void drawFaces(const fs::path& folder, PictureSet& objects) {
    constexpr int SMALL = 50;
    constexpr int QUALITY = 85;
    fs::remove_all(folder); // the server takes all that it finds, also those of an earlier build
    fs::create_directories(folder);
    std::size_t number = 0;
    for (const std::string& head : heads()) {
        // The number goes up before it is used, so the first face is 1.
        const auto drawing = drawFace(++number, objects.get(head));
        const Bitmap photo =
            drawing->draw(static_cast<int>(drawing->width()), static_cast<int>(drawing->height()));
        const fs::path file = folder / std::to_string(number);
        // Number 6 is one of the square photos, so 3000 by 3000 keeps its shape.
        write(file.string() + "_big.jpg", toJpeg(number == 6 ? shrink(photo, 3000, 3000) : photo, QUALITY));
        // The small one is 50 wide and as high as the shape asks: 280 by 180 becomes 50 by 32.
        // Multiplying comes first, as 180 / 280 in whole numbers would be 0.
        write(file.string() + "_small.jpg",
              toJpeg(shrink(photo, SMALL, SMALL * photo.height / photo.width), QUALITY));
    }
}

// The sizes must not be empty and must rise, as the last one is drawn and the others are made from
// it. Each picture comes out square.
void drawThings(const fs::path& sheet, const fs::path& folder, const std::vector<int>& sizes,
                PictureSet& objects) {
    fs::create_directories(folder);
    for (const Picture& picture : readPictures(sheet, objects)) {
        // Drawing takes far longer than shrinking.
        const Bitmap largest = picture.drawing->draw(sizes.back(), sizes.back());
        for (const int size : sizes) {
            // Room for six digits and the closing zero. Sizes below 100 are filled up with zeros:
            // 50 gives "_050.png".
            char ending[12];
            std::snprintf(ending, sizeof ending, "_%03d.png", size);
            write(folder / (picture.name + ending), toPng(shrink(largest, size, size)));
        }
    }
}

} // namespace

// One PictureSet serves the sheets and the faces, so the JSON file is loaded once. Ends with 2 for
// a wrong number of arguments and 1 when anything throws.
int main(int count, char** arguments) {
    if (count != 4) return std::fprintf(stderr, "servedpictures SHEETS PACKAGES OUTPUT\n"), 2;
    const fs::path sheets = arguments[1];
    const fs::path output = arguments[3];
    try {
        PictureSet objects(arguments[2]);
        drawThings(sheets / "gifts.svg", output / "gifts", {50, 150, 300}, objects);
        drawThings(sheets / "collections.svg", output / "collections", {150, 256}, objects);
        drawThings(sheets / "achievements.svg", output / "achievements", {150, 256}, objects);
        drawFaces(output / "faces", objects);
    } catch (const std::exception& error) {
        return std::fprintf(stderr, "%s\n", error.what()), 1;
    }
}
