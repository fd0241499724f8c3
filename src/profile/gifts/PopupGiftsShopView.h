#pragma once

#include "controls/Lists.h"
#include "popup/PopupMediator.h"
#include "popup/Windows.h"
#include "popup/frame/BasePopupView.h"
#include "profile/GiftShopTile.h"

namespace poker::assets {
class ResourceService;
}
namespace poker::player {
class GiftsService;
}

namespace poker::profile {

// What there is to give, a tab for each category. For one player, or for everybody else at the table.
class PopupGiftsShopView final : public popup::BasePopupView {
public:
    static constexpr int COLUMNS_COUNT = 4; // that can be seen at once
    static constexpr int ROWS_COUNT = 3;
    // With the category.
    static constexpr EventName<ControlEvent, int> ON_CATEGORY_BUTTON_TRIGGERED{
        "on_category_button_triggered"};
    static constexpr EventName<ControlEvent, OfferedGift> ON_GIFT_TRIGGERED{"on_gift_triggered"};

    PopupGiftsShopView();
    popup::GiftShopOpening data;

    // The first one is selected.
    void setCategoryButtons(const std::vector<int>& categories);
    void setModel(const std::vector<OfferedGift>& gifts);
    void onStop() override;

private:
    Ref<controls::CustomList> list_;
    Ref<Items<OfferedGift>> gifts_ = make<Items<OfferedGift>>();
};

class PopupGiftsShopViewMediator final : public popup::PopupMediator<PopupGiftsShopView> {
public:
    void initialize() override;

private:
    void showCategory(int category);
    void choose(const Ref<player::GiftItemModel>& gift);

    Inject<player::GiftsService> catalogue;
    Inject<assets::ResourceService> resources;
};

} // namespace poker::profile
