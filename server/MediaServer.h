#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "FaceClip.h"
#include "Listener.h"
#include "Script.h"
#include "rtmp/Session.h"

namespace poker::server {

// Brings web-cams from their owners to all who watch. Only those get in who know its secret.
class MediaServer : public Object {
public:
    // The client knows it by its setting "mediaSecret".
    static constexpr const char* SECRET = "local-media-key!";

    // Port 0: any free one. Before each answer it asks how a test wants it: "media/connect", "media/token",
    // "media/play", "media/publish", and "media/video" for each picture that is passed on.
    explicit MediaServer(int port, std::function<Script(const std::string& step)> script = {});
    ~MediaServer() override;

    // Different applications are different connections for a client.
    std::string url(const std::string& application = "live") const {
        return "rtmp://127.0.0.1:" + std::to_string(listener_->port()) + "/" + application;
    }

    // Whether a stream of that name may be published and played; whoever plays it too early waits for it.
    // Without an answer all may.
    std::function<bool(const std::string& name)> isKnown;

    // A computer player's camera: whoever plays the name sees him sway. None ends it.
    void showFace(const std::string& name, const std::string& photoFile);

    // Ends all connections.
    void hangUp();
    // Sends what was held back.
    void release();
    std::size_t numConnections() const noexcept { return lines_.size(); }

private:
    struct Line;
    // What comes from one camera.
    struct Channel {
        Line* publisher = nullptr;
        std::uint32_t stream = 0; // of the publisher
        rtmp::Message metaData;
        rtmp::Message parameters; // a decoder needs them first
    };

    struct Face {
        std::shared_ptr<const FaceClip> clip;
        std::size_t next = 0;
    };

    void steer(const std::string& step, Line& line, std::function<void(Line&, bool isRefused)> answer);
    void publish(Line& line, std::uint32_t stream, const std::string& name);
    void unpublish(const Line& line, std::uint32_t stream);
    void play(Line& line, std::uint32_t stream, const std::string& name);
    void passOn(Line& line, const rtmp::Message& message);
    void show(const std::string& name, const rtmp::Message& message);
    void startFace(const std::string& name, const std::shared_ptr<const FaceClip>& clip);
    void moveFaces();
    template <class Tell>
    void tellPlayers(const std::string& name, const Tell& tell);

    std::function<Script(const std::string& step)> script_;
    std::map<int, Ref<Line>> lines_; // by socket
    std::map<std::string, Channel> channels_;
    std::map<std::string, Face> faces_;                            // by stream
    std::map<std::string, std::shared_ptr<const FaceClip>> clips_; // by photo, made once
    Ref<Timer> faceTimer_ = make<Timer>(1000.0 / FaceClip::FPS);
    std::vector<std::function<void()>> held_;
    Ref<Listener> listener_;
};

} // namespace poker::server
