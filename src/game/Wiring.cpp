#include "foundation/Wiring.h"

#include "foundation/events/ApplicationEvent.h"
#include "game/GameService.h"
#include "game/PlayerActionService.h"
#include "game/PlayerEvent.h"
#include "game/flow/BuyInQuestion.h"
#include "game/flow/EnterGameCommand.h"
#include "game/flow/Interruption.h"
#include "game/flow/LeaveGameCommand.h"
#include "game/flow/RestoreGame.h"
#include "game/flow/SeatCommands.h"
#include "game/flow/SeatRequest.h"
#include "game/flow/TakePlaceCommand.h"
#include "game/lists/PopupGameTablesViewMediator.h"
#include "game/panel/ActionPanelViewMediator.h"
#include "game/panel/ActionPanelViews.h"
#include "game/popups/BuyInPopup.h"
#include "game/popups/PopupBuyInViewMediator.h"
#include "game/popups/PopupRebuyViewMediator.h"
#include "game/screen/GameRoomMediator.h"
#include "game/screen/GameSidePanelViewMediator.h"
#include "game/screen/GameViewMediator.h"
#include "game/screen/PanelTourneyInfoView.h"
#include "game/screen/Screenshot.h"
#include "game/video/TableVideoService.h"
#include "game/video/VideoBanService.h"
#include "game/view/GameObjectDescriptor.h"
#include "game/view/TableViewMediator.h"
#include "game/view/chips/ChipsContainerMediator.h"
#include "game/view/pots/BankViewMediator.h"
#include "game/view/pots/BoardCardsComponentMediator.h"
#include "game/view/seats/PlaceViewMediator.h"
#include "game/view/seats/PlayerGiftsMediator.h"
#include "game/view/seats/PlayerMenu.h"
#include "game/view/seats/VideoPlaceView.h"
#include "game/view/seats/VideoPlaceViewMediator.h"
#include "table/GameEvent.h"
#include "tourney/TourneyComingGuards.h"

namespace poker::game {

using foundation::ApplicationEvent;
using table::GameEvent;

void dressCards(theme::Look& look);
void dressGame(theme::Look& look);

void wire(foundation::Wiring& to) {
    to.classes.singletons<Interruption, CurrentGame, GameService, PlayerActionService, PlayerMenu,
                          SeatRequest, TableEntryLock, VideoBanService>();
    to.classes.map<BuyInQuestion>().toNew();
    to.classes.map<IBuyInPopup>().toSingleton<BuyInPopup>();
    to.classes.map<popup::Window<popup::TableListOpening>>().toSingleton<TableLists>();
    to.classes.map<video::ITableVideoService>().toSingleton<TableVideoService>();
    to.classes.map<video::IVideoBanNotice>().toSame<VideoBanService>();
    to.classes.map<video::IVideoBanService>().toSame<VideoBanService>();
    to.classes.map<IGameObjectDescriptor>().toSingleton<GameObjectDescriptor>();

    to.events.map(table::EnterGameEvent::ENTER_GAME)
        .toCommand<EnterGameCommand>()
        .withGuards<TableEntryIsOpenGuard, tourney::TourneyIsComingGuard>();
    to.events.map(ApplicationEvent::LEAVE_GAME)
        .toCommand<LeaveGameCommand>()
        .withGuards<TableEntryIsOpenGuard, NeedCurrentPokerGameGuard>();
    to.events.map(GameEvent::ON_TAKE_PLACE)
        .toCommand<TakePlaceCommand>()
        .oneAtATime()
        .withGuards<tourney::TakePlaceIsTourneyComingGuard, NeedCameraGuard>();
    to.events.map(GameEvent::ON_RESTORE_RESERVED_PLACE)
        .toCommand<TakePlaceCommand>()
        .oneAtATime()
        .withGuards<NeedCameraGuard>();
    to.events.map(GameEvent::ON_LEAVE_PLACE).toCommand<LeavePlaceCommand>();
    to.events.map(GameEvent::FORCE_LEAVE_PLACE).toCommand<ForceLeavePlace>();
    to.events.map(GameEvent::RESTORE_GAME_AFTER_RECONNECT).toCommand<RestoreGameCommand>();
    to.events.map(PlayerEvent::PLAYER_DO_ACTION).toCommand<DoPlayerActionCommand>();
    to.events.map(ApplicationEvent::TAKE_SCREENSHOT).toCommand<TakeScreenshotCommand>();

    to.views.map<GameRoom>().toMediator<GameRoomMediator>();
    to.views.map<GameView>().toMediator<GameViewMediator>();
    to.views.map<GameSidePanelView>().toMediator<GameSidePanelViewMediator>();
    to.views.map<PanelTourneyInfoView>().toMediator<PanelTourneyInfoViewMediator>();
    to.views.map<IActionPanelView>().toMediator<ActionPanelViewMediator>();
    to.views.map<PopupBuyInView>().toMediator<PopupBuyInViewMediator>();
    to.views.map<PopupRebuyView>().toMediator<PopupRebuyViewMediator>();
    to.views.map<PopupRegularGameTablesView>().toMediator<PopupGameTablesViewMediator>();
    to.views.map<TableView>().toMediator<TableViewMediator>();
    to.views.map<BankView>().toMediator<BankViewMediator>();
    to.views.map<BoardCardsComponent>().toMediator<BoardCardsComponentMediator>();
    to.views.map<PlaceView>().toMediator<PlayerGiftsMediator>();
    to.views.map<PlaceView>().toMediator<PlaceViewMediator>();
    to.views.map<IVideoPlaceView>().also<VideoPlaceView>().toMediator<VideoPlaceViewMediator>();
    to.looks.add(dressCards);
    to.views.map<ChipsContainer>().toMediator<ChipsContainerMediator>();
    to.looks.add(dressGame);
}

} // namespace poker::game
