#include "game/view/pots/BoardCardsComponentMediator.h"

#include "foundation/events/ApplicationEvent.h"
#include "foundation/events/SettingEvent.h"
#include "foundation/settings/SettingsManager.h"
#include "player/user/UserService.h"
#include "table/GameEvent.h"

namespace poker::game {

using foundation::ApplicationEvent;
using foundation::SettingEvent;
using foundation::SettingName;
using table::GameEvent;

void BoardCardsComponentMediator::initialize() {
    bus->listen(SettingEvent::ON_COMBO_ON_SETTING_CHANGE, this,
                &BoardCardsComponentMediator::updateComboVisible);
    rememberedEvents->listen(ApplicationEvent::CREATE_GAME, this, &BoardCardsComponentMediator::onCreateGame);
}

// The next game gets a board of its own.
void BoardCardsComponentMediator::onCreateGame(const Ref<PokerGameModel>& game) {
    if (game_) return;
    game_ = game;
    view->cardsPut.add(bind(this, [this] { game_->raise(GameEvent::ON_PUT_BOARD_CARDS_COMPLETE); }));
    game->listen(PokerGameEvent::PUT_BOARD_CARDS, this, &BoardCardsComponentMediator::onPutCards);
    const auto clear = [this] { view->clear(); };
    game->listen(PokerGameEvent::AFTER_GAME, this, clear);
    game->listen(PokerGameEvent::BEFORE_GAME, this, clear); // the end of the hand before may be lost
    game->players().playerActionUpdated.add(bind(this, &BoardCardsComponentMediator::onPlayerAction));
    game->places().placeTaken.add(bind(this, &BoardCardsComponentMediator::followMe));
    game->places().placeFreed.add(bind(this, &BoardCardsComponentMediator::onPlayerLeft));
    followMe();
}

void BoardCardsComponentMediator::onPutCards(bool animate) {
    view->setCards(game_->boardCards().cards(), animate);
    updateComboVisible();
}

void BoardCardsComponentMediator::onPlayerAction(int, const Text& globalUserId) {
    const Ref<PokerPlayerModel>& me = game_->mePokerPlayer();
    if (!me || !users->isApplicationGlobalUserId(globalUserId)) return;
    if (me->action() == PokerPlayerAction::FOLD || me->action() == PokerPlayerAction::MUCK)
        view->clearCombo();
}

void BoardCardsComponentMediator::onPlayerLeft(int, const Text& globalUserId) {
    if (!users->isApplicationGlobalUserId(globalUserId)) return;
    me_.renew();
    view->clearCombo();
}

void BoardCardsComponentMediator::followMe() {
    me_.renew();
    if (const Ref<PokerPlayerModel>& me = game_->mePokerPlayer())
        me_.listen(*me, PokerPlayerEvent::UPDATE_COMBINATION, [this, me = me.get()] {
            view->showCombo(me->comboCards());
            updateComboVisible();
        });
}

void BoardCardsComponentMediator::updateComboVisible() {
    view->setComboVisible(settings->getSettingValue(SettingName::COMBO_ON));
}

} // namespace poker::game
