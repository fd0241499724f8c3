#pragma once

#include "popup/PopupMediator.h"
#include "popup/frame/PopupMultiView.h"

namespace poker::popup {

// The logic of a window with pages: a tab that is chosen shows its page. Which one shows first, its subclass
// says.
template <class View>
class MultiViewMediator : public PopupMediator<View> {
protected:
    MultiViewMediator() {
        this->view->listen(PopupTabPanel::TAB_CHANGE, this, [this](TabEvent& event) {
            this->view->showViewByType(event.tab.type, pageData());
        });
    }

    // What a page is given when its tab is chosen.
    virtual typename View::PageData pageData() { return {}; }
};

} // namespace poker::popup
