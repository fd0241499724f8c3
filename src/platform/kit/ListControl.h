#pragma once

#include <map>
#include <optional>

#include "kernel/Subject.h"
#include "kit/LayoutGroup.h"
#include "kit/ListCollection.h"
#include "kit/Scroller.h"
#include "kit/ToggleButton.h"

namespace poker {

class ListControl;
class ListItemRenderer;

// What a row does, besides drawing. kit/Rows.h has the base of them all.
class IItemRendererDataProvider {
public:
    virtual ~IItemRendererDataProvider() = default;
    virtual void setRenderer(ListItemRenderer& row) = 0;
    // The row's item, never none.
    virtual void commitData(const Any& data) = 0;
    virtual void dispose() = 0;
};
// The kind, where a list has rows of several.
using ItemRendererDataProviderFactory = std::function<Ref<IItemRendererDataProvider>(std::string_view kind)>;

// A row of a list. As the list scrolls, one row shows item after item, and none while it is off the stage.
// Raises "change" when it is selected or deselected.
class ListItemRenderer : public Styled<ListItemRenderer, LayoutGroup> {
public:
    ListItemRenderer() { setSolid(true); }

    const Any& data() const noexcept { return data_; }
    int index() const noexcept { return index_; }
    ListControl* owner() const noexcept { return owner_; }
    bool isSelected() const noexcept { return isSelected_; }

    void dispose() override;

protected:
    // Shows the item, which is never none.
    virtual void commitData() {}
    void draw() override;
    // Forgets the item, off the stage.
    virtual void letGo();

private:
    friend class ListControl;
    void setSelected(bool isSelected);
    void take(const Any& item);

    static constexpr int NO_TOUCH = -1;
    Any data_;
    int index_ = -1;
    ListControl* owner_ = nullptr;
    Ref<IItemRendererDataProvider> provider_;
    bool isSelected_ = false;
    int touch_ = NO_TOUCH; // the finger on it
    bool isTap_ = false;   // it may be a tap on the row itself
};

// How the rows of a list lie: one below the other, one beside the other, or in rows of several.
struct ListArrangement {
    bool isHorizontal = false;
    int columns = 1;
    double gap = 0;
    std::optional<double> columnGap; // as the gap, unless set
    double paddingTop = 0;
    double paddingRight = 0;
    double paddingBottom = 0;
    double paddingLeft = 0;

    friend bool operator==(const ListArrangement&, const ListArrangement&) = default;
};

// Shows the items of a collection in rows, and makes only those that can be seen. A row belongs to its item
// and stays in its place on the screen, whatever comes, goes or is measured around it. Raises "change" when
// other items are selected, and "triggered" with the item whose row was tapped.
class ListControl : public Styled<ListControl, Scroller> {
public:
    // With the item.
    static constexpr EventName<ControlEvent, Any> TRIGGERED{ControlEvent::TRIGGERED};

    using RowFactory = std::function<Ref<ListItemRenderer>()>;

    const Ref<ListCollection>& dataProvider() const { return data_; }
    void setDataProvider(Ref<ListCollection> data);

    void setRowFactory(RowFactory factory);
    // For lists with rows of several kinds: which kind an item needs, and how each is made.
    void setRowKinds(std::function<std::string(const Any&)> kindOf,
                     std::map<std::string, RowFactory> factories);
    // For rows that do something. Each gets one as it is made.
    void setItemRendererDataProviderFactory(ItemRendererDataProviderFactory factory) {
        providers_ = std::move(factory);
    }
    void setArrangement(const ListArrangement& arrangement) {
        if (setStyle(arrangement_, arrangement, LAYOUT | SIZE)) starts_.clear();
    }
    const ListArrangement& arrangement() const { return *arrangement_; }

    void setSelectable(bool isSelectable) { setStyle(isSelectable_, isSelectable); }
    int selectedIndex() const noexcept { return selected_.empty() ? -1 : selected_.front(); }
    void setSelectedIndex(int index) {
        setSelectedIndices(index < 0 ? std::vector<int>() : std::vector{index});
    }
    Any selectedItem() const {
        return selected_.empty() ? Any() : data_->at(static_cast<std::size_t>(selected_.front()));
    }

    // Several rows at once: a tap selects or deselects, and selectedIndex is the first of them.
    void setMultiple(bool isMultiple) { setStyle(isMultiple_, isMultiple); }
    const std::vector<int>& selectedIndices() const noexcept { return selected_; }
    void setSelectedIndices(std::vector<int> indices);

    void scrollToIndex(int index, double seconds = 0);
    ListItemRenderer* rowAt(int index) const;

    void dispose() override;

protected:
    Point layOutContent(double width, double height, Point position) override;
    void onRemovedFromStage() override;

private:
    struct Row {
        std::string kind;
        Ref<ListItemRenderer> view;
        double start = NAN; // where it was laid out along the list
    };

    void onCollectionChange(CollectionEvent& event);
    void moveRows(const CollectionEvent& event);
    void onRowTouch(ListItemRenderer& row, TouchEvent& event);
    void select(ListItemRenderer& row);
    Row makeRow(const std::string& kind);
    Ref<ListItemRenderer> takeRow(int index);
    void release(const Row& row);
    void releaseRows();
    void disposeRows();

    // Rows of a list lie in lines, of one each or of several.
    std::size_t columns() const { return static_cast<std::size_t>(std::max(1, arrangement_->columns)); }
    std::size_t lineOf(int index) const { return static_cast<std::size_t>(index) / columns(); }
    std::size_t lineCount() const { return data_ ? (data_->length() + columns() - 1) / columns() : 0; }
    std::size_t lineAt(double place);
    double startOf(std::size_t line);
    double lengthOf(std::size_t line) const;
    void setLength(int index, double length);
    double measure(std::size_t line, double cell);
    double movedBy(bool isAtBeginning);
    std::size_t steadyLine(double from, double until, bool isAtBeginning);

    Ref<ListCollection> data_;
    Subject items_{this};
    std::function<std::string(const Any&)> kindOf_;
    std::map<std::string, RowFactory> factories_;
    ItemRendererDataProviderFactory providers_;
    Style<ListArrangement> arrangement_;
    Style<bool> isSelectable_{true};
    Style<bool> isMultiple_{false};
    std::vector<int> selected_; // in their order

    std::map<int, Row> rows_; // those that can be seen
    std::vector<Row> spare_;
    std::vector<double> lengths_; // of the items' rows; NaN where not yet seen
    std::vector<double> starts_;  // of the lines, as far as they were needed
    double typicalLength_ = NAN;
    double thickness_ = 0;
    double laidOutAt_ = 0; // the scroll position
    bool isLayingOut_ = false;
    bool isStale_ = false; // its rows have changed while it lays out
};

} // namespace poker
