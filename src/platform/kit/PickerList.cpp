#include "kit/PickerList.h"

#include "kit/PopUpLayer.h"
#include "runtime/InputEvents.h"

namespace poker {

void LabelRow::initialize() {
    setLayout(make<VerticalLayout>());
    for (const std::string& name : styleNames())
        button_->addStyleName(name);
    button_->setToggle(false);
    button_->setTouchable(false); // the list follows the touches of its rows
    addChild(button_);
}

void LabelRow::draw() {
    button_->setWidth(explicitWidth());
    button_->setSelected(isSelected());
    ListItemRenderer::draw();
}

void PickerList::setDataProvider(Ref<ListCollection> data) {
    if (dataListener_) dataListener_->remove();
    data_ = std::move(data);
    dataListener_ =
        data_ ? data_->listen(CollectionEvent::CHANGE, this, &PickerList::onCollectionChange) : nullptr;
    setSelectedIndices(firstChoice());
    invalidate(DATA);
}

std::vector<int> PickerList::firstChoice() const {
    return data_ && data_->length() > 0 && prompt_.empty() ? std::vector{0} : std::vector<int>();
}

void PickerList::onCollectionChange(CollectionEvent& event) {
    const std::size_t count = indices_.size();
    indices_ = event.nowAt(indices_);
    invalidate(DATA);
    if (indices_.size() == count) return;
    if (indices_.empty()) indices_ = firstChoice();
    raiseBubbling(ControlEvent::CHANGE);
}

void PickerList::setSelectedIndices(std::vector<int> indices) {
    if (indices_ == indices) return;
    indices_ = std::move(indices);
    if (list_ && isMultiple_) list_->setSelectedIndices(indices_);
    invalidate(SELECTED);
    raiseBubbling(ControlEvent::CHANGE);
}

Any PickerList::selectedItem() const {
    const int index = selectedIndex();
    return index < 0 ? Any() : data_->at(static_cast<std::size_t>(index));
}

void PickerList::setPrompt(Words prompt) {
    setProperty(prompt_, std::move(prompt));
}

void PickerList::setLabelFunction(std::function<std::string(const Any&)> labelOf) {
    labelOf_ = std::move(labelOf);
    invalidate(DATA);
}

void PickerList::draw() {
    if (isInvalid(STYLES) || !button_) {
        if (button_) button_->dispose();
        button_ = *buttonFactory_ ? (*buttonFactory_)() : make<Button>();
        button_->addStyleName(BUTTON);
        if (auto toggle = button_.as<ToggleButton>()) toggle->setToggle(false);
        button_->setCountsOnce(); // or it would close what it has just opened
        button_->listen(ControlEvent::TRIGGERED, this, [this](ControlEvent& event) {
            event.stopPropagation();
            isOpen() ? closeList() : openList();
        });
        addChild(button_);
    }
    const Any item = selectedItem();
    button_->setLabel(item.isNone() ? prompt_.text() : labelOf_(item));
    if (initializeButton_ && !item.isNone()) initializeButton_(*button_, item);
    button_->setEnabled(isEnabled());
    button_->setWidth(explicitWidth());
    button_->setHeight(explicitHeight());
    button_->validate();
    saveMeasurements(button_->width(), button_->height());
}

void PickerList::openList() {
    if (isOpen() || !stage() || !data_) return;
    list_ = make<ListControl>();
    list_->addStyleName(LIST);
    list_->setRowFactory(rowFactory_ ? rowFactory_ : [labelOf = labelOf_, style = *rowStyleName_] {
        auto row = make<LabelRow>(labelOf);
        if (!style.empty()) row->addStyleName(style);
        return row;
    });
    list_->setDataProvider(data_);
    list_->setMultiple(isMultiple_);
    isMultiple_ ? list_->setSelectedIndices(indices_) : list_->setSelectedIndex(selectedIndex());
    list_->setWidth(width());
    PopUpLayer& layer = PopUpLayer::of(*stage());
    layer.add(list_);
    list_->validate();

    const Rectangle button = boundsIn(layer.root());
    const double above = button.y;
    const double below = stage()->stageHeight() - button.bottom();
    const bool isUpwards =
        *opensUpwards_ ? above >= list_->height() || above > below : below < list_->height() && above > below;
    list_->setMaxHeight(isUpwards ? above : below);
    list_->setHeight(std::min(list_->height(), isUpwards ? above : below));
    list_->validate();
    list_->moveTo(button.x, isUpwards ? button.y - list_->height() : button.bottom());
    if (isMultiple_) {
        list_->listen(ControlEvent::CHANGE, this, [this] { setSelectedIndices(list_->selectedIndices()); });
    } else {
        list_->listen(ControlEvent::TRIGGERED, this, [this] {
            const Ref<ListControl> chosen = list_;
            Loop::current().afterTurn(bind(this, [this, chosen] {
                setSelectedIndex(chosen->selectedIndex());
                closeList();
            }));
        });
    }
    opening_.listen(*stage(), TouchEvent::TOUCH, &PickerList::onStageTouch);
    opening_.listen(*stage(), PopUpLayer::COVER, &PickerList::closeList);
    constexpr int FIRST = 1000; // the back key closes the list, not the window that it is in
    if (stage()->native) opening_.listen(*stage()->native, KeyEvent::KEY_DOWN, &PickerList::onKey, FIRST);
    raise(ControlEvent::OPEN);
}

void PickerList::closeList() {
    if (!isOpen()) return;
    opening_.renew();
    const Ref<ListControl> list = std::exchange(list_, nullptr);
    list->dispose();
    raise(ControlEvent::CLOSE);
}

void PickerList::onKey(KeyEvent& event) {
    if (event.key != Key::BACK) return;
    event.preventDefault();
    closeList();
}

void PickerList::onStageTouch(TouchEvent& event) {
    const DisplayObject* target = event.target();
    if (event.phase == TouchPhase::BEGAN && target && !contains(*target) && !list_->contains(*target))
        closeList();
}

} // namespace poker
