#include "game/popups/BuyInPopup.h"

#include "game/popups/PopupBuyInView.h"
#include "popup/PopupManager.h"

namespace poker::game {

void BuyInPopup::open(const BuyInOpening& opening, const Callback<>& onClosed) {
    close(); // whoever has asked before hears of it
    popups->showPopup<PopupBuyInView>(opening);
    popups->listen(popup::PopupEvent::CLOSE, showing_.bind([this, onClosed](const popup::PopupEvent& event) {
        if (event.popupClass != typeid(PopupBuyInView)) return;
        showing_.renew();
        onClosed();
    }));
}

void BuyInPopup::close() {
    popups->closeByClass<PopupBuyInView>();
}

} // namespace poker::game
