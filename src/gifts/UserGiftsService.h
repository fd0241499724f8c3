#pragma once

#include "foundation/models/Model.h"
#include "gifts/GiftItemModel.h"

namespace poker::user {
class UserApplicationModel;
}

namespace poker::gifts {

// Gifts that others send to the signed-in player.
class UserGiftsService final : public foundation::Model {
public:
    void subscribeOnAcceptGift();

private:
    void onGift(const UserGiftItemContract* record);
    // Tells of it once the sender's picture is known.
    void announce(const Ref<UserGiftItemModel>& gift);

    Inject<user::UserApplicationModel> user_;
};

} // namespace poker::gifts
