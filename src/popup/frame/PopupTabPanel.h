#pragma once

#include "kit/ButtonBar.h"
#include "popup/frame/TabItem.h"

namespace poker::popup {

// The player has chosen a tab, or another one has taken the place of the chosen one.
class TabEvent final : public DisplayEvent {
public:
    TabEvent(EventType type, const TabItem& tab) : DisplayEvent(type), tab(tab) {}
    const TabItem tab;
};

// The column of tabs at the side of a window. Bubbles an event of the tab's own type, then "tab_change".
class PopupTabPanel final : public Styled<PopupTabPanel, Control> {
public:
    static constexpr EventName<TabEvent> TAB_CHANGE{"tab_change"};

    PopupTabPanel();

    void setDataProvider(const std::vector<TabItem>& tabs);
    // Without an event.
    void setSelectedIndex(int index) { bar_->setSelectedIndex(index); }
    int selectedIndex() const { return bar_->selectedIndex(); }
    // Null where there is none. Valid until the tabs change.
    const TabItem* selectedItem() const { return getItemByIndex(selectedIndex()); }
    const TabItem* getItemByType(const std::string& type) const { return getItemByIndex(indexOf(type)); }
    const TabItem* getItemByIndex(int index) const;
    void setTabSelectedIndexByType(const std::string& type) { setSelectedIndex(placeOf(type)); }

    // Nothing when there is one of the type.
    void addTab(const TabItem& tab) { addTabAt(tab, tabs_->length()); }
    void addTabAt(const TabItem& tab, std::size_t index);
    void removeTabByType(const std::string& type);
    // A badge over the tab.
    void addIcon(const std::string& type, const Ref<DisplayObject>& icon);
    void removeIcon(const std::string& type) { addIcon(type, nullptr); }

    // At the top, in the middle, or over the whole height.
    void setVerticalAlign(VerticalAlign align);
    VerticalAlign verticalAlign() const noexcept { return align_; }
    void setEnabled(bool isEnabled) override;

protected:
    void draw() override;

private:
    void onChange();
    int indexOf(const std::string& type) const;
    // Throws an Error when there is none of the type.
    int placeOf(const std::string& type) const;

    Ref<ListCollection> tabs_ = make<ListCollection>();
    Ref<TabBar> bar_ = make<TabBar>();
    VerticalAlign align_ = VerticalAlign::TOP;
};

} // namespace poker::popup
