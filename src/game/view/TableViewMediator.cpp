#include "game/view/TableViewMediator.h"

#include <algorithm>

#include "foundation/events/ApplicationEvent.h"
#include "foundation/sound/SoundService.h"
#include "game/view/MetaTable.h"
#include "game/view/pots/BoardCardsComponent.h"
#include "game/view/seats/PlaceView.h"
#include "player/user/UserService.h"
#include "profile/AmountText.h"
#include "profile/PopUpMenu.h"
#include "table/TourneyKinds.h"
#include "table/TourneyTableModel.h"

namespace poker::game {

using foundation::ApplicationEvent;
using foundation::SoundName;
using foundation::SoundService;
using profile::PopUpMenuItem;
using table::TableEventType;

namespace {
constexpr const char* GIFTS = "sendGifts";
constexpr const char* TIP = "sendChips";
} // namespace

void TableViewMediator::initialize() {
    view->listen(TableViewEvent::ON_SHOW_GAME, this, &TableViewMediator::onShowGame);
}

void TableViewMediator::onShowGame() {
    rememberedEvents->listen(ApplicationEvent::CREATE_GAME, this, &TableViewMediator::onCreateGame);
}

// The next game gets a scene of its own.
void TableViewMediator::onCreateGame(const Ref<PokerGameModel>& game) {
    if (game_) return;
    game_ = game;
    view->init(*game->metaTable, game->table().video());
    view->info().setName(game->table().name());
    makeCroupierMenu();
    showBlinds();

    const auto wait = bind(this, &TableViewMediator::updateWaiting);
    game->listen(TableEventType::UPDATE_BLINDS, this, &TableViewMediator::showBlinds);
    game->listen(TableEventType::UPDATE_STATUS, wait);
    game->listen(PokerGameModel::ROUND_START, wait);
    game->listen(PokerGameModel::END_GAME, wait);
    game->places().placeTaken.add(wait);
    game->places().placeFreed.add(wait);

    const auto offer = bind(this, &TableViewMediator::updateCroupierMenu);
    game->listen(PokerGameModel::ROUND_START, offer);
    game->places().placeTaken.add(offer);
    game->places().placeFreed.add(offer);
    updateCroupierMenu();

    const auto hideLosers = bind(this, &TableViewMediator::hideLosers);
    view->listen(TableViewEvent::ON_SHOW_WIN_COMBINATION, this, &TableViewMediator::onReward);
    view->listen(TableViewEvent::ON_SHOW_WIN_COMBINATION_COMPLETE, hideLosers);
    game->listen(PokerGameEvent::AFTER_GAME, hideLosers); // the hand may end before it is paid
}

void TableViewMediator::showBlinds() {
    const int minBlind = game_->table().minBlind();
    view->info().setBlinds(minBlind, 2 * minBlind);
    croupierMenu_->changeField(TIP, &PopUpMenuItem::toolTip,
                               phrase("toolTip.tip", profile::amountText(minBlind)));
}

void TableViewMediator::makeCroupierMenu() {
    croupierMenu_ = make<ListCollection>(std::vector<Any>{
        PopUpMenuItem{.name = GIFTS,
                      .styleName = "theme_style_name_button_croupier_gift",
                      .toolTip = phrase("toolTip.giftAll")},
        PopUpMenuItem{.name = TIP, .styleName = "theme_style_name_button_croupier_respect", .toolTip = {}}});
    view->setCroupierMenu(croupierMenu_);
}

// The menu may be open: its buttons stay where they are.
void TableViewMediator::updateCroupierMenu() {
    const bool isShowdown = game_->gameState().currentRound() == RoundTypes::SHOWDOWN;
    croupierMenu_->changeField(GIFTS, &PopUpMenuItem::isEnabled, game_->players().anotherPlayerSitting());
    croupierMenu_->changeField(TIP, &PopUpMenuItem::isEnabled,
                               game_->mePokerPlayerIsSitting() && !isShowdown);
}

void TableViewMediator::updateWaiting() {
    if (!isWaitingForOpponent()) return view->info().hideWaiting();
    view->info().showWaiting(game_->table().isTourney() ? phrase("view.waitForOpponent.tourneyPromo", 2)
                                                        : phrase("view.waitForOpponent.simplePromo", 1));
}

bool TableViewMediator::isWaitingForOpponent() const {
    if (!game_->isGameValid() || !game_->mePokerPlayerIsSitting()) return false;
    if (game_->table().isTourney())
        return game_->tourney().status() == table::TourneyStatus::REGISTRATION_FINISH;
    return !game_->players().anotherPlayerSitting();
}

void TableViewMediator::onReward(const Ref<RewardModel>& reward) {
    Text comboName = "";
    if (reward->isShowRewardCombinationCards) {
        comboName = showWinners(*reward);
        showLosers(*reward);
    }
    const auto& winners = reward->winners();
    for (const Ref<RewardPlayerModel>& winner : winners) {
        for (const Ref<PotModel>& pot : reward->pots()) {
            const auto report = make<ReportModel>();
            report->rewardAmount = std::round(pot->amount / static_cast<double>(winners.size()));
            report->comboNameTag = comboName;
            game_->results().addReport(report, *winner->pokerPlayerModel);
        }
    }
}

Text TableViewMediator::showWinners(const RewardModel& reward) {
    Text comboName = "";
    for (const Ref<RewardPlayerModel>& winner : reward.winners()) {
        const PokerPlayerModel& player = *winner->pokerPlayerModel;
        const Maybe<cards::Combination> combination = game_->getPlayerCombination(player.cards());
        comboName = combination ? combination->comboNameTag : "";
        if (!combination) continue;
        view->seats().at(player.index())->pocket().showdown(combination->handCards, combination->comboCards);
        view->board().showdown(combination->handCards, combination->comboCards);
        if (winner->pokerPlayerModel == game_->mePokerPlayer())
            SoundService::getInstance()->playSound(SoundName::WIN);
    }
    if (std::string(comboName).empty()) {
        view->hideCroupierSpeech();
    } else {
        view->showCroupierSpeech(phrase(comboName));
    }
    return comboName;
}

void TableViewMediator::showLosers(const RewardModel& reward) {
    for (const Ref<PokerPlayerModel>& player : game_->players().players()) {
        const bool hasWon = std::ranges::any_of(
            reward.winners(), [&](const auto& winner) { return winner->pokerPlayerModel == player; });
        if (player->status() == PokerPlayerStatus::ACTIVE && !hasWon)
            view->seats().at(player->index())->avatar().setShowLossView(true);
    }
}

void TableViewMediator::hideLosers() {
    for (const Ref<PlaceView>& seat : view->seats())
        seat->avatar().setShowLossView(false);
}

} // namespace poker::game
