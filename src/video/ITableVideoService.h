#pragma once

#include "kernel/Object.h"

namespace poker::game {
class PokerGameModel;
}

namespace poker::video {

struct StreamSignals;
class VideoStream;

// Watches the quality of the connection for the streams of a table.
class IStreamsBehaviourService {
public:
    virtual ~IStreamsBehaviourService() = default;
    virtual bool connected() const = 0;
    virtual void start() = 0;
    virtual void stop() = 0;
    virtual void destroy() = 0;
};

// The web-cams of the open table.
class ITableVideoService {
public:
    virtual ~ITableVideoService() = default;
    virtual StreamSignals& streamSignals() = 0;
    // From now on it follows this table. Without a behaviour it takes its own.
    virtual void prepare(const Ref<game::PokerGameModel>& pokerGameModel,
                         const Ref<IStreamsBehaviourService>& behaviour = {}) = 0;
    // Asks the server for the streams of the table.
    virtual void getAllStreams() = 0;
    // Of a seat; none when it has none.
    virtual Ref<VideoStream> getStreamByIndex(int index) const = 0;
    // The player has left his seat: his camera needs no second look.
    virtual void stopDelayedCheckCameraRestore() = 0;
    // Closes every media connection of the table.
    virtual void destroy() = 0;
};

class IVideoBanService {
public:
    virtual ~IVideoBanService() = default;
    // Listens to the server's video bans.
    virtual void start() = 0;
    // Takes the player off the open table.
    virtual void bannedForGame() = 0;
};

} // namespace poker::video
