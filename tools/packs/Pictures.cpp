/*
 * Reads SVG files into drawings that need nothing from elsewhere. readPictures splits a sheet by
 * its direct <svg> children, readAlone gives each a document of its own, and read puts objects and
 * court cards in place of their <use> elements before it prints the XML for VectorDrawing. The
 * PictureSet is shared by all calls, so that an object used often is looked up in the large JSON
 * file once.
 */
#include "Pictures.h"

#include <pugixml.hpp>
#include <sstream>

#include "kernel/Error.h"

namespace poker {

namespace {

pugi::xml_document load(const std::filesystem::path& file) {
    pugi::xml_document document;
    if (const auto result = document.load_file(file.c_str()); !result)
        throw Error(file.string() + ": " + result.description() + " at byte " +
                    std::to_string(result.offset));
    return document;
}

void bringObjects(const pugi::xml_node& drawing, PictureSet& objects) {
    for (const pugi::xpath_node& found : drawing.select_nodes(".//use[starts-with(@href, 'object:')]")) {
        pugi::xml_node use = found.node();
        // The size of "object" counts the closing zero, so it is 7, as long as "object:", and
        // "object:trophy" leaves "trophy".
        const std::string& body = objects.get(use.attribute("href").value() + sizeof("object"));
        use.set_name("svg");
        use.remove_attribute("href");
        use.append_attribute("viewBox") = "0 0 32 32";
        use.append_buffer(body.data(), body.size());
    }
}

void bringCourtCards(const pugi::xml_node& drawing, const PictureSet& objects) {
    for (const pugi::xpath_node& found : drawing.select_nodes(".//use[starts-with(@href, 'court:')]")) {
        pugi::xml_node use = found.node();
        // The card lives for one turn of the loop only, so its shapes are copied into the drawing.
        const pugi::xml_document card =
            load(objects.courtCard(use.attribute("href").value() + sizeof("court")));
        use.set_name("svg");
        use.remove_attribute("href");
        // The signs are what the card uses, and its ground is a rectangle.
        for (const pugi::xpath_node& shape : card.select_nodes("/svg//path[not(ancestor::defs)]"))
            use.append_copy(shape.node());
        // Paths without a fill of their own inherit it from the root of the card, which isn't
        // copied.
        if (const pugi::xml_attribute fill = card.document_element().attribute("fill")) use.append_copy(fill);
    }
}

// Changes the nodes it is given. The search for filters comes after the objects are in, so one
// that an object brings counts too.
Picture read(const std::string& name, const pugi::xml_node& svg, PictureSet& objects) {
    bringObjects(svg, objects);
    bringCourtCards(svg, objects);
    std::ostringstream text;
    svg.print(text, "", pugi::format_raw);
    return {name, make<VectorDrawing>(text.str()), static_cast<bool>(svg.select_node(".//filter")),
            svg.attribute("class").value() == std::string_view("distance-field"),
            static_cast<bool>(svg.select_node("descendant-or-self::svg[@data-sweep]"))};
}

// One picture of several: the file without the others.
Picture readAlone(const pugi::xml_node& sheet, const pugi::xml_node& picture, PictureSet& objects) {
    pugi::xml_document alone;
    // The copy keeps the attributes of the sheet, among them the class that read looks at.
    pugi::xml_node root = alone.append_copy(sheet);
    root.remove_children();
    for (const pugi::xml_node& definitions : sheet.children("defs"))
        root.append_copy(definitions);
    pugi::xml_node own = root.append_copy(picture);
    for (const char* place : {"x", "y"})
        own.remove_attribute(place);
    for (const char* size : {"width", "height"})
        root.attribute(size) = picture.attribute(size).value();
    // The root now has the size of this one picture, and the sheet's viewBox would scale or cut
    // it.
    root.remove_attribute("viewBox");
    return read(picture.attribute("id").value(), root, objects);
}

} // namespace

// The document reads from the text through the parser, so both must be declared before it in the
// class.
PictureSet::PictureSet(const std::filesystem::path& packages)
    : packages_(packages),
      text_(simdjson::padded_string::load((packages / "@iconify-json/fluent-emoji/icons.json").string())),
      document_(parser_.iterate(text_)) {}

std::filesystem::path PictureSet::courtCard(const std::string& name) const {
    return packages_ / "@younestouati/playing-cards-standard-deck/cards" / (name + ".svg");
}

const std::string& PictureSet::get(const std::string& name) {
    const auto [body, isNew] = found_.try_emplace(name);
    if (isNew) {
        // An on-demand document is read forwards only, so each search starts again from the top.
        document_.rewind();
        std::string_view text;
        if (document_["icons"][name]["body"].get(text)) throw Error("There is no object " + name);
        // The view points into the parser's buffer, which the next rewind gives free, so the map
        // needs a copy. Its entries don't move when others join, and the returned reference stays
        // good.
        body->second = text;
    }
    return body->second;
}

std::vector<Picture> readPictures(const std::filesystem::path& file, PictureSet& objects) {
    const pugi::xml_document document = load(file);
    const pugi::xml_node root = document.document_element();
    std::vector<Picture> pictures;
    for (const pugi::xml_node& picture : root.children("svg"))
        pictures.push_back(readAlone(root, picture, objects));
    if (pictures.empty()) pictures.push_back(read(file.stem().string(), root, objects));
    return pictures;
}

} // namespace poker
