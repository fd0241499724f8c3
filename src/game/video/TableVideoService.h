#pragma once

#include <map>

#include "kernel/EventDispatcher.h"
#include "kernel/Subject.h"
#include "mvc/DirectCommandMap.h"
#include "video/ConnectionsBundle.h"
#include "video/ITableVideoService.h"
#include "video/MediaService.h"

namespace poker::connection {
class DeviceStatusService;
}
namespace poker::foundation {
class ILocaleUtil;
}
namespace poker::player {
class UserService;
}
namespace poker::popup {
class IPromptManager;
}
namespace poker::tourney {
class SnGTourneyGameService;
}
namespace poker::video {
class CameraRequest;
class CameraService;
} // namespace poker::video

namespace poker::game {

class PlayerActionService;

// At a table with web-cams: shows the player's own camera to the others, and theirs to him. Who is away, or
// has no good line, sends and sees none.
class TableVideoService final : public Object, public video::ITableVideoService, public video::IStreamGuards {
public:
    static constexpr double CAMERA_RESTORE_TIME_OUT_SECONDS = 30;

    void postConstruct();

    video::StreamSignals& streamSignals() override { return *signals_; }
    void prepare(const Ref<PokerGameModel>& pokerGameModel,
                 const Ref<video::IStreamsBehaviourService>& behaviour) override;
    void getAllStreams() override;
    Ref<video::VideoStream> getStreamByIndex(int index) const override {
        return bundle_->getStreamByIndex(index);
    }
    void stopDelayedCheckCameraRestore() override;
    void destroy() override;
    bool streamPlayGuard(video::VideoStream& stream) override;

private:
    void followTable();
    void followStreams();
    void followConnections();

    void askForSeat(int index);
    void onStreams(const video::MediaService::Streams& found);
    bool isSeated(const video::StreamContract& contract) const;
    void addStream(const video::StreamContract& contract);
    void connectStream(const video::StreamContract& contract);
    void tryToPlay(video::VideoStream& stream);

    void onPlay(video::VideoStream& stream);
    void onError(video::VideoStream& stream, const foundation::DataError& error);
    void searchStream(int seat);
    void endSearch(int seat);
    void onCameraProblem(video::PublishStream& stream, int errorCount);
    void checkCameraRestore();
    void onClosed(const video::VideoConnection& connection);
    void callLater(const Text& url);
    void callAgain(const Text& url);
    void onQuality(bool isGood);
    void onActive(bool isActive);
    void tell(const char* phrase, const char* icon);

    Inject<Injector> injector;
    Inject<EventDispatcher> bus;
    Inject<DirectCommandMap> commands;
    Inject<ILogger> logger;
    Inject<player::UserService> users;
    Inject<PlayerActionService, LATE> actions; // needs a connection
    Inject<video::MediaService> media;
    Inject<video::CameraService> camera;
    Inject<video::CameraRequest> cameraRequest;
    Inject<connection::DeviceStatusService> device;
    Inject<popup::IPromptManager> prompts;
    Inject<tourney::SnGTourneyGameService> registration;
    Inject<foundation::ILocaleUtil> locale;

    Ref<PokerGameModel> game_; // none between tables
    Subject table_{this};
    Ref<video::IStreamsBehaviourService> quality_;
    bool isWarned_ = false; // of a bad line
    Ref<video::ConnectionsBundle> bundle_ = make<video::ConnectionsBundle>();
    Ref<video::StreamSignals> signals_ = make<video::StreamSignals>();
    // A media server.
    struct Server {
        int misses = 0; // since it has worked last
        bool isAbsenceTold = false;
        double openedAt = -1;
        Ref<Registration> nextCall;
    };
    std::map<std::string, Server> servers_; // by address
    // For a stream that the media server doesn't know.
    struct Search {
        int tries = 0;
        Ref<Registration> next;
    };
    std::map<int, Search> searches_; // by seat
    Ref<Registration> cameraCheck_;
};

} // namespace poker::game
