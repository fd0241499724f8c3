#include "popup/frame/PopupMultiView.h"

#include "controls/View.h"

namespace poker::popup {

const TabItem& AbstractMultiView::tabOf(const std::string& type) const {
    if (const TabItem* tab = tabPanel().getItemByType(type)) return *tab;
    throw ArgumentError("Type not found: " + type);
}
const TabItem& AbstractMultiView::tabAt(int index) const {
    if (const TabItem* tab = tabPanel().getItemByIndex(index)) return *tab;
    throw ArgumentError("Index view not found");
}

Ref<BaseView> AbstractMultiView::pageOf(const TabItem& tab) {
    if (const auto built = pages_.find(tab.type); built != pages_.end()) return built->second;
    if (!tab.clazz) throw Error("The tab " + tab.type + " has no page");
    validate(); // the window's measures, which the page may ask for
    const Ref<BaseView> page = tab.clazz();
    page->setBasePopupView(*this);
    return pages_[tab.type] = page;
}

void AbstractMultiView::show(const TabItem& shown, const Give& give) {
    const TabItem tab = shown; // the page may change the tabs
    const Ref<BaseView> page = pageOf(tab);
    give(*page);
    if (page == current_) return page->raise(BaseView::SHOWN_ANEW);
    if (current_) {
        current_->onStop();
        current_->removeFromParent();
    }
    hideEmptyContent();
    current_ = page;
    page->setSize(mainPanelWidth(), mainPanelHeight());
    page->onStart();
    add(page);
    tabPanel().setTabSelectedIndexByType(tab.type);
    if (!tab.title.empty()) {
        setTitle(tab.title);
    } else if (!tab.titleLocaleTag.empty()) {
        setTitle(controls::phrase(tab.titleLocaleTag));
    }
}

void AbstractMultiView::draw() {
    BasePopupView::draw();
    if (current_) current_->setSize(mainPanelWidth(), mainPanelHeight());
}

void AbstractMultiView::onStop() {
    BasePopupView::onStop();
    if (!current_) return;
    current_->BaseView::onStop(); // or the next page would show under this one's caption
    current_->removeFromParent();
    current_ = nullptr;
}

void AbstractMultiView::clear() {
    current_ = nullptr;
    for (const auto& [type, page] : std::exchange(pages_, {}))
        page->dispose();
}

void AbstractMultiView::dispose() {
    BasePopupView::dispose();
    clear();
}

} // namespace poker::popup
