#pragma once

#include <set>

#include "kernel/Subject.h"
#include "video/ConnectionsBundle.h"
#include "video/MediaService.h"

namespace poker::video {

// The web-cams of all tables, as long as the lobby shows them. Nobody is there twice.
class LobbyVideoService final : public Object {
public:
    Signal<> openConnectionSignal; // everything that there was is connected
    Signal<const Ref<Error>&> openConnectionErrorSignal;
    // One more connection works: all streams that there are.
    Signal<const std::vector<Ref<VideoStream>>&> addAllStreamsSignal;
    // Of those, "added" tells only what can play at once.
    StreamSignals& streamSignals() const noexcept { return *signals_; }

    void postConstruct();
    std::size_t streamsCount() const { return bundle_->streamsCount(); }
    void openConnections();
    // They are kept for the next opening.
    void closeConnections();
    void disposeConnections();

    Maybe<StreamContract> getStreamAdditionalDataByName(const Text& name) const;
    // As soon as its connection works.
    void playStreamByName(const Text& name);
    void stopStreamByName(const Text& name);

private:
    void onNewStreams(const StreamContractWrapper* found);
    void onConnected(const VideoConnection& connection);
    void addStreams(MediaService::Streams found);
    void addStream(const StreamContract& contract);
    void stopOpening();

    Inject<Injector> injector;
    Inject<ILogger> logger;
    Inject<MediaService> media;
    Inject<connection::MediaProvider, LATE> provider;
    Ref<ConnectionsBundle> bundle_ = make<ConnectionsBundle>();
    Ref<StreamSignals> signals_ = make<StreamSignals>();
    Subject opening_{this};
    std::set<std::string> wanted_; // names of the streams that are to play
    bool isListening_ = false;
    bool isSubscribed_ = false;
};

} // namespace poker::video
