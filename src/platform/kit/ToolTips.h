#pragma once

#include "display/Touch.h"
#include "kernel/Loop.h"
#include "kit/Label.h"

namespace poker {

// Shows the tool tip of the control that the mouse rests on.
class ToolTips : public Object {
public:
    // A control raises it, bubbling, after its text has changed: a tip that shows follows at once.
    static constexpr EventName<DisplayEvent> REFRESH{"refresh_tool_tip"};

    explicit ToolTips(GpuStage& stage);
    // Makes the label; the theme names its style here.
    std::function<Ref<Label>()> labelFactory = [] { return make<Label>(); };

private:
    void onTouch(TouchEvent& event);
    void onRefresh(DisplayEvent& event);
    void show();
    void hide();

    GpuStage& stage_;
    Weak<Control> control_;
    Point mouse_;
    Ref<Registration> waiting_;
    Ref<Registration> leaving_; // the tip goes with its control
    Ref<Label> label_;
};

} // namespace poker
