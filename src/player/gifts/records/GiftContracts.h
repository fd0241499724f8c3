#pragma once

#include "foundation/text/OneLine.h"
#include "kernel/Number.h"

namespace poker::player {

// A gift of the catalogue.
struct GiftItemContract {
    int presentId = 0;
    int category = 0;
    Text caption; // the phrase "common.gifts." + caption
    Text iconUrl;
    int displayDurationH = 0;
    int purchaseCurrency = 0;
    double purchaseCost = NaN;
    bool visible = false;
    bool vip = false;
    RECORD_FIELDS(GiftItemContract, presentId, category, caption, iconUrl, displayDurationH, purchaseCurrency,
                  purchaseCost, visible, vip)
};
// The answer of "getPresentsConfig".
struct GiftsConfigVectorContract {
    List<GiftItemContract> presentsList;
    RECORD_FIELDS(GiftsConfigVectorContract, presentsList)
};

// A gift that a player has received.
struct UserGiftItemContract {
    int id = 0;
    int presentId = 0; // in the catalogue
    int visibility = 0;
    Text senderId;
    Text nickname;
    Text message;
    Text creationDate; // ISO 8601
    Text displayTill;
    RECORD_FIELDS(UserGiftItemContract, id, presentId, visibility, senderId,
                  foundation::personName("nickname", nickname), foundation::message("message", message),
                  creationDate, displayTill)
};
// The answer of "getUserPresents".
struct UserGiftsContract {
    List<UserGiftItemContract> presents;
    RECORD_FIELDS(UserGiftsContract, presents)
};

// The answer of "sendPresent".
struct GiftSendContract {
    std::uint32_t reputationGain = 0;
    int id = 0;
    Text creationDate;
    Text displayTill;
    RECORD_FIELDS(GiftSendContract, reputationGain, id, creationDate, displayTill)
};
// The answer of "sendSeveralPresent".
struct GiftsSendPlayersAtTableContract {
    Text error; // "nomoney"
    RECORD_FIELDS(GiftsSendPlayersAtTableContract, error)
};

} // namespace poker::player
