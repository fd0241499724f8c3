#include "tourney/popups/TourneyTablesView.h"

#include "popup/IPromptManager.h"
#include "table/EnterGameEvent.h"
#include "table/EnterGameTablePayload.h"
#include "table/TourneyKinds.h"
#include "tourney/SnGTourneyGameService.h"

namespace poker::tourney {

using popup::PromptIcon;
using table::EnterGameEvent;
using table::EnterGameTablePayload;

void TourneyTablesViewListItemRenderer::initialize() {
    TourneyRow::initialize();
    const auto enter = add(make<Button>(phrase("popups.tourneyInfo.tables.enter")),
                           {.right = TINY_INDENT, .top = TINY_INDENT, .bottom = TINY_INDENT});
    name_ = add("", {.left = TINY_INDENT, .right = GAP, .before = enter, .middle = 0});
    enter->listen(ControlEvent::TRIGGERED, this, [this](ControlEvent& event) {
        event.stopPropagation(); // it is no tap on the row
        raiseBubbling(ON_TABLE_TRIGGERED, item());
    });
}

void TourneyTablesViewListItemRenderer::commitData() {
    name_->setText(std::string(item()->name()));
}

TourneyTablesView::TourneyTablesView()
    : TourneyListPage("tables.description", {"tables.table"}, DEFAULT_INDENT) {
    showRows<TourneyTablesViewListItemRenderer>(list(), tables_);
}

void TourneyTablesViewMediator::initialize() {
    tourney_ = view->data;
    view->listen(TourneyTablesViewListItemRenderer::ON_TABLE_TRIGGERED, this,
                 [this](const Ref<table::TableModel>& table) {
                     const Ref<table::TableModel> chosen = table; // its row may go
                     enter(chosen);
                 });
    if (tourney_->isMultiTable()) {
        tourney_->listen(table::TableEventType::UPDATE_STATUS, this, [this] {
            if (tourney_->status() == table::TourneyStatus::TOURNEY_STARTED) load();
        });
    }
    load();
}

// As play begins, a tourney of several tables gets new ones.
void TourneyTablesViewMediator::load() {
    const bool isFromCache =
        !tourney_->isMultiTable() || tourney_->status() != table::TourneyStatus::TOURNEY_STARTED;
    view->setShowLoadingBar(true);
    tourney_->getTourneyTables(isFromCache)
        .then(bind(this,
                   [this] {
                       view->setShowLoadingBar(false);
                       view->hideEmptyContent();
                       view->setTablesModel(tourney_->tables());
                   }),
              bind(this, [this] {
                  view->setShowLoadingBar(false);
                  view->showEmptyContent(phrase("popups.loadError"));
              }));
}

void TourneyTablesViewMediator::enter(const Ref<table::TableModel>& table) {
    constexpr int NOT_PLAYED = -1;
    const Text& status = tourney_->status();
    if (status == table::TourneyStatus::REGISTRATION_FINISH && registration->isAt(*tourney_))
        return enterOwn();
    if (status != table::TourneyStatus::TOURNEY_STARTED || table->id() == NOT_PLAYED) {
        return prompts->showPrompt(locale->getPhrase("popups.tourneyInfo.tables.warning"),
                                   PromptIcon::WARNING);
    }
    if (registration->isAt(*tourney_) && registration->isSeated())
        return popups->closeAll(); // he plays there
    bus->raise(EnterGameEvent::ENTER_GAME, EnterGameTablePayload::withTableModel(table));
}

// To the player's seat, whichever table he has chosen.
void TourneyTablesViewMediator::enterOwn() {
    const Ref<TourneyTablesViewMediator> self(this);
    popups->closeAll();
    registration->takePlace();
}

} // namespace poker::tourney
