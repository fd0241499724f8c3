#include "tourney/popups/TourneyPlayersView.h"

#include "foundation/format/NumberFormatter.h"
#include "foundation/text/StringUtil.h"
#include "player/user/TriedTexts.h"
#include "table/TourneyKinds.h"
#include "table/TourneyTableModel.h"

namespace poker::tourney {

void TourneyPlayersViewListItemRenderer::initialize() {
    TourneyRow::initialize();
    const auto column = [this](double share) {
        return addColumn(make<Label>("", "style_label_myriad_pro_semi_bold_small_safe"), share);
    };
    name_ = column(50);
    place_ = column(30);
    chips_ = column(20);
}

void TourneyPlayersViewListItemRenderer::commitData() {
    constexpr std::size_t NAME_LENGTH = 20;
    const Maybe<table::TourneyPlayer>& player = item();
    if (!player) {
        name_->setText(phrase("popups.tourneyInfo.players.registrationCanceled"));
        place_->setText("");
        chips_->setText("");
        return;
    }
    name_->setText(
        std::string(foundation::truncate(player::TriedTexts::nickNameOr(player->nickName), NAME_LENGTH)));
    place_->setText(player->tourneyPlace == 0 ? phrase("popups.tourneyInfo.players.playerInGame")
                                              : Words(std::to_string(player->tourneyPlace)));
    chips_->setText(foundation::NumberFormatter::format(player->tourneyBalance, 4));
}

TourneyPlayersView::TourneyPlayersView()
    : TourneyListPage("players.captionLabel", {"players.name", "players.place", "players.chips"}, 0) {
    showRows<TourneyPlayersViewListItemRenderer>(list(), players_);
}

void TourneyPlayersView::setPlayers(const std::vector<Maybe<table::TourneyPlayer>>& players) {
    players_->reset(players);
    checkEmptyContent(players_.get(), phrase("popups.tourneyInfo.players.noPlayers"));
}

void TourneyPlayersViewMediator::initialize() {
    tourney_ = view->data;
    tourney_->listen(table::TableEventType::TOURNEY_PLAYERS_UPDATE, this, [this] { showPlayers(); });
    showPlayers();
}

// Once the registration is closed, each place has its row.
void TourneyPlayersViewMediator::showPlayers() {
    const table::TourneyPlayers& known = tourney_->players();
    std::vector<Maybe<table::TourneyPlayer>> players(known.begin(), known.end());
    const auto places = static_cast<std::size_t>(std::max(0, tourney_->placesCount()));
    if (tourney_->status() != table::TourneyStatus::REGISTRATION && players.size() < places)
        players.resize(places);
    view->setPlayers(players);
}

} // namespace poker::tourney
