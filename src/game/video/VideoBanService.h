#pragma once

#include "connection/messaging/Builders.h"
#include "kernel/EventDispatcher.h"
#include "mvc/ILogger.h"
#include "mvc/Injector.h"
#include "video/ITableVideoService.h"
#include "video/IVideoBanNotice.h"

namespace poker::connection {
class MediaProvider;
class PokerUserProvider;
} // namespace poker::connection
namespace poker::foundation {
class ILocaleUtil;
}
namespace poker::player {
class UserApplicationModel;
class UserService;
} // namespace poker::player
namespace poker::popup {
class IPromptManager;
}
namespace poker::tourney {
class SnGTourneyGameService;
}
namespace poker::video {
struct BanVideoGameContract;
}

namespace poker::game {

class CurrentGame;
class IBuyInPopup;
class SeatRequest;

// What moderators say about cameras. Who is banned leaves his seat.
class VideoBanService final : public Object, public video::IVideoBanService, public video::IVideoBanNotice {
public:
    void start() override;
    void bannedForGame() override;
    void onPlayerBanned(const Text& globalUserId) override;

private:
    void onBanned(const video::BanVideoGameContract* ban);
    void onBanCancelled(const Json*);
    void warnOn(connection::ListenerBuilder push, const char* phrase);
    void warn(const Text& text);

    Inject<ILogger> logger;
    Inject<EventDispatcher> bus;
    Inject<CurrentGame> current;
    Inject<SeatRequest> seats;
    Inject<IBuyInPopup> buyIn;
    Inject<tourney::SnGTourneyGameService> registration;
    Inject<player::UserApplicationModel> user;
    Inject<player::UserService> users;
    Inject<popup::IPromptManager> prompts;
    Inject<foundation::ILocaleUtil> locale;
    Inject<connection::MediaProvider, LATE> media;
    Inject<connection::PokerUserProvider, LATE> news;
};

} // namespace poker::game
