#include "game/screen/PanelTourneyInfoView.h"

#include "foundation/events/ApplicationEvent.h"
#include "foundation/format/DateTimeFormatter.h"
#include "game/PokerGameModel.h"
#include "table/TourneyTableModel.h"

namespace poker::game {

using table::TableEventType;

PanelTourneyInfoView::PanelTourneyInfoView() {
    setSize(SHP(Size{45, 35}), SHP(15));
    setLayout(Column{.gap = 1, .horizontal = HorizontalAlign::CENTER, .vertical = VerticalAlign::MIDDLE});
    setBackgroundSkin(scale9("popupClaimBg"));
    setTouchable(false);
    const Row blinds = addRow();
    const Row players = addRow();
    const Row time = addRow();
    blinds.caption->setText(phrase("view.panelTourneyInfo.blinds"));
    players.caption->setText(phrase("view.panelTourneyInfo.players"));
    blinds_ = blinds.value;
    players_ = players.value;
    timeCaption_ = time.caption;
    time_ = time.value;
    setTourneyTimeLimit(false);
}

PanelTourneyInfoView::Row PanelTourneyInfoView::addRow() {
    const auto row = add(poker::Row{.gap = SHP(1), .vertical = VerticalAlign::MIDDLE});
    return {row->add(make<Label>("", "style_label_myriad_pro_semi_bold_tiny")),
            row->add(make<Label>("", "style_label_myriad_pro_semi_bold_tiny_yellow"))};
}

void PanelTourneyInfoView::setTourneyBlinds(int minBlind, int maxBlind) {
    blinds_->setText(std::to_string(minBlind) + "/" + std::to_string(maxBlind));
}

void PanelTourneyInfoView::setPlayersCount(int playersCount, int prizesCount) {
    players_->setText(std::to_string(playersCount) + "/" + std::to_string(prizesCount));
}

void PanelTourneyInfoView::setTourneyTimeLimit(bool isTimeLimit) {
    timeCaption_->setText(
        phrase(isTimeLimit ? "view.panelTourneyInfo.leftTime" : "view.panelTourneyInfo.passedTime"));
}

void PanelTourneyInfoViewMediator::initialize() {
    rememberedEvents->listen(foundation::ApplicationEvent::CREATE_GAME, this,
                             &PanelTourneyInfoViewMediator::onCreateGame);
}

void PanelTourneyInfoViewMediator::onCreateGame(const Ref<PokerGameModel>& game) {
    game_ = game;
    gameEvents_.renew();
    gameEvents_.listen(*game, TableEventType::UPDATE_BLINDS, [this] { showBlinds(); });
    gameEvents_.listen(*game, TableEventType::UPDATE_USERS_COUNT, [this] { showPlayers(); });
    gameEvents_.listen(*game, TableEventType::TOURNEY_TIME_TICK, [this] { showTime(); });
    showBlinds();
    showPlayers();
    showTime();
    view->setTourneyTimeLimit(game->tourney().isTimeLimit());
}

void PanelTourneyInfoViewMediator::showBlinds() {
    view->setTourneyBlinds(game_->table().minBlind(), 2 * game_->table().minBlind());
}
void PanelTourneyInfoViewMediator::showPlayers() {
    view->setPlayersCount(game_->table().usersCount(), game_->tourney().prizesCount());
}

void PanelTourneyInfoViewMediator::showTime() {
    const double time =
        game_->tourney().isTimeLimit() ? game_->tourneyTimeLeft() : game_->tourneyTimePassed();
    // There is none before the first tick, and the last hand goes on when the time is up.
    const double shown = time > 0 ? time : 0;
    view->setTourneyTime(foundation::DateTimeFormatter::patternFormatUTC(shown, "HH:mm:ss"));
}

} // namespace poker::game
