#include "popup/PopupPool.h"

#include "popup/AbstractPopup.h"

namespace poker::popup {

Ref<AbstractPopup> PopupPool::get(const std::type_info& popupClass) {
    for (std::size_t i = 0; i < stored_.size(); ++i) {
        const AbstractPopup& popup = *stored_[i];
        if (typeid(popup) == popupClass) return takeAt(i);
    }
    return {};
}

Ref<AbstractPopup> PopupPool::shift() {
    return stored_.empty() ? Ref<AbstractPopup>() : takeAt(0);
}

Ref<AbstractPopup> PopupPool::takeAt(std::size_t index) {
    const auto place = stored_.begin() + static_cast<std::ptrdiff_t>(index);
    Ref<AbstractPopup> popup = std::move(*place);
    stored_.erase(place);
    return popup;
}

} // namespace poker::popup
