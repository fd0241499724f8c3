#include "kit/ToggleGroup.h"

namespace poker {

void ToggleGroup::addItem(const Ref<ToggleButton>& item) {
    if (indexOf(*item) >= 0) throw ArgumentError("The button is in the group already");
    items_.push_back(item);
    item->listen(ControlEvent::CHANGE, this, &ToggleGroup::onChange);
    if (item->isSelected() || (selected_ < 0 && isRequired_)) select(static_cast<int>(items_.size()) - 1);
}

int ToggleGroup::indexOf(const ToggleButton& item) const {
    for (std::size_t i = 0; i < items_.size(); ++i) {
        if (items_[i].get() == &item) return static_cast<int>(i);
    }
    return -1;
}

void ToggleGroup::removeItem(ToggleButton& item) {
    const int index = indexOf(item);
    if (index < 0) return;
    item.unlisten(ControlEvent::CHANGE, this, &ToggleGroup::onChange);
    items_.erase(items_.begin() + index);
    if (selected_ == index) {
        selected_ = -1;
        if (isRequired_ && !items_.empty()) setSelectedIndex(0);
    } else if (selected_ > index) {
        --selected_;
    }
}

void ToggleGroup::removeAllItems() {
    for (const Ref<ToggleButton>& item : std::exchange(items_, {}))
        item->unlisten(ControlEvent::CHANGE, this, &ToggleGroup::onChange);
    selected_ = -1;
}

void ToggleGroup::select(int index) {
    isChanging_ = true;
    selected_ = index;
    for (std::size_t i = 0; i < items_.size(); ++i)
        items_[i]->setSelected(static_cast<int>(i) == index);
    isChanging_ = false;
}

void ToggleGroup::setSelectedIndex(int index) {
    if (selected_ == index) return;
    select(index);
    raise(ControlEvent::CHANGE);
}

void ToggleGroup::onChange(ControlEvent& event) {
    auto* item = dynamic_cast<ToggleButton*>(event.target());
    if (item && !isChanging_) onItemChange(*item);
}

void ToggleGroup::onItemChange(ToggleButton& item) {
    const int index = indexOf(item);
    if (item.isSelected()) {
        setSelectedIndex(index);
    } else if (index == selected_) {
        isRequired_ ? select(index) : setSelectedIndex(-1);
    }
}

} // namespace poker
