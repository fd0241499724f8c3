#pragma once

#include "kernel/Number.h"
#include "kernel/Record.h"

namespace poker::assets {

// One file that the program brings along for a texture scale, or for a language.
struct Resource {
    Text type; // "font", "texture" or "locale"
    Text nameWithoutExt;
    Text ext;
    double version = NaN; // when it was made, in milliseconds
    Text path;            // in the pack and in the cache
    double size = NaN;    // a copy of another length is stale
    Text name;
    RECORD_FIELDS(Resource, type, nameWithoutExt, ext, version, path, size, name)

    // What the asset manager calls it: descriptions carry their kind.
    std::string resourceName() const {
        return type != "locale" && (ext == "xml" || ext == "fnt") ? nameWithoutExt + "_" + ext
                                                                  : std::string(nameWithoutExt);
    }
};

// Which resources to take.
struct ResourcePattern {
    std::string path; // somewhere in theirs
    std::vector<std::string> excludeFiles;
    std::vector<std::string> excludeTypes;
};

using ResourcesBundle = std::vector<Resource>;

} // namespace poker::assets
