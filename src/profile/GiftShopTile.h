#pragma once

#include "controls/Lists.h"
#include "controls/RemoteImage.h"
#include "controls/View.h"
#include "kit/Rows.h"
#include "player/gifts/GiftItemModel.h"

namespace poker::profile {

class RayCurrencyContainer;

struct OfferedGift {
    Ref<player::GiftItemModel> gift;
    std::string pictureUrl;
};

// A gift in the shop, with its price. Some are for VIP players to send.
class GiftShopViewListItemRenderer final
    : public RowOf<GiftShopViewListItemRenderer, OfferedGift, controls::ExtendedLayoutGroupListItemRenderer> {
    void initialize() override;
    void commitData() override;
    Ref<controls::RemoteImage> picture_ = make<controls::RemoteImage>();
    Ref<RayCurrencyContainer> price_;
    Ref<Image> vip_;
};

} // namespace poker::profile
