#pragma once

#include "foundation/locale/ILocaleUtil.h"
#include "mvc/Mediator.h"
#include "popup/PopupManager.h"
#include "popup/frame/HeaderPanel.h"

namespace poker::popup {

// The logic of one framed popup. The exit button closes it.
template <class View>
class PopupMediator : public Mediator {
protected:
    PopupMediator() {
        view->listen(HeaderEvent::CLOSE, this, [this] { onClose(); });
    }

    virtual void onClose() { popups->closePopup(*view); }

    Inject<View> view;
    Inject<PopupManager> popups;
    Inject<foundation::ILocaleUtil> locale;
};

} // namespace poker::popup
