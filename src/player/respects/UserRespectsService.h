#pragma once

#include "connection/messaging/RequestCommand.h"
#include "foundation/models/Model.h"
#include "player/UserEvent.h"
#include "player/currencies/PendingPurchase.h"
#include "player/respects/records/RespectContracts.h"

namespace poker::foundation {
class ILocaleUtil;
}

namespace poker::notifications {
class NotificationService;
}

namespace poker::popup {
class IPromptManager;
}

namespace poker::connection {
class PokerUserProvider;
}

namespace poker::player {

class UserApplicationModel;
class UserService;

// Respects that players give each other.
class UserRespectsService final : public foundation::Model {
public:
    // What a player may give each day, as texts say it. The server counts.
    static constexpr int FREE_RESPECTS_FOR_DAY = 5;

    void subscribeOnRespectsUpdate();
    void subscribeOnAvailableRespectsUpdate();

private:
    void onRespect(const GameRespectsContract* respect);
    void onAvailable(const UserAvailableRespectsContract* available);

    Inject<UserApplicationModel> user_;
    Inject<connection::PokerUserProvider, LATE> provider;
    Inject<UserService, LATE> users;
    Inject<notifications::NotificationService, LATE> notifications;
    Inject<popup::IPromptManager, LATE> prompts;
    Inject<foundation::ILocaleUtil, LATE> locale;
};

// Gives a respect to the player whose model "send_respect" carries.
class SendRespectCommand final : public connection::RequestCommand<> {
public:
    void execute() override;
    void executeInternal() override;

private:
    void onResult(const Json*) override;
    bool isPaid() const override { return true; }

    InjectData<UserEvent::SEND_RESPECT> receiver;
    Inject<UserApplicationModel> user;
    Inject<connection::PokerUserProvider, LATE> provider;
};

// What "buy_respects" carries.
struct RespectsPurchase {
    int goldCoins = 0;
};

class BuyRespectsCommand final : public connection::RequestCommand<> {
public:
    void execute() override;
    void executeInternal() override;

private:
    void onResult(const Json*) override;
    bool isPaid() const override { return true; }

    InjectData<UserEvent::BUY_RESPECTS> purchase;
    Inject<UserApplicationModel> user;
    Inject<PendingPurchase> pending;
    Inject<connection::PokerUserProvider, LATE> provider;
};

} // namespace poker::player
