#pragma once

#include <typeinfo>
#include <vector>

#include "kernel/Object.h"

namespace poker::popup {
class AbstractPopup;
}

namespace poker::popup {

// Closed popups that can be shown again. The popup manager keeps to the limit.
class PopupPool {
public:
    explicit PopupPool(std::size_t limit = 5) : limit_(limit) {}

    // Takes out the oldest popup of exactly that class, typeid(BuyInPopup); none when there is none.
    Ref<popup::AbstractPopup> get(const std::type_info& popupClass);
    void set(Ref<popup::AbstractPopup> popup) { stored_.push_back(std::move(popup)); }
    // Takes out the oldest popup; none when there is none.
    Ref<popup::AbstractPopup> shift();

    std::size_t limit() const { return limit_; }
    std::size_t length() const { return stored_.size(); }

private:
    Ref<popup::AbstractPopup> takeAt(std::size_t index);

    std::size_t limit_;
    std::vector<Ref<popup::AbstractPopup>> stored_;
};

} // namespace poker::popup
