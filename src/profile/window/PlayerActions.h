#pragma once

#include "controls/View.h"
#include "kernel/EventDispatcher.h"
#include "kit/ButtonBar.h"
#include "kit/Rows.h"
#include "popup/IPromptManager.h"
#include "popup/Windows.h"

namespace poker {
class DirectCommandMap;
}
namespace poker::game {
class CurrentGame;
}
namespace poker::player {
class UserApplicationModel;
class UserFriendModel;
} // namespace poker::player

namespace poker::profile {

struct PlayerButton {
    EventName<ControlEvent> tapped; // on the owner of the buttons
    const char* style;
    const char* toolTip;
};

// Round buttons for what the player can do about another one. Disabled ones answer taps too, for their owner
// to say why they are.
class PlayerButtons final : public Styled<PlayerButtons, ButtonGroup> {
public:
    PlayerButtons(Control& owner, const std::vector<PlayerButton>& buttons);

    // Throws an Error when there is none of that name.
    template <class Value>
    void change(const EventType& name, Value ButtonItem::* field, const std::type_identity_t<Value>& value) {
        buttons_->changeField(std::string(name.name), field, value);
    }
    void append(const PlayerButton& button);

private:
    Control& owner_; // holds this
    Ref<Items<ButtonItem>> buttons_ = make<Items<ButtonItem>>();
};

// What those buttons do, in a player's profile as in the lists of friends and of the best.
class PlayerActions final : public Object {
public:
    void write(const Ref<player::UserBaseModel>& user);
    void give(const Ref<player::UserBaseModel>& user);
    // Gives a respect; if the player has none left to give, the market opens.
    void respect(const Ref<player::UserBaseModel>& user);
    void endFriendship(const Ref<player::UserFriendModel>& person);
    // From the table the player comes back to the window as it is described.
    void goToTable(const Ref<player::UserFriendModel>& person, const popup::ProfileOpening& back);

private:
    Inject<EventDispatcher> bus;
    Inject<DirectCommandMap> commands;
    Inject<game::CurrentGame> current;
    Inject<player::UserApplicationModel> me;
    Inject<popup::IPromptManager> prompts;
    Inject<popup::PopupManager, LATE> popups;
    Inject<popup::Window<popup::GiftShopOpening>> gifts;
    Inject<popup::Window<popup::MarketOpening>> market;
};

// Where a player is: the colour tells it first.
struct StatusColor {
    static constexpr std::uint32_t ONLINE = 0x1EE39C;
    static constexpr std::uint32_t OFFLINE = 0xFF0000;
    static constexpr std::uint32_t OTHER = 0x9BFDFF;
};
// "Lisbon (50/100)"
std::string tableText(const Text& tableName, double minBlind);
// "Lisbon (500)"
std::string tourneyText(const Text& tableName, double minDeposit);

} // namespace poker::profile
