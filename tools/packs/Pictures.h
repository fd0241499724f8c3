#pragma once

#include <simdjson.h>

#include <filesystem>
#include <map>

#include "display/VectorDrawing.h"

namespace poker {

// Things drawn by others, in one large JSON file, and court cards, a file each.
class PictureSet {
public:
    // The folder of packages.
    explicit PictureSet(const std::filesystem::path& packages);
    // The content of an SVG that is 32 units wide and high.
    const std::string& get(const std::string& name);
    std::filesystem::path courtCard(const std::string& name) const;

private:
    std::filesystem::path packages_;
    simdjson::padded_string text_;
    simdjson::ondemand::parser parser_;
    simdjson::ondemand::document document_;
    std::map<std::string, std::string> found_;
};

struct Picture {
    std::string name;
    Ref<VectorDrawing> drawing;
    bool hasFilters;      // they leave hard edges
    bool isDistanceField; // sharp at any size, in one colour
    bool isSwept;         // its alpha grows clockwise from the top: a mask that wipes open
};

// The one picture that an SVG file holds, under the file's name, or each <svg id="name"> in it. Those share
// the file's <defs>. <use href="object:trophy" …/> takes a thing from the set, and <use href="court:12h" …/>
// the queen of hearts without her signs, on 225 by 314 units. The pictures of a file of class
// "distance-field" become such. <svg data-sweep="clockwise"> fades round its middle, for which SVG has no
// gradient.
std::vector<Picture> readPictures(const std::filesystem::path& file, PictureSet& objects);

} // namespace poker
