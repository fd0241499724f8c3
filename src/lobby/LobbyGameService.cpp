#include "lobby/LobbyGameService.h"

#include "foundation/errors/Errors.h"
#include "foundation/events/EnterGameEvent.h"
#include "foundation/events/GameEvent.h"
#include "foundation/format/DateTimeFormatter.h"
#include "foundation/locale/ILocaleUtil.h"
#include "foundation/platform/EnvironmentUtil.h"
#include "foundation/platform/SystemUtil.h"
#include "game/PokerGameModel.h"
#include "game/flow/SeatEvents.h"
#include "player/user/UserApplicationModel.h"
#include "popup/IPopupManager.h"
#include "table/EnterGameTablePayload.h"
#include "table/GameRoomService.h"
#include "video/CameraService.h"

namespace poker::lobby {

using foundation::EnterGameEvent;
using popup::PromptIcon;
using table::VideoType;

void LobbyGameService::postConstruct() {
    if (foundation::EnvironmentUtil::isPoker3()) {
        room_ = rooms->getOrCreateRoomModel<table::WebCamPokerRoomModel>({.videoType = VideoType::IS_VIDEO});
    } else {
        room_ = rooms->getOrCreateRoomModel({.videoType = VideoType::ANY});
    }
}

table::RoomModel::Load LobbyGameService::getTables(double chipsAmount, int tableCount, bool fromCache) {
    current_ = 0;
    room_->depositAvailable = chipsAmount;
    return room_->getBudgetTables(chipsAmount, tableCount, fromCache);
}

int LobbyGameService::turnTo(int index) {
    const int count = tablesCount();
    current_ = index >= count ? 0 : index < 0 ? count - 1 : index;
    return count == 0 ? 0 : room_->tables()[static_cast<std::size_t>(current_)]->id();
}

void LobbyGameService::enterGame(int tableId, int seatIndex) {
    const auto entry = make<EnterGameEvent::GameDeferred>();
    if (seatIndex >= 0) {
        entry->promise().then(bind(
            this, [this, seatIndex](const Ref<game::PokerGameModel>& game) { sitDown(game, seatIndex); }));
    }
    bus->raise(EnterGameEvent::ENTER_GAME, table::EnterGameTablePayload::withTableID(tableId),
               Ref<game::EntryGamePointData>(), entry);
}

void LobbyGameService::sitDown(const Ref<game::PokerGameModel>& game, int seat) {
    if (!game->isGameValid()) return;
    if (game->table().video()) {
        if (!camera->isCameraAvailable()) return askForCamera(game, seat);
        if (user->videoBan.bannedForVideoBoard()) {
            const std::string end =
                foundation::DateTimeFormatter::format(*user->videoBan.tillDate(), "short", "short");
            const Text reason =
                locale->getPhrase("view.chat.reasonsViolation." + user->videoBan.banReasonTag());
            return prompts->showPrompt(
                locale->getPhrase("prompt.videoBan.reasonBannedForVideoBoard", {end, reason}),
                PromptIcon::WARNING);
        }
    }
    if (game->places().hasPlace(seat) && game->places().getPlaceByIndex(seat)->isFree()) {
        bus->raise(foundation::GameEvent::ON_TAKE_PLACE,
                   game::TakePlace{.placeIndex = seat, .pokerGameModel = game});
    }
}

void LobbyGameService::askForCamera(const Ref<game::PokerGameModel>& game, int seat) {
    bool mayExist = true;
    try {
        mayExist = camera->isCameraExists();
    } catch (const foundation::PermissionError&) {
        // nobody knows before it is allowed
    }
    if (!mayExist) {
        const bool isApplication = foundation::SystemUtil::isAppRuntime();
        return prompts->showPrompt(
            locale->getPhrase(isApplication ? "Errors.errorMsgNoCamera" : "Errors.errorMsgNoWebCamera"),
            PromptIcon::WARNING);
    }
    camera->requestPermission().then(bind(this, [this, game, seat](bool isGranted) {
        if (isGranted) return sitDown(game, seat);
        prompts->showPrompt(locale->getPhrase("Errors.errorCameraPermission"), PromptIcon::INFO);
    }));
}

} // namespace poker::lobby
