#pragma once

#include "kit/LayoutGroup.h"
#include "kit/Scroller.h"

namespace poker {

// A group that scrolls when its children need more room than it has.
class ScrollContainer : public Styled<ScrollContainer, Scroller> {
public:
    // The children go into this group.
    LayoutGroup& group() { return *group_; }

protected:
    void initialize() override;
    Point layOutContent(double width, double height, Point position) override;

private:
    Ref<LayoutGroup> group_ = make<LayoutGroup>();
};

} // namespace poker
