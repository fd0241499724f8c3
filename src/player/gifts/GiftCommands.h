#pragma once

#include <set>
#include <tuple>

#include "connection/messaging/CheckedRequestCommand.h"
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

// The player's gifts that are known to have arrived, by receiver, id and date. If he sends the same gift
// twice to one person, each look-up has to find another one.
struct ArrivedGifts : Object {
    std::set<std::tuple<std::string, int, std::string>> gifts;
};

// Buys a gift for a player. Sent once: it must not be paid twice.
class SendGiftCommand final : public connection::CheckedRequestCommand<GiftSendContract, UserGiftsContract> {
public:
    static constexpr unsigned MAX_CHARS_MESSAGE = 100;

    void executeInternal() override;

private:
    void onResult(const GiftSendContract* answer) override;
    void onError(const connection::OperationError& error) override;
    void onTimeOut() override;
    connection::RequestBuilder lookUp() override;
    bool onFound(const UserGiftsContract& found) override;
    // Returns false for a gift that was noted before.
    bool noteArrival(int id, const Text& creationDate);
    void showOutcome(bool isSent);

    Inject<UserBaseModel> target;
    Inject<UserGiftItemModel> gift;
    Inject<UserApplicationModel> sender;
    Inject<ArrivedGifts> arrived;
    Inject<connection::PokerUserProvider, LATE> provider;
    Inject<popup::IPromptManager, LATE> prompts;
    Inject<foundation::ILocaleUtil, LATE> locale;
    double sentAt_ = 0; // by the server's clock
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
