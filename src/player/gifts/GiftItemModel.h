#pragma once

#include "player/currencies/Currency.h"
#include "player/gifts/records/GiftContracts.h"

namespace poker::player {

// A gift that can be bought.
struct GiftItemModel : Object {
    int presentId = 0;
    int category = 0;
    Text caption; // the phrase "common.gifts." + caption
    Text iconUrl;
    int displayDurationHours = 0;
    Ref<Currency> currency; // its price
    bool vip = false;       // only VIP players send it
};

enum GiftVisibility { GIFT_PUBLIC = 0, GIFT_PRIVATE = 1, GIFT_ANONYMOUS = 2 };

// A gift that a player has, or is about to get. It has no price and no category.
struct UserGiftItemModel final : GiftItemModel {
    int id = 0; // 0 until the server has taken it; below 0 when it went to a whole table
    int visibility = GIFT_PUBLIC;
    Text senderId;
    Text nickName;
    Text message;
    Text creationDate; // ISO 8601
    Text displayTill;
};

} // namespace poker::player
