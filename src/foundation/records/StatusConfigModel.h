#pragma once

#include "kernel/Text.h"

namespace poker::foundation {

// A standing that a player reaches by reputation.
struct StatusConfigModel {
    int statusId = 0;
    int requiredRating = 0;
    Text caption; // the phrase "common.userStatuses." + caption
    Text iconUrl;
    Text commonWallPostUrl;
    Text vkWallPostUrl;
};

} // namespace poker::foundation
