#pragma once

#include "mvc/Mediator.h"
#include "table/records/TourneyContracts.h"
#include "tourney/popups/TourneyListPage.h"

namespace poker::tourney {

// None: whoever had this place has withdrawn.
class TourneyPlayersViewListItemRenderer final
    : public TourneyRow<TourneyPlayersViewListItemRenderer, Maybe<table::TourneyPlayer>> {
    void initialize() override;
    void commitData() override;
    Ref<Label> name_;
    Ref<Label> place_;
    Ref<Label> chips_;
};

// Who plays, with his place and chips.
class TourneyPlayersView final : public TourneyListPage {
public:
    static constexpr const char* CAPTION = "tourneyPlayersView";

    TourneyPlayersView();
    void setPlayers(const std::vector<Maybe<table::TourneyPlayer>>& players);

private:
    Ref<Items<Maybe<table::TourneyPlayer>>> players_ = make<Items<Maybe<table::TourneyPlayer>>>();
};

class TourneyPlayersViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    void showPlayers();

    Inject<TourneyPlayersView> view;
    Ref<table::TourneyTableModel> tourney_;
};

} // namespace poker::tourney
