#include "game/lists/PopupGameTablesViewMediator.h"

#include "foundation/platform/SystemUtil.h"
#include "game/flow/EntryGamePointData.h"
#include "game/lists/TableColumns.h"
#include "game/lists/TablesDataGridCellRenderer.h"
#include "player/currencies/UserCurrenciesModel.h"
#include "player/user/UserApplicationModel.h"
#include "table/EnterGameEvent.h"
#include "table/EnterGameTablePayload.h"
#include "table/GameRoomService.h"
#include "table/TourneyTableModel.h"

namespace poker::game {

using foundation::SystemUtil;
using table::PokerType;
using table::RoomModel;
using table::RoomType;
using table::VideoType;

namespace {

const char* gameTypeOf(const popup::TableListOpening& list) {
    return list.isTourney ? table::GameType::SIT_N_GO : table::GameType::REGULAR;
}
std::int32_t videoTypeOf(const popup::TableListOpening& list) {
    return list.isVideo ? VideoType::IS_VIDEO : VideoType::ANY;
}

} // namespace

void PopupGameTablesViewMediator::initialize() {
    opening_ = view->data;
    view->showRoomTabs(!opening_.isTourney);
    view->setCurrentRoomType(opening_.room ? *opening_.room : RoomType::ALL);
    view->filter().setVideoButtonVisibility(!opening_.isVideo);
    view->filter().clearSearchName();
    view->setDataGridColumns(tableColumns(opening_.isTourney));
    SystemUtil::isDesktopOS() ? view->showFilterPanel() : view->hideFilterPanel();
    setPokerType(opening_.pokerType);

    view->listen(PopupRegularGameTablesView::CHANGE_ROOM_TYPE, this, [this] { changeRoom(); });
    view->listen(PopupRegularGameTablesView::CHANGE_LIST, this, [this] {
        if (room_->tablesCount() > 0) checkEmpty();
    });
    view->listen(TablesFilterPanel::POKER_TYPE_CHANGE, this,
                 [this] { setPokerType(view->filter().pokerType()); });
    view->listen(TablesFilterPanel::FILTER_CHANGE, this, [this] { view->refreshList(); });
    view->listen(TablesDataGridCellRenderer::TABLE_CHANGE_TRIGGERED, this,
                 [this](const Ref<table::TableModel>& table) { onChosen(table); });
}

void PopupGameTablesViewMediator::destroy() {
    shown_.renew();
    view->removeAllTables();
    // Also those of the poker type that was shown before.
    for (const char* pokerType : {PokerType::HOLDEM, PokerType::OMAHA}) {
        for (const Ref<RoomModel>& room : rooms->getRoomsByTypes({.pokerType = pokerType,
                                                                  .gameType = gameTypeOf(opening_),
                                                                  .videoType = videoTypeOf(opening_)}))
            room->unSubscribeOnUpdate();
    }
}

void PopupGameTablesViewMediator::setPokerType(const Text& pokerType) {
    if (pokerType_ == pokerType) return;
    pokerType_ = pokerType;
    view->setTitle(
        phrase("popups.quickGame.tables.caption",
               phrase(pokerType == PokerType::OMAHA ? "popups.quickGame.parameters.pokerType.omaha"
                                                    : "popups.quickGame.parameters.pokerType.holdem")));
    view->filter().setPokerType(pokerType);
    changeRoom();
}

void PopupGameTablesViewMediator::changeRoom() {
    const Ref<RoomModel> room = rooms->getOrCreateRoomModel(
        {&view->currentRoomType(), pokerType_, gameTypeOf(opening_), videoTypeOf(opening_)});
    if (room == room_) return;
    room_ = room;
    shown_.renew(); // an answer for the room before comes too late
    view->removeAllTables();
    view->setShowLoadingBar(true);
    load();
}

void PopupGameTablesViewMediator::load() {
    const bool isApplication = SystemUtil::isAppRuntime();
    const int count = isApplication ? 50 : 0;
    RoomModel::Load answer =
        room_->kinds.type == &RoomType::ALL
            ? room_->getBudgetTables(user->getCurrencyAmountById(player::CurrencyType::CHIPS),
                                     isApplication ? 50 : 100)
        : opening_.isVideo ? room_->getTablesByVideo(count)
                           : room_->getTables(count);
    answer.then(shown_.bind([this] { onLoaded(); }), shown_.bind([this] { onFailed(); }));
}

void PopupGameTablesViewMediator::onLoaded() {
    view->setShowLoadingBar(false);
    view->setTables(room_->tables());
    checkEmpty();
    if (const int id = std::exchange(opening_.currentTableId, 0); id > 0) view->selectTable(id);
    room_->subscribeOnUpdate();
    shown_.listen(room_->newTableAddedSignal,
                  [this](const Ref<table::TableModel>& table) { view->addTable(table); });
    shown_.listen(room_->updateFriendsAtTableSignal, [this] { view->refreshList(); });
}

void PopupGameTablesViewMediator::onFailed() {
    opening_.currentTableId = 0;
    view->setShowLoadingBar(false);
    view->showEmptyContent(phrase("popups.quickGame.tables.loadError"));
}

void PopupGameTablesViewMediator::checkEmpty() {
    if (view->tablesCount() > 0) return view->hideEmptyContent();
    view->showEmptyContent(phrase("popups.quickGame.tables.empty"));
}

void PopupGameTablesViewMediator::onChosen(const Ref<table::TableModel>& table) {
    if (const auto tourney = table.as<table::TourneyTableModel>())
        return tourneyInfo->open({.model = tourney});
    popup::TableListOpening back = opening_;
    back.pokerType = pokerType_;
    back.room = &view->currentRoomType();
    back.currentTableId = table->id();
    bus->raise(table::EnterGameEvent::ENTER_GAME, table::EnterGameTablePayload::withTableModel(table),
               EntryGamePointData::of<PopupRegularGameTablesView>(popups, back));
}

void TableLists::open(const popup::TableListOpening& opening, bool hidePrevPopups) {
    opening.isTourney ? popups->showPopup<PopupTourneyGameTablesView>(opening, hidePrevPopups)
                      : popups->showPopup<PopupRegularGameTablesView>(opening, hidePrevPopups);
}
bool TableLists::isOpen() const {
    return popups->isPopupShowing<PopupRegularGameTablesView>();
}

} // namespace poker::game
