#pragma once

#include "kernel/Record.h"

namespace poker::foundation {

// A standing that a player reaches by reputation.
struct StatusConfigModel {
    int statusId = 0;
    int requiredRating = 0;
    Text caption; // the phrase "common.userStatuses." + caption
    Text iconUrl;
    Text commonWallPostUrl;
    Text vkWallPostUrl;
    RECORD_FIELDS(StatusConfigModel, statusId, requiredRating, caption, iconUrl, commonWallPostUrl,
                  vkWallPostUrl)
};

} // namespace poker::foundation
