#include "game/video/VideoBanService.h"

#include "connection/providers/MediaProvider.h"
#include "connection/providers/PokerUserProvider.h"
#include "foundation/locale/ILocaleUtil.h"
#include "foundation/text/StringUtil.h"
#include "foundation/time/TimeUtil.h"
#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "game/flow/IBuyInPopup.h"
#include "game/flow/SeatRequest.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserService.h"
#include "popup/IPromptManager.h"
#include "table/GameEvent.h"
#include "tourney/SnGTourneyGameService.h"
#include "video/records/VideoBanContracts.h"

namespace poker::game {

void VideoBanService::start() {
    media->bannedForVideoBoard().addResultHandler(bind(this, &VideoBanService::onBanned)).execute();
    media->cancelVideoBan().addResultHandler(bind(this, &VideoBanService::onBanCancelled)).execute();
    warnOn(media->leaveGameVideoListener(), "prompt.videoBan.waitingLeaveGame");
    warnOn(news->warningVideoBanUserListener(), "prompt.videoBan.warningBannedForVideoBoard3");
    warnOn(news->warningNoFaceVideoListener(), "prompt.videoBan.warningNoFaceForVideoBoard");
}

void VideoBanService::warnOn(connection::ListenerBuilder push, const char* phrase) {
    push.addResultHandler<Json>(bind(this, [this, phrase](const Json*) { warn(locale->getPhrase(phrase)); }))
        .execute();
}

void VideoBanService::warn(const Text& text) {
    prompts->showPrompt(text, popup::PromptIcon::WARNING);
}

void VideoBanService::onBanned(const video::BanVideoGameContract* ban) {
    const bool isWarning = !ban || ban->banEndDate.empty();
    if (!isWarning) {
        user->videoBan.set(foundation::TimeUtil::parseDateFromISO8601(ban->banEndDate), ban->banReasonTag);
        seats->tellBan();
    } else {
        warn(locale->getPhrase(ban ? "prompt.videoBan.warningBannedForVideoBoard1"
                                   : "prompt.videoBan.warningBannedForVideoBoard2"));
    }
    registration->withdrawBanned(isWarning);
    const Ref<PokerGameModel> game = current->get();
    if (!game || !game->isGameValid() || !game->table().video()) return;
    buyIn->close();
    bannedForGame();
}

void VideoBanService::onBanCancelled(const Json*) {
    user->videoBan.cancel();
}

void VideoBanService::bannedForGame() {
    const Ref<PokerGameModel> game = current->get();
    if (game && game->isGameValid() && game->mePokerPlayerIsSitting())
        bus->raise(table::GameEvent::ON_LEAVE_PLACE, game);
}

void VideoBanService::onPlayerBanned(const Text& globalUserId) {
    const auto player = users->getOrCreateUserBaseModel(globalUserId);
    if (!player) return logger->error("User not found, {0}", globalUserId);
    player->getAvatarModel().then(bind(this, [this, player] {
        constexpr std::size_t LONGEST = 20;
        warn(locale->getPhrase("prompt.videoBan.leaveGameBan",
                               {foundation::truncate(player->nickName(), LONGEST)}));
    }));
}

} // namespace poker::game
