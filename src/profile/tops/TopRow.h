#pragma once

#include "player/tops/UserTopModel.h"
#include "profile/window/PlayerActions.h"

namespace poker {
class Label;
}

namespace poker::profile {

class CurrencyContainer;
class ExtendedAvatar;

// A place in a ranking.
struct TopPlace {
    Ref<player::UserTopModel> userModel;
    int topType = 0; // what the ranking counts, by the number of that currency
};

// Who has it, what he has gained, and what can be done about him.
class TopViewListItemRenderer final : public RowOf<TopViewListItemRenderer, TopPlace> {
public:
    static constexpr EventName<ControlEvent> AVATAR_TRIGGERED{"avatar_triggered"};
    static constexpr EventName<ControlEvent> SEND_PRIVATE_MESSAGE{"send_private_message"};
    static constexpr EventName<ControlEvent> SEND_GIFT{"send_gift"};
    static constexpr EventName<ControlEvent> SEND_RESPECT{"send_respect"};

    void setButtonEnabled(const EventType& button, bool isEnabled) {
        buttons_->change(button, &ButtonItem::isEnabled, isEnabled);
    }
    void setTopModel(const TopPlace& place);
    void setAvatarModel(const Ref<player::UserBaseModel>& user);
    void clear();

private:
    void initialize() override;
    void commitData() override { setTopModel(item()); }

    Ref<Label> position_;
    Ref<ExtendedAvatar> avatar_;
    Ref<CurrencyContainer> gain_;
    Ref<PlayerButtons> buttons_;
};

// What a row does for the player whom it shows.
class TopViewListItemRendererDataProvider final
    : public BaseItemRendererDataProvider<TopViewListItemRenderer> {
    void initialize() override;
    bool isShown(const Item& other) const override { return other.userModel->userModel() == user(); }
    void show() override;
    void clear() override { row().clear(); }
    Ref<player::UserBaseModel> user() const { return item().userModel->userModel(); }

    Inject<PlayerActions> actions;
    Inject<popup::Window<popup::ProfileOpening>> profiles;
};

} // namespace poker::profile
