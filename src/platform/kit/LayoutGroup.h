#pragma once

#include "kit/Control.h"
#include "kit/Layout.h"

namespace poker {

class Label;

// A control whose children a layout places; as large as they need unless its size is set. Touches reach it
// only through its children and its skin, unless it is solid.
class LayoutGroup : public Styled<LayoutGroup, Control> {
public:
    LayoutGroup() { setSolid(false); }
    explicit LayoutGroup(Ref<Layout> layout) : LayoutGroup() { setLayout(std::move(layout)); }

    // A child in its place: any control or picture, a text, or a group inside the group.
    //
    //     add(picture("chips_1"), {.left = 0, .middle = 0});
    //     add(phrase("popups.gameBan.description"), {.center = 0, .top = GAP});
    //     auto answers = add(Row{.gap = GAP}, {.center = 0, .bottom = 0});
    //     answers->add(make<Button>(phrase("popups.gameBan.okButton")));
    //
    // A group without a layout gets one that keeps to places.
    template <class T>
    Ref<T> add(Ref<T> child, const Place& place = NO_PLACE) {
        addPlaced(child, place);
        return child;
    }
    Ref<Label> add(Words text, const Place& place = NO_PLACE);
    template <class L>
        requires std::convertible_to<const L&, Ref<Layout>>
    Ref<LayoutGroup> add(const L& layout, const Place& place = NO_PLACE) {
        return add(make<LayoutGroup>(layout), place);
    }

    const Ref<Layout>& layout() const { return layout_.value; }
    void setLayout(Ref<Layout> layout);
    // Behind the children, as large as the group.
    const Ref<DisplayObject>& backgroundSkin() const { return backgroundSkin_.value; }
    void setBackgroundSkin(Ref<DisplayObject> skin);

protected:
    void draw() override;
    void childrenChanged() override {
        if (!isInvalid()) invalidate(LAYOUT); // what comes while it draws is laid out then
    }
    // Children that the layout leaves alone.
    virtual bool isPlaced(const DisplayObject& child) const;

private:
    void addPlaced(const Ref<DisplayObject>& child, const Place& place);

    Style<Ref<Layout>> layout_;
    Style<Ref<DisplayObject>> backgroundSkin_;
    Ref<DisplayObject> shownSkin_;
    Ref<Registration> layoutListener_;
};

} // namespace poker
