#pragma once

#include "popup/PopupManager.h"

namespace poker::game {

// The window from which the player came to the table: it opens again, as it was, when he leaves.
//
//     EntryGamePointData::of<PopupUserProfile>(ProfileData{.openPage = "friends.caption"})
class EntryGamePointData final : public Object {
public:
    template <class Popup>
    static Ref<EntryGamePointData> of(Any payload) {
        return make<EntryGamePointData>(
            [](popup::PopupManager& popups, const Any& data) { popups.showPopup<Popup>(data); },
            std::move(payload));
    }

    using Opening = void (*)(popup::PopupManager& popups, const Any& payload);
    EntryGamePointData(Opening opening, Any payload) : opening_(opening), payload_(std::move(payload)) {}
    void reopen(popup::PopupManager& popups) const { opening_(popups, payload_); }

private:
    Opening opening_;
    Any payload_;
};

} // namespace poker::game
