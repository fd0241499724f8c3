#pragma once

#include "connection/messaging/RequestCommand.h"
#include "player/gifts/GiftItemModel.h"

namespace poker::foundation {
class ILocaleUtil;
}

namespace poker::popup {
class IPromptManager;
}

namespace poker::connection {
class PokerUserProvider;
}

namespace poker::player {

class UserApplicationModel;
class UserBaseModel;

// Buys a gift for a player. Asked once: it must not be paid twice.
class SendGiftCommand final : public connection::RequestCommand<GiftSendContract> {
public:
    static constexpr unsigned MAX_CHARS_MESSAGE = 100;

    void executeInternal() override;

private:
    void onResult(const GiftSendContract* answer) override;
    void onError(const connection::OperationError& error) override;
    void onTimeOut() override;
    void showOutcome(bool isSent);

    Inject<UserBaseModel> target;
    Inject<UserGiftItemModel> gift;
    Inject<UserApplicationModel> sender;
    Inject<connection::PokerUserProvider, LATE> provider;
    Inject<popup::IPromptManager, LATE> prompts;
    Inject<foundation::ILocaleUtil, LATE> locale;
};

// The gift has left the list already, whatever the server says.
class DeleteUserGiftCommand final : public connection::RequestCommand<> {
public:
    void executeInternal() override;

private:
    void onResult(const Json*) override;

    Inject<UserGiftItemModel> gift;
    Inject<connection::PokerUserProvider, LATE> provider;
};

} // namespace poker::player
