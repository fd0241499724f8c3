#pragma once

#include "foundation/models/Model.h"
#include "player/gifts/GiftItemModel.h"

namespace poker::player {
class UserApplicationModel;
}

namespace poker::player {

// Gifts that others send to the signed-in player.
class UserGiftsService final : public foundation::Model {
public:
    void subscribeOnAcceptGift();

private:
    void onGift(const UserGiftItemContract* record);
    // Tells of it once the sender's picture is known.
    void announce(const Ref<UserGiftItemModel>& gift);

    Inject<UserApplicationModel> user_;
};

} // namespace poker::player
