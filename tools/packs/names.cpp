// Finds what the program asks for by name and doesn't get: pictures and phrases. Beside the packer, as code
// changes far more often than pictures do.
//     namechecker ASSETS SOURCES
//
// ASSETS/pictures/<atlas>/*.svg        each name stands for one picture
// ASSETS/locales/Locale_<code>.xml     all languages have the same keys
#include <algorithm>
#include <cstdio>
#include <pugixml.hpp>
#include <set>

#include "ReadAll.h"

using namespace poker;
namespace fs = std::filesystem;

namespace {

pugi::xml_document read(const fs::path& file) {
    pugi::xml_document document;
    if (const auto result = document.load_file(file.c_str()); !result)
        throw Error(file.string() + ": " + result.description() + " at byte " +
                    std::to_string(result.offset));
    return document;
}

// Gathers the names of all atlases in one set, as the code asks for a picture without naming its
// atlas. A name that comes twice, even in two folders, is a fault.
std::set<std::string> picturesIn(const fs::path& folder, std::vector<std::string>& faults) {
    std::set<std::string> names;
    const auto add = [&](const std::string& name) {
        if (!names.insert(name).second) faults.push_back("There are two pictures " + name);
    };
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (entry.path().extension() != ".svg") continue;
        const pugi::xml_document document = read(entry.path());
        const auto pictures = document.document_element().children("svg");
        // Without <svg> children the file is one picture under its own name; otherwise the ids
        // count and the file's name doesn't. The packer names them the same way.
        if (pictures.begin() == pictures.end()) add(entry.path().stem().string());
        for (const pugi::xml_node& picture : pictures)
            add(picture.attribute("id").value());
    }
    return names;
}

// Only elements without elements inside become keys, and their parents are joined with dots:
// <shop><buy>Buy</buy></shop> below the root gives "shop.buy". An empty element is a key too, and
// the root's own name is left out.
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

// A section that the file doesn't have gives an empty set, so that compare then reports each of
// its phrases.
std::set<std::string> keysOf(const fs::path& file, const char* section = nullptr) {
    const pugi::xml_document document = read(file);
    std::set<std::string> keys;
    const pugi::xml_node root = document.document_element();
    collectKeys(section ? root.child(section) : root, "", keys);
    return keys;
}

// Looks one way only: what others has and keys hasn't. To find surplus keys as well, call it again
// with the sets exchanged.
void compare(const std::set<std::string>& keys, const std::set<std::string>& others, const std::string& who,
             std::vector<std::string>& faults) {
    for (const std::string& key : others) {
        if (!keys.contains(key)) faults.push_back(who + " lacks the phrase " + key);
    }
}

// What the code names behind these words must exist.
void checkUses(const fs::path& sources, const std::vector<std::string>& words,
               const std::set<std::string>& known, const std::string& what,
               std::vector<std::string>& faults) {
    // This is a plain search in the text, without any parsing of C++, so words in comments are
    // found too.
    for (const auto& entry : fs::recursive_directory_iterator(sources)) {
        const fs::path& file = entry.path();
        if (file.extension() != ".cpp" && file.extension() != ".h") continue;
        const std::string text = readAll(file);
        for (const std::string& word : words) {
            for (std::size_t at = text.find(word); at != std::string::npos; at = text.find(word, at + 1)) {
                // Each word ends with the opening quote, so the name starts right behind it and
                // runs to the next quote.
                const std::size_t start = at + word.size();
                const std::size_t end = text.find('"', start);
                const std::string name = text.substr(start, end - start);
                // A name that goes on after the quotes is put together at run time.
                if (known.contains(name) ||
                    std::string_view("),}").find(text[end + 1]) == std::string_view::npos)
                    continue;
                // Counts the line breaks before the find, so that the message reads file:line as a
                // compiler's does. This is done for faults only.
                const auto line =
                    1 + std::count(text.begin(), text.begin() + static_cast<std::ptrdiff_t>(at), '\n');
                faults.push_back(file.string() + ":" + std::to_string(line) + ": there is no " + what + " " +
                                 name);
            }
        }
    }
}

} // namespace

// Ends with 0 if all names are found, 1 for faults or an exception, and 2 for a wrong number of
// arguments. Faults are gathered first and printed together at the end; an XML file that can't be
// parsed stops the run before that.
int main(int count, char** arguments) {
    if (count != 3) return std::fprintf(stderr, "namechecker ASSETS SOURCES\n"), 2;
    const fs::path assets = arguments[1];
    const fs::path sources = arguments[2];
    try {
        std::vector<std::string> faults;
        checkUses(sources,
                  {"picture(\"", "scale9(\"", "getTexture(\"", "getScale9Image(\"", "getScale3Image(\"",
                   ".skin(\"", ".image(\"", ".icon(\"", ".texture(\"", ".defaultIconTexture = \""},
                  picturesIn(assets / "pictures", faults), "picture", faults);

        const fs::path preloader = assets / "locales" / "Preloader_locale.xml";
        const std::set<std::string> phrases = keysOf(assets / "locales" / "Locale_en.xml");
        // The English section is the measure for the other sections of the preloader's file.
        std::set<std::string> early = keysOf(preloader, "en");
        // A new language must be added to this list, or its file isn't compared.
        for (const std::string code : {"ru", "en", "de", "es", "tr", "it", "fr"}) {
            const fs::path file = assets / "locales" / ("Locale_" + code + ".xml");
            compare(keysOf(file), phrases, file.string(), faults);
            // The other way round: a phrase that only this language has is reported as one that
            // English lacks.
            compare(phrases, keysOf(file), "Locale_en.xml", faults);
            compare(keysOf(preloader, code.c_str()), early, preloader.string() + " (" + code + ")", faults);
        }
        // Code may use phrases from either file. They are joined only after the loop, since until
        // then early is what each section of the preloader's file is measured by.
        early.insert(phrases.begin(), phrases.end());
        checkUses(sources, {"phrase(\"", "getPhrase(\"", ".titleLocaleTag = \"", ".buttonLabelTag = \""},
                  early, "phrase", faults);

        for (const std::string& fault : faults)
            std::fprintf(stderr, "%s\n", fault.c_str());
        return faults.empty() ? 0 : 1;
    } catch (const std::exception& error) {
        return std::fprintf(stderr, "%s\n", error.what()), 1;
    }
}
