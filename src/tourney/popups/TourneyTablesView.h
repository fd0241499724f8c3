#pragma once

#include "mvc/Mediator.h"
#include "table/ITourneyLoader.h"
#include "tourney/popups/TourneyListPage.h"

namespace poker::popup {
class IPromptManager;
}

namespace poker::tourney {

class SnGTourneyGameService;

class TourneyTablesViewListItemRenderer final
    : public TourneyRow<TourneyTablesViewListItemRenderer, Ref<table::TableModel>> {
public:
    // The player wants to go there. It bubbles.
    static constexpr EventName<ControlEvent, Ref<table::TableModel>> ON_TABLE_TRIGGERED{"on_table_triggered"};

private:
    void initialize() override;
    void commitData() override;
    Ref<Label> name_;
};

// Where the tourney is played.
class TourneyTablesView final : public TourneyListPage {
public:
    static constexpr const char* CAPTION = "TourneyTablesView";

    TourneyTablesView();
    void setTablesModel(const table::TourneyTables& tables) { tables_->reset(tables); }

private:
    Ref<Items<Ref<table::TableModel>>> tables_ = make<Items<Ref<table::TableModel>>>();
};

class TourneyTablesViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    void load();
    void enter(const Ref<table::TableModel>& table);
    void enterOwn();

    Inject<TourneyTablesView> view;
    Inject<SnGTourneyGameService> registration;
    Inject<popup::PopupManager> popups;
    Inject<popup::IPromptManager> prompts;
    Inject<foundation::ILocaleUtil> locale;
    Ref<table::TourneyTableModel> tourney_;
};

} // namespace poker::tourney
