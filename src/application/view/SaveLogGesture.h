#pragma once

#include <map>

#include "display/Touch.h"
#include "kernel/Loop.h"

namespace poker::application {

// Two fingers held still for two seconds, one in each lower corner of the screen, save the log.
class SaveLogGesture : public Object {
public:
    SaveLogGesture(GpuStage& stage, Callback<> save);

private:
    void onTouch(TouchEvent& event);
    void onHeld();
    // In stage units.
    double inches(double count) const;

    GpuStage& stage_;
    Callback<> save_;
    std::map<int, Point> fingers_;
    bool hasMoved_ = false; // one of them, since the first came down
    Ref<Registration> holding_;
};

} // namespace poker::application
