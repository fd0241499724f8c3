#include "kit/ButtonBar.h"

#include "kit/ToolTips.h"

namespace poker {

void ButtonBar::setDataProvider(Ref<ListCollection> data) {
    if (data_ == data) return;
    items_.renew();
    data_ = std::move(data);
    if (data_) {
        for (const auto& name :
             {CollectionEvent::CHANGE, CollectionEvent::UPDATE_ITEM, CollectionEvent::UPDATE_ALL})
            items_.listen(*data_, name, &ButtonBar::onCollection);
        items_.listen(*data_, CollectionEvent::ADD_ITEM,
                      [this](CollectionEvent& event) { onItemAdded(event.index); });
        items_.listen(*data_, CollectionEvent::REMOVE_ITEM,
                      [this](CollectionEvent& event) { onItemRemoved(event.index); });
    }
    invalidate(DATA);
}

void ButtonBar::onCollection(CollectionEvent& event) {
    const auto index = static_cast<std::size_t>(event.index);
    if (event.type() == CollectionEvent::UPDATE_ITEM.name && index < buttons_.size()) {
        initializeButton(*buttons_[index], index);
        invalidate(LAYOUT);
    } else if (event.type() == CollectionEvent::UPDATE_ALL.name && buttons_.size() == data_->length()) {
        for (std::size_t i = 0; i < buttons_.size(); ++i)
            initializeButton(*buttons_[i], i);
        invalidate(LAYOUT);
    } else {
        invalidate(DATA);
    }
}

Ref<Button> ButtonBar::makeButton() {
    return make<Button>();
}

void ButtonBar::setEnabled(bool isEnabled) {
    LayoutGroup::setEnabled(isEnabled);
    for (std::size_t i = 0; i < buttons_.size() && i < data_->length(); ++i)
        enableButton(*buttons_[i], i);
}

void ButtonBar::enableButton(Button& button, std::size_t index) {
    const auto* record = data_->at(index).find<ButtonItem>();
    button.setEnabled(isEnabled() && (!record || record->isEnabled));
}

void ButtonBar::initializeButton(Button& button, std::size_t index) {
    const Any& item = data_->at(index);
    enableButton(button, index);
    if (*initializer_) {
        (*initializer_)(button, item);
        return;
    }
    const auto* record = item.find<ButtonItem>();
    if (!record) {
        button.setLabel(item.text());
        return;
    }
    button.setLabel(record->label);
    button.setVisible(record->isVisible);
    button.setInLayout(record->isVisible);
    if (button.toolTip() != record->toolTip) {
        button.setToolTip(record->toolTip);
        button.raiseBubbling(ToolTips::REFRESH);
    }
    button.setName(record->name);
    if (record->icon) button.setIcon(record->icon);
    if (!record->styleName.empty()) button.setStyleName(record->styleName);
}

void ButtonBar::makeButtons() {
    for (const Ref<Button>& button : std::exchange(buttons_, {}))
        button->dispose();
    const std::size_t count = data_ ? data_->length() : 0;
    for (std::size_t i = 0; i < count; ++i) {
        const Factory& own = i == 0 && *firstFactory_          ? *firstFactory_
                             : i + 1 == count && *lastFactory_ ? *lastFactory_
                                                               : *factory_;
        const auto* record = data_->at(i).find<ButtonItem>();
        Ref<Button> button = own                          ? own()
                             : record && record->isToggle ? Ref<Button>(make<ToggleButton>())
                                                          : makeButton();
        if (!buttonStyleName_->empty()) button->addStyleName(*buttonStyleName_);
        initializeButton(*button, i);
        button->listen(ControlEvent::TRIGGERED, this, [this, i](ControlEvent& event) {
            event.stopPropagation(); // the group tells it with the item
            const Any item = data_ && i < data_->length() ? data_->at(i) : Any();
            if (const auto* record = item.find<ButtonItem>()) record->triggered();
            raiseBubbling(TRIGGERED, item);
        });
        buttons_.push_back(button);
        addChild(button);
    }
    onButtonsMade();
}

void ButtonBar::draw() {
    if (isInvalid(STYLES) && !*isArranged_) {
        setLayout(nullptr);
    } else if (isInvalid(STYLES)) {
        auto layout = this->layout().as<LinearLayout>();
        if (!layout || layout->isHorizontal() == *isVertical_)
            layout = *isVertical_ ? Ref<LinearLayout>(make<VerticalLayout>()) : make<HorizontalLayout>();
        layout->setGap(*gap_);
        layout->setDistributed(*isDistributed_);
        layout->setHorizontalAlign(*isVertical_ ? HorizontalAlign::JUSTIFY : HorizontalAlign::LEFT);
        layout->setVerticalAlign(*isVertical_ ? VerticalAlign::TOP : VerticalAlign::JUSTIFY);
        setLayout(layout);
    }
    if (isInvalid(DATA)) makeButtons();
    LayoutGroup::draw();
}

TabBar::TabBar() {
    group_->listen(ControlEvent::CHANGE, this, [this] {
        if (group_->selectedIndex() == selected_) return; // it follows the tab bar
        selected_ = group_->selectedIndex();
        raise(ControlEvent::CHANGE);
    });
}

Ref<Button> TabBar::makeButton() {
    return make<ToggleButton>();
}

void TabBar::onButtonsMade() {
    group_->removeAllItems();
    for (const Ref<Button>& button : buttons()) {
        const auto toggle = button.as<ToggleButton>();
        if (!toggle) continue;
        // The tab bar speaks for its buttons.
        toggle->listen(ControlEvent::CHANGE, this, [](ControlEvent& event) { event.stopPropagation(); });
        group_->addItem(toggle);
    }
    setSelectedIndex(selected_);
}

void TabBar::setSelectedIndex(int index) {
    selected_ = index;
    if (index < static_cast<int>(group_->numItems())) group_->setSelectedIndex(index);
}

int TabBar::selectedIndex() const {
    return dataProvider() && selected_ < static_cast<int>(dataProvider()->length()) ? selected_ : -1;
}

void TabBar::onItemAdded(int index) {
    if (index > selected_ || dataProvider()->length() == 1) return;
    ++selected_;
    raise(ControlEvent::CHANGE);
}

void TabBar::onItemRemoved(int index) {
    if (index > selected_) return;
    const bool isLast = selected_ == static_cast<int>(dataProvider()->length());
    if (index < selected_ || isLast) selected_ = std::max(0, selected_ - 1);
    raise(ControlEvent::CHANGE);
}

} // namespace poker
