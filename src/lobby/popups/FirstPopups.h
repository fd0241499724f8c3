#pragma once

#include "connection/messaging/RequestCommand.h"
#include "player/user/records/UserContracts.h"
#include "popup/Windows.h"

namespace poker::ads {
class IOfferWallAdsService;
}
namespace poker::bonus {
class BonusService;
}
namespace poker::foundation {
class ApplicationProperties;
class SettingsManager;
} // namespace poker::foundation
namespace poker::market {
class MarketService;
}
namespace poker::player {
class PokerUserService;
}

// The steps that open a window by themselves. Nothing of them fails: without their window the player misses
// an offer.
namespace poker::lobby {

class OpenLobby;

// Offers the loyalty bonus where somebody takes the post that it is paid for.
class ShowLoyaltyBonusCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    Inject<EventDispatcher> bus;
    Inject<bonus::BonusService> bonuses;
    Inject<OpenLobby> lobby;
    Inject<popup::PopupManager, LATE> popups;
};

// Opens the market at its sale.
class ShowMarketActionPopupCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    void onMarket();

    Inject<ILogger> logger;
    Inject<market::MarketService> market;
    Inject<OpenLobby> lobby;
    Inject<popup::Window<popup::MarketOpening>> window;
};

class ShowPopupBenefitOfferWallCommand final : public Command {
public:
    void execute() override;

private:
    Inject<ads::IOfferWallAdsService> offerWall;
    Inject<OpenLobby> lobby;
    Inject<popup::PopupManager, LATE> popups;
};

// After a table at which the player has reached a fifth, tenth, … level.
class ShowRateUsPopupCommand final : public Command {
public:
    void execute() override;

private:
    Inject<foundation::SettingsManager> settings;
    Inject<OpenLobby> lobby;
    Inject<popup::PopupManager, LATE> popups;
};

// Invites to install the game on a phone, unless the player has been paid for it, or no store has it.
class GetMobileInstallAwardedCommand final
    : public connection::RequestCommand<player::MobileInstallAwardContract> {
public:
    void execute() override;
    void executeInternal() override;

private:
    void onResult(const player::MobileInstallAwardContract* award) override;

    Inject<player::PokerUserService> users;
    Inject<foundation::ApplicationProperties> properties;
    Inject<OpenLobby> lobby;
    Inject<popup::PopupManager, LATE> popups;
};

} // namespace poker::lobby
