#pragma once

#include "popup/PopupManager.h"

namespace poker::game {

// The window from which the player came to the table: it opens again, as it was, when he leaves.
//
//     EntryGamePointData::of<PopupUserProfile>(popups, ProfileData{.openPage = "friends.caption"})
class EntryGamePointData final : public Object {
public:
    template <class Popup>
    static Ref<EntryGamePointData> of(const Ref<popup::PopupManager>& popups, Any payload) {
        return make<EntryGamePointData>(
            unowned([popups, payload = std::move(payload)] { popups->showPopup<Popup>(payload); }));
    }
    explicit EntryGamePointData(Callback<> open) : open_(std::move(open)) {}
    void reopen() const { open_(); }

private:
    Callback<> open_;
};

} // namespace poker::game
