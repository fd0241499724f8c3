#pragma once

#include "player/gifts/GiftItemModel.h"
#include "player/user/UserPart.h"

namespace poker::player {

class GiftsService;

// The gifts that one player has, newest first.
class UserGiftsModel final : public UserPart {
public:
    using UserPart::UserPart;

    const UserGifts& gifts() const noexcept { return gifts_; }
    // None when the player has no such gift.
    Ref<UserGiftItemModel> getGiftById(int id) const;
    Promise<UserGifts> getGifts(bool fromCache = true);

    // Buys it for this player. Once the server has taken it, it is in his list.
    void sendGift(const Ref<UserGiftItemModel>& gift);
    // Throws an Error when a gift with its id is there.
    void addGift(const Ref<UserGiftItemModel>& gift);
    // Also on the server. Throws an Error when the player has none with its id.
    void deleteGift(const Ref<UserGiftItemModel>& gift);

    Signal<const Ref<UserGiftItemModel>&> giftAddedSignal;
    Signal<const Ref<UserGiftItemModel>&> giftDeletedSignal;
    Signal<const UserGifts&> updateAllGifts;

private:
    Inject<GiftsService, LATE> catalogue;
    Load<UserGifts> load_{foundation::Rejected::FORGOTTEN};
    UserGifts gifts_;
};

} // namespace poker::player
