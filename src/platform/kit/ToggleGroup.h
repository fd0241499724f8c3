#pragma once

#include "kit/ToggleButton.h"

namespace poker {

// Of its buttons one is selected. Raises "change".
class ToggleGroup : public EventDispatcher {
public:
    void addItem(const Ref<ToggleButton>& item);
    void removeItem(ToggleButton& item);
    void removeAllItems();

    std::size_t numItems() const noexcept { return items_.size(); }
    ToggleButton* itemAt(std::size_t index) const { return items_.at(index).get(); }
    int indexOf(const ToggleButton& item) const;

    int selectedIndex() const noexcept { return selected_; }
    void setSelectedIndex(int index);
    ToggleButton* selectedItem() const {
        return selected_ < 0 ? nullptr : items_[static_cast<std::size_t>(selected_)].get();
    }
    // Off: a tap on the selected button leaves none selected.
    void setSelectionRequired(bool isRequired) noexcept { isRequired_ = isRequired; }

protected:
    // One of the buttons was selected or deselected.
    virtual void onItemChange(ToggleButton& item);
    // Selects and deselects the buttons without hearing of it.
    void select(int index);

private:
    void onChange(ControlEvent& event);

    std::vector<Ref<ToggleButton>> items_;
    int selected_ = -1;
    bool isRequired_ = true;
    bool isChanging_ = false;
};

} // namespace poker
