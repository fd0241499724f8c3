#pragma once

#include "connection/messaging/RequestCommand.h"
#include "player/gifts/GiftItemModel.h"

namespace poker::player {
class UserApplicationModel;
class UserBaseModel;
} // namespace poker::player

namespace poker::player {

// Buys a gift for a player. Asked once: it must not be paid twice.
class SendGiftCommand final : public connection::RequestCommand<GiftSendContract> {
public:
    static constexpr unsigned MAX_CHARS_MESSAGE = 100;

    void executeInternal() override;

private:
    void onResult(const GiftSendContract* answer) override;
    void showOutcome(bool isSent);

    Inject<UserBaseModel> target;
    Inject<UserGiftItemModel> gift;
    Inject<UserApplicationModel> sender;
    Inject<Injector> injector;
};

// The gift has left the list already, whatever the server says.
class DeleteUserGiftCommand final : public connection::RequestCommand<> {
public:
    void executeInternal() override;

private:
    void onResult(const Json*) override;

    Inject<UserGiftItemModel> gift;
    Inject<Injector> injector;
};

} // namespace poker::player
