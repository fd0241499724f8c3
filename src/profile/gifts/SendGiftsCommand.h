#pragma once

#include "connection/messaging/RequestCommand.h"
#include "player/gifts/GiftItemModel.h"

namespace poker::connection {
class PokerUserProvider;
}
namespace poker::game {
class PokerGameModel;
}
namespace poker::popup {
class IPromptManager;
}

namespace poker::profile {

// Buys a gift for everybody else at the table. Asked once: it must not be paid twice.
class SendGiftsCommand final : public connection::RequestCommand<player::GiftsSendPlayersAtTableContract> {
public:
    void executeInternal() override;

private:
    void onResult(const player::GiftsSendPlayersAtTableContract* answer) override;

    Inject<game::PokerGameModel> table;
    Inject<player::GiftItemModel> offer;
    Inject<player::UserGiftItemModel> gift;
    Inject<connection::PokerUserProvider, LATE> provider;
    Inject<popup::IPromptManager, LATE> prompts;
};

} // namespace poker::profile
