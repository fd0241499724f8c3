#include "popup/frame/PopupTabPanel.h"

namespace poker::popup {

PopupTabPanel::PopupTabPanel() {
    bar_->setStyleName("theme_style_name_popup_tab_bar");
    bar_->setDataProvider(tabs_);
    bar_->listen(ControlEvent::CHANGE, this, &PopupTabPanel::onChange);
    addChild(bar_);
}

void PopupTabPanel::setDataProvider(const std::vector<TabItem>& tabs) {
    tabs_->reset(std::vector<Any>(tabs.begin(), tabs.end()));
}

void PopupTabPanel::onChange() {
    const TabItem* selected = selectedItem();
    if (!selected) return;
    const TabItem tab = *selected; // whoever hears of it may change the tabs
    raiseBubbling(EventName<TabEvent>(std::string_view(tab.type)), tab);
    raiseBubbling(TAB_CHANGE, tab);
}

const TabItem* PopupTabPanel::getItemByIndex(int index) const {
    const auto place = static_cast<std::size_t>(index);
    return index >= 0 && place < tabs_->length() ? &tabs_->at(place).get<TabItem>() : nullptr;
}

int PopupTabPanel::indexOf(const std::string& type) const {
    return tabs_->indexOf([&](const Any& tab) { return tab.get<TabItem>().type == type; });
}

int PopupTabPanel::placeOf(const std::string& type) const {
    const int index = indexOf(type);
    if (index < 0) throw ArgumentError("Type not found: " + type);
    return index;
}

void PopupTabPanel::addTabAt(const TabItem& tab, std::size_t index) {
    if (indexOf(tab.type) < 0) tabs_->addAt(tab, index);
}

void PopupTabPanel::removeTabByType(const std::string& type) {
    if (const int index = indexOf(type); index >= 0) tabs_->removeAt(static_cast<std::size_t>(index));
}

void PopupTabPanel::addIcon(const std::string& type, const Ref<DisplayObject>& icon) {
    const auto index = static_cast<std::size_t>(placeOf(type));
    TabItem tab = tabs_->at(index).get<TabItem>();
    tab.tabIcon = icon;
    tabs_->update(index, tab);
}

void PopupTabPanel::setVerticalAlign(VerticalAlign align) {
    if (align == VerticalAlign::BOTTOM) throw ArgumentError("Unsupported align: bottom");
    setProperty(align_, align, LAYOUT);
}

void PopupTabPanel::setEnabled(bool isEnabled) {
    Control::setEnabled(isEnabled);
    bar_->setEnabled(isEnabled);
}

void PopupTabPanel::draw() {
    bar_->setWidth(explicitWidth());
    bar_->setHeight(align_ == VerticalAlign::JUSTIFY ? explicitHeight() : NAN);
    bar_->validate();
    saveMeasurements(bar_->width(), bar_->height());
    bar_->setY(align_ == VerticalAlign::MIDDLE ? (height() - bar_->height()) / 2 : 0);
}

} // namespace poker::popup
