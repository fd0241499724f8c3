// Makes the packs that the program brings along: pictures at three scales, texts, and the list of it all.
//     packmaker ASSETS SOURCES OBJECTS FACES OUTPUT
//
// ASSETS/pictures/<atlas>/*.svg        pictures, as large as they are on the stage
// ASSETS/locales/Locale_<code>.xml     the phrases of a language; all have the same keys
// SOURCES                              the program's code: what it asks for by name must be there
// OBJECTS                              the set that pictures take things from
// FACES                                a folder of fonts
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <functional>
#include <map>
#include <pugixml.hpp>
#include <set>
#include <sstream>

#include "Atlas.h"
#include "BitmapFont.h"
#include "display/Png.h"
#include "kernel/Error.h"
#include "kernel/Json.h"

using namespace poker;
namespace fs = std::filesystem;

namespace {

std::string readAll(const fs::path& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream) throw Error(file.string() + " can't be read");
    std::ostringstream text;
    text << stream.rdbuf();
    return text.str();
}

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

    // The cache on the device compares lengths alone: other content gets another length.
    void add(const std::string& type, const fs::path& path, std::string bytes, char filler) {
        bytes.append(std::hash<std::string>()(bytes) % 1021, filler);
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

// The names of its pictures.
std::set<std::string> packAtlas(const fs::path& folder, PictureSet& objects, Packs& packs) {
    std::vector<Picture> pictures;
    for (const fs::path& file : filesIn(folder, ".svg"))
        std::ranges::move(readPictures(file, objects), std::back_inserter(pictures));
    std::set<std::string> names;
    for (const Picture& picture : pictures) {
        if (!names.insert(picture.name).second) throw Error("There are two pictures " + picture.name);
    }
    const std::string name = folder.filename().string();
    for (const int scale : {1, 2, 3}) {
        const Atlas atlas = makeAtlas(pictures, scale);
        const std::string path = "texture/" + std::to_string(scale) + "x/" + name;
        packs.add("texture", path + ".png", toPng(atlas.sheet), '\0');
        packs.add("texture", path + ".xml", atlas.describe(name), ' ');
    }
    return names;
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

void collectKeys(const pugi::xml_node& element, const std::string& prefix, std::set<std::string>& keys) {
    for (const pugi::xml_node& child : element.children()) {
        if (child.type() != pugi::node_element) continue;
        if (child.find_child(
                [](const pugi::xml_node& inner) { return inner.type() == pugi::node_element; })) {
            collectKeys(child, prefix + child.name() + ".", keys);
        } else {
            keys.insert(prefix + child.name());
        }
    }
}

std::set<std::string> keysOf(const fs::path& file, const char* section = nullptr) {
    pugi::xml_document document;
    if (const auto result = document.load_file(file.c_str()); !result)
        throw Error(file.string() + ": " + result.description() + " at byte " +
                    std::to_string(result.offset));
    std::set<std::string> keys;
    const pugi::xml_node root = document.document_element();
    collectKeys(section ? root.child(section) : root, "", keys);
    return keys;
}

void compare(const std::set<std::string>& keys, const std::set<std::string>& others, const std::string& who,
             std::vector<std::string>& faults) {
    for (const std::string& key : others) {
        if (!keys.contains(key)) faults.push_back(who + " lacks the phrase " + key);
    }
}

// What the code names in calls of these functions must exist.
void checkUses(const fs::path& sources, const std::vector<std::string>& functions,
               const std::set<std::string>& known, const std::string& what,
               std::vector<std::string>& faults) {
    for (const std::string extension : {".cpp", ".h"}) {
        for (const fs::path& file : filesIn(sources, extension)) {
            const std::string text = readAll(file);
            for (const std::string& function : functions) {
                const std::string call = function + "(\"";
                for (std::size_t at = text.find(call); at != std::string::npos;
                     at = text.find(call, at + 1)) {
                    const std::size_t start = at + call.size();
                    const std::size_t end = text.find('"', start);
                    const std::string name = text.substr(start, end - start);
                    // A name that goes on after the quotes is put together at run time.
                    if (known.contains(name) || (text[end + 1] != ')' && text[end + 1] != ',')) continue;
                    const auto line =
                        1 + std::count(text.begin(), text.begin() + static_cast<std::ptrdiff_t>(at), '\n');
                    faults.push_back(file.string() + ":" + std::to_string(line) + ": there is no " + what +
                                     " " + name);
                }
            }
        }
    }
}

} // namespace

int main(int count, char** arguments) {
    if (count != 6) return std::fprintf(stderr, "packmaker ASSETS SOURCES OBJECTS FACES OUTPUT\n"), 2;
    const fs::path assets = arguments[1];
    try {
        Packs packs(arguments[5]);
        packLetters(arguments[4], packs);
        std::vector<std::string> faults;
        std::set<std::string> pictures;
        PictureSet objects(arguments[3]);
        for (const std::string name : {"lobby", "main", "market", "miniGames"})
            pictures.merge(packAtlas(assets / "pictures" / name, objects, packs));
        checkUses(arguments[2],
                  {"getTexture", "getScale9Image", "getScale3Image", ".skin", ".image", ".icon", ".texture"},
                  pictures, "picture", faults);

        const std::vector<std::string> codes{"ru", "en", "de", "es", "tr", "it", "fr"};
        const fs::path preloader = assets / "locales" / "Preloader_locale.xml";
        const std::set<std::string> phrases = keysOf(assets / "locales" / "Locale_en.xml");
        std::set<std::string> early = keysOf(preloader, "en");
        for (const std::string& code : codes) {
            const fs::path file = assets / "locales" / ("Locale_" + code + ".xml");
            compare(keysOf(file), phrases, file.string(), faults);
            compare(phrases, keysOf(file), "Locale_en.xml", faults);
            compare(keysOf(preloader, code.c_str()), early, preloader.string() + " (" + code + ")", faults);
            packs.add("locale", fs::path("locale") / file.filename(), readAll(file), ' ');
        }
        packs.add("locale", "locale/Preloader_locale.xml", readAll(preloader), ' ');
        early.insert(phrases.begin(), phrases.end());
        checkUses(arguments[2], {"getPhrase"}, early, "phrase", faults);

        for (const std::string& fault : faults)
            std::fprintf(stderr, "%s\n", fault.c_str());
        if (!faults.empty()) return 1;
        packs.writeList();
    } catch (const std::exception& error) {
        return std::fprintf(stderr, "%s\n", error.what()), 1;
    }
}
