// Makes the packs that the program brings along: pictures at three scales, texts, and the list of it all.
//     packmaker ASSETS PACKAGES FACES OUTPUT
//
// ASSETS/pictures/<atlas>/*.svg        pictures, as large as they are on the stage
// ASSETS/locales/*.xml                 the phrases of each language
// PACKAGES                             drawings by others, that pictures take things from
// FACES                                a folder of fonts
#include <algorithm>
#include <cstdio>

#include "Atlas.h"
#include "BitmapFont.h"
#include "ReadAll.h"
#include "display/Png.h"
#include "kernel/Json.h"

using namespace poker;
namespace fs = std::filesystem;

namespace {

std::vector<fs::path> filesIn(const fs::path& folder, const std::string& extension) {
    std::vector<fs::path> files;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (entry.path().extension() == extension) files.push_back(entry.path());
    }
    std::ranges::sort(files);
    return files;
}

class Packs {
public:
    explicit Packs(fs::path output) : output_(std::move(output)) {}

    // The cache on the device compares only the lengths of files. The filler makes nearly every change of the
    // content also change the length.
    void add(const std::string& type, const fs::path& path, std::string bytes, char filler) {
        bytes.append(std::hash<std::string>()(bytes) % 16381, filler);
        fs::create_directories((output_ / path).parent_path());
        std::ofstream(output_ / path, std::ios::binary) << bytes;
        list_.append(Json::object({{"type", type},
                                   {"nameWithoutExt", path.stem().string()},
                                   {"ext", path.extension().string().substr(1)},
                                   {"version", static_cast<double>(std::time(nullptr)) * 1000},
                                   {"path", path.string()},
                                   {"size", static_cast<double>(bytes.size())},
                                   {"name", path.filename().string()}}));
    }
    void writeList() const { std::ofstream(output_ / "resConfig.json") << toJson(list_); }

private:
    fs::path output_;
    Json list_ = Json::array();
};

void packAtlas(const fs::path& folder, PictureSet& objects, Packs& packs) {
    std::vector<Picture> pictures;
    for (const fs::path& file : filesIn(folder, ".svg"))
        std::ranges::move(readPictures(file, objects), std::back_inserter(pictures));
    const std::string name = folder.filename().string();
    for (const int scale : {1, 2, 3}) {
        const Atlas atlas = makeAtlas(pictures, scale);
        const std::string path = "texture/" + std::to_string(scale) + "x/" + name;
        packs.add("texture", path + ".png", toPng(atlas.sheet), '\0');
        packs.add("texture", path + ".xml", atlas.describe(name), ' ');
    }
}

void packLetters(const fs::path& faces, Packs& packs) {
    for (const BitmapFontRecipe& recipe : BITMAP_FONTS) {
        for (const int scale : {1, 2, 3}) {
            const BitmapFont font = makeBitmapFont(recipe, faces, scale);
            const std::string path = "font/" + std::to_string(scale) + "x/" + recipe.name;
            packs.add("font", path + ".png", toPng(font.sheet), '\0');
            packs.add("font", path + ".fnt", font.description, ' ');
        }
    }
}

} // namespace

int main(int count, char** arguments) {
    if (count != 5) return std::fprintf(stderr, "packmaker ASSETS PACKAGES FACES OUTPUT\n"), 2;
    const fs::path assets = arguments[1];
    try {
        Packs packs(arguments[4]);
        packLetters(arguments[3], packs);
        PictureSet objects(arguments[2]);
        for (const std::string name : {"lobby", "main", "market", "miniGames"})
            packAtlas(assets / "pictures" / name, objects, packs);
        for (const fs::path& file : filesIn(assets / "locales", ".xml"))
            packs.add("locale", fs::path("locale") / file.filename(), readAll(file), ' ');
        packs.writeList();
    } catch (const std::exception& error) {
        return std::fprintf(stderr, "%s\n", error.what()), 1;
    }
}
