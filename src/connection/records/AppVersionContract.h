#pragma once

#include "kernel/Number.h"
#include "kernel/Record.h"

namespace poker::connection {

// The lowest version that may still play, for one platform and edition: "android_v2".
struct AppVersionModel {
    Text mobileNet = "";
    double version = NaN;
    RECORD_FIELDS(AppVersionModel, mobileNet, version)
};

struct AppVersionContract {
    List<AppVersionModel> models;
    RECORD_FIELDS(AppVersionContract, named("mobileVersionDTO", models))
};

} // namespace poker::connection
