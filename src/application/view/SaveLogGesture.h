#pragma once

#include <map>

#include "display/Touch.h"
#include "kernel/Loop.h"

namespace poker::application {

// Two fingers held for two seconds, one in each lower corner of the screen, save the log.
class SaveLogGesture : public Object {
public:
    SaveLogGesture(GpuStage& stage, Callback<> save);

private:
    void onTouch(TouchEvent& event);
    void onHeld();

    GpuStage& stage_;
    Callback<> save_;
    std::map<int, Point> fingers_;
    Ref<Registration> holding_;
};

} // namespace poker::application
