#pragma once

#include "controls/View.h"
#include "popup/PopupMediator.h"
#include "popup/Windows.h"
#include "popup/frame/BasePopupView.h"
#include "profile/PopUpMenu.h"

namespace poker::assets {
class ResourceService;
}
namespace poker::controls {
class RemoteImage;
}
namespace poker::player {
class UserApplicationModel;
class UserService;
} // namespace poker::player

namespace poker::profile {

// A gift that somebody has: when he got it, from whom, and what was said with it.
class PopupReceivedGiftView final : public popup::BasePopupView {
public:
    static constexpr EventName<ControlEvent, PopUpMenuItem> GIFT_BUTTON_TRIGGERED{"gift_button_triggered"};

    PopupReceivedGiftView();
    popup::ReceivedGiftOpening data;

    void setDates(Words text) { dates_->setText(std::move(text)); }
    void setMessageText(const Text& text);
    // Without it the picture has its room.
    void setMessageVisible(bool isVisible);
    void setVIP(bool isVIP) { vip_->setVisible(isVIP); }
    void setPicture(const std::string& url);
    // Round the picture.
    void giftPopUpMenu(const std::vector<PopUpMenuItem>& items);
    void onStop() override;

private:
    Ref<Label> dates_;
    Ref<controls::RemoteImage> picture_;
    Ref<Label> message_;
    Ref<Image> vip_;
    Ref<PopUpMenu> menu_ = make<PopUpMenu>();
};

class PopupReceivedGiftViewMediator final : public popup::PopupMediator<PopupReceivedGiftView> {
public:
    void initialize() override;

private:
    void showSender(bool isOwn);
    void onMenu(const PopUpMenuItem& item);

    Inject<player::UserService> users;
    Inject<player::UserApplicationModel> me;
    Inject<assets::ResourceService> resources;
    Ref<player::UserGiftItemModel> gift_;
};

} // namespace poker::profile
