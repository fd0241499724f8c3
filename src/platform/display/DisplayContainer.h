#pragma once

#include <vector>

#include "display/DisplayObject.h"

namespace poker {

// Shows its children, the first one undermost.
class DisplayContainer : public DisplayObject {
public:
    ~DisplayContainer() override;

    // A child that another container holds moves here.
    void addChild(const Ref<DisplayObject>& child) { addChildAt(child, children_.size()); }
    void addChildAt(const Ref<DisplayObject>& child, std::size_t index);
    void removeChild(DisplayObject& child);
    void removeChildren();

    std::size_t numChildren() const noexcept { return children_.size(); }
    DisplayObject* childAt(std::size_t index) const { return children_.at(index).get(); }
    // -1 for an object that is no child.
    int childIndex(const DisplayObject& child) const;
    void setChildIndex(const DisplayObject& child, std::size_t index);
    // Whether the object is this one or somewhere below it.
    bool contains(const DisplayObject& object) const;

    // Touches of the children count as this object's own.
    void setTouchGroup(bool isGroup) noexcept { isTouchGroup_ = isGroup; }

    void dispose() override;
    DisplayObject* hitTest(Point point) override;
    void render(Painter& painter) override;
    Rectangle localBounds() const override;

protected:
    // After a child was added, removed or moved in the order.
    virtual void childrenChanged() {}
    // After a child was given another place.
    virtual void childPlaced() {}

private:
    friend class DisplayObject;

    void enterStage(GpuStage& stage) override;
    void leaveStage() override;

    std::vector<Ref<DisplayObject>> children_;
    bool isTouchGroup_ = false;
};

} // namespace poker
