#pragma once

#include <array>
#include <span>

#include "bonus/Bonus.h"
#include "bonus/BonusEvent.h"
#include "connection/messaging/RequestCommand.h"
#include "foundation/commands/SequenceMacro.h"
#include "foundation/models/Model.h"
#include "foundation/models/Watched.h"
#include "mvc/EventCommandMap.h"

namespace poker::bonus {
class BonusService;
class LaunchStake;
} // namespace poker::bonus

namespace poker::player {
class CurrencyService;
}

namespace poker::connection {
class GameProvider;
class PokerUserProvider;
} // namespace poker::connection

namespace poker::bonus {

struct WheelOfFortuneType {
    static constexpr const char* PAY_TYPE = "PAY";
    static constexpr const char* VIP_TYPE = "VIP";
    static constexpr const char* FREE_TYPE = "FREE";
    static bool isValid(const Text& type) {
        return type == PAY_TYPE || type == VIP_TYPE || type == FREE_TYPE;
    }
};

// The wheel of fortune and the slot machine. The server draws and pays; here is what can be won and bet.
class MiniGamesService final : public foundation::Model {
public:
    // One paid spin, in coins.
    static constexpr int SPIN_PRICE_AMOUNT = 1;

    // By sector; empty until they are loaded. None for anything that is no wheel.
    const std::vector<Bonus>* getWheelBonusesByType(const Text& type) const;
    void setWheelBonuses(const Text& type, std::vector<Bonus> prizes);

    // One at a time; it may outlive the page that has asked for it.
    foundation::Watched<bool> isSpinning;
    foundation::Watched<bool> isLaunching;

    // What the slot machine takes, in chips or coins; the player chooses by number, from 1.
    static std::span<const int> getBetsByCurrencyId(int currencyId);

private:
    std::map<std::string, std::vector<Bonus>> wheels_{{WheelOfFortuneType::PAY_TYPE, {}},
                                                      {WheelOfFortuneType::VIP_TYPE, {}},
                                                      {WheelOfFortuneType::FREE_TYPE, {}}};
};

// Loads all three wheels, whatever becomes of one.
class InitWheelOfFortuneCommand final : public foundation::SequenceMacro {
public:
    void prepare() override;
};

class GetWheelOfFortunePrizesCommand final : public connection::RequestCommand<PrizeContractWrapper> {
public:
    void execute() override;
    void executeInternal() override;

private:
    void onResult(const PrizeContractWrapper* answer) override;
    Any failure() const override;

    InjectValue<Text> type{"wheelType"};
    Inject<MiniGamesService> games;
    Inject<connection::PokerUserProvider, LATE> provider;
    Inject<player::CurrencyService, LATE> currencies;
};

// What "on_wheel_spin" carries.
struct WheelSpin {
    Text wheelType;
};

// Spins a wheel, and raises "on_wheel_spin_result" with the answer, or "on_wheel_spin_error".
class WheelSpinCommand final : public connection::RequestCommand<WheelSpinContract> {
public:
    void execute() override;
    void executeInternal() override;

private:
    void onResult(const WheelSpinContract* answer) override;
    bool isPaid() const override { return spin->wheelType == WheelOfFortuneType::PAY_TYPE; }

    InjectData<BonusEvent::ON_WHEEL_SPIN> spin;
    Inject<EventDispatcher> bus;
    Inject<MiniGamesService> games;
    Inject<connection::PokerUserProvider, LATE> provider;
    Inject<BonusService, LATE> bonuses;
};

// What "on_launch_automate" carries.
struct AutomateLaunch {
    int bet = 0;
    int currencyId = 0;
    bool vip = false; // free of charge
};

// Starts the slot machine, and raises "launch_automate_result" with the answer, or "launch_automate_error".
class LaunchAutomateCommand final : public connection::RequestCommand<AutomateContract> {
public:
    void executeInternal() override;

private:
    void onResult(const AutomateContract* answer) override;

    InjectData<BonusEvent::LAUNCH_AUTOMATE> launch;
    Inject<EventDispatcher> bus;
    Inject<MiniGamesService> games;
    Inject<LaunchStake> stake;
    Inject<connection::GameProvider, LATE> provider;
};

} // namespace poker::bonus
