#include "game/flow/SeatRequest.h"

#include "foundation/errors/Errors.h"
#include "foundation/events/GameEvent.h"
#include "foundation/format/DateTimeFormatter.h"
#include "foundation/locale/ILocaleUtil.h"
#include "foundation/platform/SystemUtil.h"
#include "game/PokerGameModel.h"
#include "game/flow/SeatEvents.h"
#include "player/user/UserApplicationModel.h"
#include "popup/IPopupManager.h"
#include "video/CameraService.h"

namespace poker::game {

using popup::PromptIcon;

void SeatRequest::sitDown(const Ref<PokerGameModel>& game, int seat) {
    if (!game->isGameValid()) return;
    if (game->table().video()) {
        if (!camera->isCameraAvailable()) return askForCamera(game, seat);
        if (refuseBanned()) return;
    }
    if (game->places().hasPlace(seat) && game->places().getPlaceByIndex(seat)->isFree()) {
        bus->raise(foundation::GameEvent::ON_TAKE_PLACE,
                   TakePlace{.placeIndex = seat, .pokerGameModel = game});
    }
}

bool SeatRequest::refuseBanned() {
    const player::BanVideoModel& ban = user->videoBan;
    if (!ban.bannedForVideoBoard()) return false;
    const std::string end = foundation::DateTimeFormatter::format(*ban.tillDate(), "short", "short");
    const Text reason = locale->getPhrase("view.chat.reasonsViolation." + ban.banReasonTag());
    prompts->showPrompt(locale->getPhrase("prompt.videoBan.reasonBannedForVideoBoard", {end, reason}),
                        PromptIcon::WARNING);
    return true;
}

void SeatRequest::askForCamera(const Ref<PokerGameModel>& game, int seat) {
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

} // namespace poker::game
