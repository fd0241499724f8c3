#pragma once

#include "foundation/models/Model.h"
#include "player/gifts/GiftItemModel.h"

namespace poker::notifications {
class NotificationService;
}

namespace poker::connection {
class PokerUserProvider;
}

namespace poker::player {

class UserApplicationModel;
class GiftsService;
class UserService;

// Gifts that others send to the signed-in player.
class UserGiftsService final : public foundation::Model {
public:
    void subscribeOnAcceptGift();

private:
    void onGift(const UserGiftItemContract* record);
    // Tells of it once the sender's picture is known.
    void announce(const Ref<UserGiftItemModel>& gift);

    Inject<UserApplicationModel> user_;
    Inject<connection::PokerUserProvider, LATE> provider;
    Inject<GiftsService, LATE> catalogue;
    Inject<UserService, LATE> users;
    Inject<notifications::NotificationService, LATE> notifications;
};

} // namespace poker::player
