#pragma once

#include <vector>

#include "kernel/Text.h"

namespace poker::player {

// As the server takes many players in one question.
inline Text joined(const std::vector<Text>& globalUserIds) {
    std::string ids;
    for (const Text& id : globalUserIds)
        ids += (ids.empty() ? "" : ",") + id;
    return ids;
}

} // namespace poker::player
