#pragma once

#include "mvc/DirectCommandMap.h"
#include "mvc/ILogger.h"
#include "popup/MultiViewMediator.h"
#include "popup/Windows.h"
#include "table/records/TableContracts.h"

namespace poker::table {
class GameProviderService;
class TableModel;
} // namespace poker::table

namespace poker::tourney {

class SnGTourneyGameService;

// A page of a tourney's window.
using TourneyPage = popup::PageWith<Ref<table::TourneyTableModel>>;

// All that there is to know of a sit-and-go: what it is, who plays, for what, and where.
class PopupTourneyInfo final : public popup::PopupMultiView<Ref<table::TourneyTableModel>> {
public:
    PopupTourneyInfo();
    popup::TourneyInfoOpening data;
};

// Loads the tourney if need be, and keeps it up to date while the window is open.
class PopupTourneyInfoMediator final : public popup::MultiViewMediator<PopupTourneyInfo> {
public:
    void initialize() override;
    void destroy() override;

private:
    Ref<table::TourneyTableModel> pageData() override { return tourney_; }
    void load(int tableId);
    void onLoaded(const Ref<table::TableModel>& table);
    void onFailed();
    void show(const Ref<table::TourneyTableModel>& tourney);
    void onUpdate(const table::TableContractWrapper* update);
    void loadPlayers();

    Inject<ILogger> logger;
    Inject<DirectCommandMap> commands;
    Inject<table::GameProviderService> updates;
    Inject<SnGTourneyGameService> registration;
    Ref<table::TourneyTableModel> tourney_; // none until it is known
};

class TourneyInfoWindow final : public Object, public popup::Window<popup::TourneyInfoOpening> {
public:
    // Throws an Error when it is opened for no table.
    void open(const popup::TourneyInfoOpening& opening, bool hidePrevPopups) override;
    bool isOpen() const override { return popups->isPopupShowing<PopupTourneyInfo>(); }
    void closeOthers() override { popups->leftOnly<PopupTourneyInfo>(); }

private:
    Inject<popup::PopupManager, LATE> popups;
};

} // namespace poker::tourney
