#pragma once

#include "connection/messaging/RequestCommand.h"
#include "gifts/GiftItemModel.h"

namespace poker::user {
class UserApplicationModel;
class UserBaseModel;
} // namespace poker::user

namespace poker::gifts {

// Buys a gift for a player. Asked once: it must not be paid twice.
class SendGiftCommand final : public connection::RequestCommand<GiftSendContract> {
public:
    static constexpr unsigned MAX_CHARS_MESSAGE = 100;

    void executeInternal() override;

private:
    void onResult(const GiftSendContract* answer) override;
    void showOutcome(bool isSent);

    Inject<user::UserBaseModel> target;
    Inject<UserGiftItemModel> gift;
    Inject<user::UserApplicationModel> sender;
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

} // namespace poker::gifts
