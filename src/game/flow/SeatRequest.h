#pragma once

#include "kernel/EventDispatcher.h"
#include "mvc/Injector.h"

namespace poker::connection {
class IKeepAliveService;
}
namespace poker::foundation {
class ILocaleUtil;
}
namespace poker::player {
class UserApplicationModel;
}
namespace poker::popup {
class IPromptManager;
}
namespace poker::video {
class CameraRequest;
class CameraService;
} // namespace poker::video

namespace poker::game {

class PokerGameModel;

// The player wants to sit down. At a table with web-cams he has to be seen without delay, and may be banned.
class SeatRequest final : public Object {
public:
    // Raises "on_take_place", or says why not. A seat that is gone or taken by now is left alone.
    void sitDown(const Ref<PokerGameModel>& game, int seat);
    // Whether the player may not sit at tables with web-cams. He is told until when, and why.
    bool refuseBanned();
    void tellBan();
    // The same for a line that is too slow for live pictures.
    bool refuseSlowConnection();

private:
    Inject<EventDispatcher> bus;
    Inject<player::UserApplicationModel> user;
    Inject<connection::IKeepAliveService> keepAlive;
    Inject<video::CameraService> camera;
    Inject<video::CameraRequest> cameraRequest;
    Inject<popup::IPromptManager> prompts;
    Inject<foundation::ILocaleUtil> locale;
};

} // namespace poker::game
