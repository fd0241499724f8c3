#include "kit/ButtonBar.h"

namespace poker {

void ButtonBar::setDataProvider(Ref<ListCollection> data) {
    if (data_ == data) return;
    for (const Ref<Registration>& listener : std::exchange(listeners_, {}))
        listener->remove();
    data_ = std::move(data);
    if (data_) {
        listeners_ = {data_->listen(CollectionEvent::CHANGE, this, &ButtonBar::onCollection),
                      data_->listen(CollectionEvent::UPDATE_ITEM, this, &ButtonBar::onCollection)};
    }
    invalidate(DATA);
}

void ButtonBar::onCollection(CollectionEvent& event) {
    const auto index = static_cast<std::size_t>(event.index);
    if (event.type() == CollectionEvent::UPDATE_ITEM.name && index < buttons_.size()) {
        initializeButton(*buttons_[index], index);
    } else {
        invalidate(DATA);
    }
}

Ref<Button> ButtonBar::makeButton() {
    return make<Button>();
}

void ButtonBar::initializeButton(Button& button, std::size_t index) {
    const Any& item = data_->at(index);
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
    button.setEnabled(record->isEnabled);
    button.setToolTip(record->toolTip);
    button.setName(record->name);
    if (record->icon) button.setIcon(record->icon);
    if (!record->styleName.empty()) button.setStyleName(record->styleName);
    if (auto* toggle = dynamic_cast<ToggleButton*>(&button); toggle && record->isToggle) {
        toggle->setSelected(record->isSelected);
    }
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
            raiseBubbling(ControlEvent::TRIGGERED, item);
        });
        buttons_.push_back(button);
        addChild(button);
    }
    onButtonsMade();
}

void ButtonBar::draw() {
    if (isInvalid(STYLES)) {
        const Ref<LinearLayout> layout =
            *isVertical_ ? Ref<LinearLayout>(make<VerticalLayout>()) : make<HorizontalLayout>();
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
    group_->listen(ControlEvent::CHANGE, this, [this] { raise(ControlEvent::CHANGE); });
}

Ref<Button> TabBar::makeButton() {
    return make<ToggleButton>();
}

void TabBar::onButtonsMade() {
    const int selected = std::max({0, wanted_, group_->selectedIndex()});
    group_->removeAllItems();
    for (const Ref<Button>& button : buttons()) {
        if (const auto toggle = button.as<ToggleButton>()) group_->addItem(toggle);
    }
    if (selected < static_cast<int>(group_->numItems())) group_->setSelectedIndex(selected);
    wanted_ = -1;
}

void TabBar::setSelectedIndex(int index) {
    if (index < static_cast<int>(group_->numItems()) && !isInvalid(DATA) && numButtons() > 0) {
        group_->setSelectedIndex(index);
    } else {
        wanted_ = index;
    }
}

Any TabBar::selectedItem() const {
    const int index = group_->selectedIndex();
    return index < 0 || !dataProvider() ? Any() : dataProvider()->at(static_cast<std::size_t>(index));
}

} // namespace poker
