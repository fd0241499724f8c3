#include "bonus/MiniGamesService.h"

#include "bonus/BonusService.h"
#include "bonus/LaunchStake.h"
#include "connection/ServerEvent.h"
#include "connection/messaging/Builders.h"
#include "connection/providers/GameProvider.h"
#include "connection/providers/PokerUserProvider.h"
#include "foundation/errors/StartupErrors.h"
#include "foundation/time/CurrentDateTimeUtil.h"
#include "foundation/time/TimeUtil.h"

namespace poker::bonus {

namespace {

// After a silence the server may still hear of the game, and charge for it: the next one waits until it
// answers again.
void endGame(Command& game, bool isAnswered, EventDispatcher& bus, foundation::Watched<bool>& isPlaying) {
    if (isAnswered) return isPlaying.set(false);
    bus.listen(connection::ServerEvent::KEEP_ALIVE_RESPONSE, &game, [&] {
        game.endSubscriptions();
        isPlaying.set(false);
    });
}

} // namespace

const std::vector<Bonus>* MiniGamesService::getWheelBonusesByType(const Text& type) const {
    const auto found = wheels_.find(type);
    return found == wheels_.end() ? nullptr : &found->second;
}

void MiniGamesService::setWheelBonuses(const Text& type, std::vector<Bonus> prizes) {
    wheels_.at(type) = std::move(prizes);
}

std::span<const int> MiniGamesService::getBetsByCurrencyId(int currencyId) {
    static constexpr int CHIPS[] = {1000, 5000, 10000, 20000, 50000, 100000, 500000, 1000000};
    static constexpr int COINS[] = {1, 2, 5, 10, 50, 100};
    if (currencyId == player::CurrencyType::CHIPS) return CHIPS;
    if (currencyId == player::CurrencyType::COINS) return COINS;
    return {};
}

void InitWheelOfFortuneCommand::prepare() {
    for (const char* type :
         {WheelOfFortuneType::FREE_TYPE, WheelOfFortuneType::PAY_TYPE, WheelOfFortuneType::VIP_TYPE})
        add<GetWheelOfFortunePrizesCommand>().withPayloads(payload(Text(type)).withName("wheelType"));
}

void GetWheelOfFortunePrizesCommand::execute() {
    setLimit(3);
}
void GetWheelOfFortunePrizesCommand::executeInternal() {
    provider->getWheelOfFortunePrizes(type).addResponder(responder()).timeOut(5).execute();
}
void GetWheelOfFortunePrizesCommand::onResult(const PrizeContractWrapper* answer) {
    if (!answer || answer->prizes.isNone()) {
        logger->warn("no prizes for the wheel {0}", type.get());
        return dispatchFail(failure());
    }
    games->setWheelBonuses(type, makeBonuses(answer->prizes, *currencies.get()));
    dispatchComplete(true);
}
Any GetWheelOfFortunePrizesCommand::failure() const {
    return make<foundation::ServerError>(foundation::ServerError::GET_CONFIG);
}

void WheelSpinCommand::execute() {
    setLimit(3);
    games->isSpinning.set(true);
    registerCompleteCallback(bind(this, [this](bool isSuccessful) {
        endGame(*this, isAnswered(), *bus, games->isSpinning);
        if (!isSuccessful) bus->raise(BonusEvent::ON_WHEEL_SPIN_ERROR);
    }));
}
void WheelSpinCommand::executeInternal() {
    provider->wheelSpin(spin->wheelType).addResponder(responder()).timeOut(5).execute();
}
void WheelSpinCommand::onResult(const WheelSpinContract* answer) {
    if (!answer || answer->sectorId < 0) return dispatchUnclear();
    dispatchComplete(true); // first: what a listener throws must not spin, and cost, once more
    bus->raise(BonusEvent::ON_WHEEL_SPIN_RESULT, *answer);
    // A free spin is the day's bonus.
    if (const auto daily = bonuses->daily(); daily && !isPaid()) {
        const double now = foundation::CurrentDateTimeUtil::getServerDateTime();
        daily->onCollectBonusResult(
            {.lastTimeCollected = foundation::TimeUtil::formatBasicDateTimeIntoISO8601(now), .bonus = {}});
    }
}
void LaunchAutomateCommand::executeInternal() {
    games->isLaunching.set(true);
    registerCompleteCallback(bind(this, [this](bool isSuccessful) {
        isSuccessful ? stake->keep() : stake->giveBack();
        endGame(*this, isAnswered(), *bus, games->isLaunching);
        if (!isSuccessful) bus->raise(BonusEvent::LAUNCH_AUTOMATE_ERROR);
    }));
    provider->getCombination(launch->bet, launch->currencyId, launch->vip)
        .addResponder(responder())
        .timeOut(5)
        .execute();
}
void LaunchAutomateCommand::onResult(const AutomateContract* answer) {
    if (!answer || answer->combination.empty()) {
        logger->error("the slot machine's answer is empty");
        return dispatchComplete(false);
    }
    dispatchComplete(true);
    bus->raise(BonusEvent::LAUNCH_AUTOMATE_RESULT, *answer);
}

} // namespace poker::bonus
