#pragma once

#include "kit/Control.h"
#include "kit/Layout.h"

namespace poker {

// A control whose children a layout places; as large as they need unless its size is set.
class LayoutGroup : public Styled<LayoutGroup, Control> {
public:
    const Ref<Layout>& layout() const { return layout_.value; }
    void setLayout(Ref<Layout> layout);
    // Behind the children, as large as the group.
    const Ref<DisplayObject>& backgroundSkin() const { return backgroundSkin_.value; }
    void setBackgroundSkin(Ref<DisplayObject> skin);
    // Cuts off what reaches beyond the group.
    void setClipped(bool isClipped);

protected:
    void draw() override;
    void childrenChanged() override {
        if (!isInvalid()) invalidate(LAYOUT); // what comes while it draws is laid out then
    }
    // Children that the layout leaves alone.
    virtual bool isPlaced(const DisplayObject& child) const;

private:
    Style<Ref<Layout>> layout_;
    Style<Ref<DisplayObject>> backgroundSkin_;
    Ref<DisplayObject> shownSkin_;
    Ref<Registration> layoutListener_;
    bool isClipped_ = false;
};

} // namespace poker
