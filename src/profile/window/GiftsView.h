#pragma once

#include "controls/RemoteImage.h"
#include "mvc/Mediator.h"
#include "player/gifts/GiftItemModel.h"
#include "profile/window/ProfilePage.h"

namespace poker::assets {
class ResourceService;
}

namespace poker::profile {

struct ReceivedGift {
    Ref<player::UserGiftItemModel> gift;
    std::string pictureUrl;
};

class GiftReceivedViewListItemRenderer final : public RowOf<GiftReceivedViewListItemRenderer, ReceivedGift,
                                                            controls::ExtendedLayoutGroupListItemRenderer> {
    void initialize() override;
    void commitData() override { picture_->setUrl(item().pictureUrl); }
    Ref<controls::RemoteImage> picture_ = make<controls::RemoteImage>();
};

// The gifts that a player has received, the newest first.
class GiftsView final : public ListPage {
public:
    static constexpr int COLUMNS_COUNT = 4;

    GiftsView();
    void setGifts(const std::vector<ReceivedGift>& gifts);
    void addNewGift(const ReceivedGift& gift);
    void removeGift(const Ref<player::UserGiftItemModel>& gift);

private:
    void checkEmpty() { checkEmptyContent(gifts_.get(), phrase("popups.userProfilePopup.gifts.empty")); }
    Ref<Items<ReceivedGift>> gifts_ = make<Items<ReceivedGift>>();
};

class GiftsViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    void onLoaded();
    ReceivedGift withPicture(const Ref<player::UserGiftItemModel>& gift) const;

    Inject<GiftsView> view;
    Inject<assets::ResourceService> resources;
    Inject<popup::Window<popup::ReceivedGiftOpening>> receivedGift;
};

} // namespace poker::profile
