#include "game/flow/SeatRequest.h"

#include "connection/IKeepAliveService.h"
#include "foundation/format/DateTimeFormatter.h"
#include "foundation/locale/ILocaleUtil.h"
#include "game/PokerGameModel.h"
#include "game/flow/SeatEvents.h"
#include "game/video/StreamsBehaviourService.h"
#include "player/user/UserApplicationModel.h"
#include "popup/IPromptManager.h"
#include "table/GameEvent.h"
#include "video/CameraRequest.h"
#include "video/CameraService.h"

namespace poker::game {

using popup::PromptIcon;

void SeatRequest::sitDown(const Ref<PokerGameModel>& game, int seat) {
    if (!game->isGameValid()) return;
    if (game->table().video()) {
        if (!camera->isCameraAvailable())
            return cameraRequest->ask(bind(this, [this, game, seat] { sitDown(game, seat); }));
        if (refuseBanned() || refuseSlowConnection()) return;
    }
    if (game->places().hasPlace(seat) && game->places().getPlaceByIndex(seat)->isFree()) {
        bus->raise(table::GameEvent::ON_TAKE_PLACE, TakePlace{.placeIndex = seat, .pokerGameModel = game});
    }
}

bool SeatRequest::refuseBanned() {
    if (!user->videoBan.bannedForVideoBoard()) return false;
    tellBan();
    return true;
}

void SeatRequest::tellBan() {
    const player::BanVideoModel& ban = user->videoBan;
    const std::string end = foundation::DateTimeFormatter::format(*ban.tillDate(), "short", "short");
    const Text reason = locale->getPhrase("view.chat.reasonsViolation." + ban.banReasonTag());
    prompts->showPrompt(locale->getPhrase("prompt.videoBan.reasonBannedForVideoBoard", {end, reason}),
                        PromptIcon::WARNING);
}

bool SeatRequest::refuseSlowConnection() {
    if (!StreamsBehaviourService::isSlow(*keepAlive)) return false;
    prompts->showPrompt(locale->getPhrase("prompt.videoConnectionSitWarning"), PromptIcon::WARNING);
    return true;
}

} // namespace poker::game
