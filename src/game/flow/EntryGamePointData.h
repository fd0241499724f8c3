#pragma once

#include "popup/PopupManager.h"

namespace poker::game {

// The window from which the player came to the table: it opens again, as it was, when he leaves.
//
//     EntryGamePointData::of<PopupUserProfile>(popups, {.openPage = "friends.caption"})
class EntryGamePointData final : public Object {
public:
    template <class Popup>
    static Ref<EntryGamePointData> of(const Ref<popup::PopupManager>& popups,
                                      const popup::PopupData<Popup>& data = {}) {
        return make<EntryGamePointData>(unowned([popups, data] { popups->showPopup<Popup>(data); }));
    }
    explicit EntryGamePointData(Callback<> open) : open_(std::move(open)) {}
    void reopen() const { open_(); }

private:
    Callback<> open_;
};

} // namespace poker::game
