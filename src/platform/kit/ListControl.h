#pragma once

#include <map>
#include <optional>
#include <set>
#include <unordered_map>

#include "kit/LayoutGroup.h"
#include "kit/ListCollection.h"
#include "kit/Scroller.h"
#include "kit/ToggleButton.h"

namespace poker {

class ListControl;

// A row of a list. As the list scrolls, one row shows item after item. Raises "change" when it is selected or
// deselected.
class ListItemRenderer : public Styled<ListItemRenderer, LayoutGroup> {
public:
    const Any& data() const noexcept { return data_; }
    int index() const noexcept { return index_; }
    ListControl* owner() const noexcept { return owner_; }
    bool isSelected() const noexcept { return isSelected_; }

protected:
    // Shows the item, which is never none.
    virtual void commitData() {}
    void draw() override;

private:
    friend class ListControl;
    void setSelected(bool isSelected);

    Any data_;
    int index_ = -1;
    ListControl* owner_ = nullptr;
    bool isSelected_ = false;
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

// Shows the items of a collection in rows, and makes only those that can be seen. Raises "change" when the
// selection changes.
class ListControl : public Styled<ListControl, Scroller> {
public:
    using RowFactory = std::function<Ref<ListItemRenderer>()>;

    const Ref<ListCollection>& dataProvider() const { return data_; }
    void setDataProvider(Ref<ListCollection> data);

    void setRowFactory(RowFactory factory);
    // For lists with rows of several kinds: which kind an item needs, and how each is made.
    void setRowKinds(std::function<std::string(const Any&)> kindOf,
                     std::map<std::string, RowFactory> factories);
    void setArrangement(const ListArrangement& arrangement) {
        setStyle(arrangement_, arrangement, LAYOUT | SIZE);
    }
    const ListArrangement& arrangement() const { return *arrangement_; }

    void setSelectable(bool isSelectable) { setStyle(isSelectable_, isSelectable); }
    int selectedIndex() const noexcept { return selected_; }
    void setSelectedIndex(int index);
    Any selectedItem() const {
        return selected_ < 0 ? Any() : data_->at(static_cast<std::size_t>(selected_));
    }

    // Several rows at once: a tap selects or deselects, and selectedIndex is the first of them.
    void setMultiple(bool isMultiple) { setStyle(isMultiple_, isMultiple); }
    std::vector<int> selectedIndices() const { return {marked_.begin(), marked_.end()}; }
    void setSelectedIndices(const std::vector<int>& indices);

    void scrollToIndex(int index, double seconds = 0);
    ListItemRenderer* rowAt(int index) const;

protected:
    Point layOutContent(double width, double height, Point position) override;

private:
    struct Place {
        double start; // along the list
        double length;
    };
    void onCollectionChange(CollectionEvent& event);
    void shiftSelection(int first, int by);
    void shiftLengths(int index, int by);
    void forgetLength(int index);
    void onRowTouch(TouchEvent& event);
    const std::string& kindOf(const Any& item);
    Ref<ListItemRenderer> takeRow(int index);
    void releaseRow(int index);
    double lengthOf(std::size_t line) const;

    Ref<ListCollection> data_;
    std::vector<Ref<Registration>> listeners_;
    std::function<std::string(const Any&)> kindOf_;
    std::map<std::string, RowFactory> factories_;
    Style<ListArrangement> arrangement_;
    Style<bool> isSelectable_{true};
    Style<bool> isMultiple_{false};
    int selected_ = -1;
    std::set<int> marked_; // the selected rows of a list with several

    std::map<int, std::pair<std::string, Ref<ListItemRenderer>>> rows_; // those that can be seen
    std::multimap<std::string, Ref<ListItemRenderer>> spare_;
    std::vector<double> lengths_; // measured lines; NaN where not yet seen
    double typicalLength_ = NAN;
    double thickness_ = 0;
};

} // namespace poker
