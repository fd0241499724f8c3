#pragma once

#include "tables/Tables.h"

namespace poker::server {

// Whoever plays here is known again at the next start, with all that his Account has, and so are the computer
// players whom people would miss.
class PlayerFile {
public:
    explicit PlayerFile(std::string path) : path_(std::move(path)) {} // none: everybody is forgotten

    World load() const;
    // If something has changed. Chips at tables and in tourneys count as their owners'.
    void save(const World& world, const Tables& tables);

private:
    std::string path_;
    std::string saved_;
};

} // namespace poker::server
