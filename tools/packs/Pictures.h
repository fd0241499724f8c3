#pragma once

#include <simdjson.h>

#include <filesystem>
#include <map>

#include "display/VectorDrawing.h"

namespace poker {

// Things drawn by others, in one large JSON file.
class PictureSet {
public:
    explicit PictureSet(const std::filesystem::path& file);
    // The content of an SVG that is 32 units wide and high.
    const std::string& get(const std::string& name);

private:
    simdjson::padded_string text_;
    simdjson::ondemand::parser parser_;
    simdjson::ondemand::document document_;
    std::map<std::string, std::string> found_;
};

struct Picture {
    std::string name;
    Ref<VectorDrawing> drawing;
    bool hasFilters; // they leave hard edges
};

// The one picture that an SVG file holds, under the file's name, or each <svg id="name"> in it. Those share
// the file's <defs>. <use href="object:trophy" …/> takes a thing from the set.
std::vector<Picture> readPictures(const std::filesystem::path& file, PictureSet& objects);

} // namespace poker
