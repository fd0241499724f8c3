#pragma once

#include "connection/messaging/CheckedRequestCommand.h"
#include "player/gifts/GiftItemModel.h"

namespace poker::connection {
class PokerUserProvider;
}
namespace poker::game {
class PokerGameModel;
}
namespace poker::player {
class UserBaseModel;
}
namespace poker::popup {
class IPromptManager;
}

namespace poker::profile {

// Buys a gift for everybody else at the table. Sent once: it must not be paid twice.
class SendGiftsCommand final
    : public connection::CheckedRequestCommand<player::GiftsSendPlayersAtTableContract,
                                               player::UserGiftsContract> {
public:
    void executeInternal() override;

private:
    void onResult(const player::GiftsSendPlayersAtTableContract* answer) override;
    connection::RequestBuilder lookUp() override;
    bool onFound(const player::UserGiftsContract& found) override;

    Inject<game::PokerGameModel> table;
    Inject<player::GiftItemModel> offer;
    Inject<player::UserGiftItemModel> gift;
    Inject<connection::PokerUserProvider, LATE> provider;
    Inject<popup::IPromptManager, LATE> prompts;
    std::vector<Ref<player::UserBaseModel>> receivers_;
};

} // namespace poker::profile
