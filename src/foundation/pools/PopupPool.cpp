#include "foundation/pools/PopupPool.h"

#include "popup/IPopup.h"

namespace poker::foundation {

using popup::IPopup;

Ref<IPopup> PopupPool::get(const std::type_info& popupClass) {
    for (std::size_t i = 0; i < stored_.size(); ++i) {
        const IPopup& popup = *stored_[i];
        if (typeid(popup) == popupClass) return takeAt(i);
    }
    return {};
}

Ref<IPopup> PopupPool::shift() {
    return stored_.empty() ? Ref<IPopup>() : takeAt(0);
}

Ref<IPopup> PopupPool::takeAt(std::size_t index) {
    const auto place = stored_.begin() + static_cast<std::ptrdiff_t>(index);
    Ref<IPopup> popup = std::move(*place);
    stored_.erase(place);
    return popup;
}

} // namespace poker::foundation
