#pragma once

#include "controls/View.h"
#include "kernel/Subject.h"
#include "kit/PickerList.h"
#include "kit/TextInput.h"
#include "kit/ToggleGroup.h"
#include "popup/PopupMediator.h"
#include "popup/Windows.h"
#include "popup/frame/BasePopupView.h"

namespace poker {
class DirectCommandMap;
}
namespace poker::assets {
class ResourceService;
}
namespace poker::controls {
class RemoteImage;
}
namespace poker::game {
class PokerGameModel;
} // namespace poker::game
namespace poker::player {
class Currency;
class CurrencyService;
struct GiftItemModel;
class GiftsService;
class UserApplicationModel;
} // namespace poker::player

namespace poker::profile {

class CurrencyContainer;

struct SendGiftOpening {
    Ref<player::GiftItemModel> gift;
    Ref<player::UserBaseModel> user; // none: everybody else at the table
};

// A gift before it is sent: who may know from whom it is, and what to say with it.
class PopupSendGiftView : public popup::BasePopupView {
public:
    static constexpr EventName<ControlEvent> ON_BUTTON_SEND_TRIGGERED{"on_button_send_triggered"};

    PopupSendGiftView() : PopupSendGiftView(make<TextInput>()) {}
    SendGiftOpening data;

    void setPrice(const player::Currency& price);
    void setPicture(const std::string& url);
    void setVIP(bool isVIP) { vip_->setVisible(isVIP); }
    void setDisplayDuration(Words text) { duration_->setText(std::move(text)); }
    // The same button sends the gift, or leads to what is missing for it.
    void showSendButton(bool isEnabled);
    void showBuyButton(Words label, bool isEnabled);

    int getSelectedVisibility() const { return visibility_->selectedIndex() + 1; }
    // None where there is nothing to write in.
    virtual Text getMessage() const;
    // With some gifts there goes no message.
    virtual void onInputMessage() { clearInput(true); }
    virtual void offInputMessage() { clearInput(false); }
    void onStop() override;

protected:
    explicit PopupSendGiftView(const Ref<Control>& messageComponent);

private:
    void addVisibility(LayoutGroup& to, const char* label, const char* toolTip);
    void explainVisibility(Button& asked);
    void clearInput(bool isEnabled);

    Ref<TextInput> input_; // none where messages are chosen
    Ref<controls::RemoteImage> picture_;
    Ref<CurrencyContainer> price_;
    Ref<Label> duration_;
    Ref<Image> vip_;
    Ref<ToggleGroup> visibility_ = make<ToggleGroup>();
    Ref<Button> button_;
};

// To everybody at the table there are only ready-made messages.
class PopupSendGiftsView final : public PopupSendGiftView {
public:
    PopupSendGiftsView() : PopupSendGiftsView(make<PickerList>()) {}

    void setMessageListCollection();
    Text getMessage() const override { return messages_->selectedItem().text(); }
    void onInputMessage() override {}
    void offInputMessage() override {}

private:
    explicit PopupSendGiftsView(const Ref<PickerList>& messages)
        : PopupSendGiftView(messages), messages_(messages) {}
    Ref<PickerList> messages_;
};

class PopupSendGiftViewMediator final : public popup::PopupMediator<PopupSendGiftView> {
public:
    void initialize() override;

private:
    void showGift();
    void followTable(const Ref<game::PokerGameModel>& table);
    void showButton();
    void onButton();
    void send();

    // What the player lacks for the gift.
    struct Purchase {
        const char* label = nullptr;
        const char* page = nullptr; // of the market
    };
    int receivers() const;
    bool canSend() const;
    Purchase missing() const;

    Inject<player::GiftsService> catalogue;
    Inject<player::CurrencyService> currencies;
    Inject<player::UserApplicationModel> me;
    Inject<assets::ResourceService> resources;
    Inject<DirectCommandMap> commands;
    Inject<popup::Window<popup::MarketOpening>> market;
    Ref<player::GiftItemModel> gift_;
    Ref<game::PokerGameModel> table_; // whose players get it
    Subject tableEvents_{this};
};

} // namespace poker::profile
