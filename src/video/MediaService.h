#pragma once

#include "connection/messaging/Builders.h"
#include "mvc/ILogger.h"
#include "mvc/Injector.h"
#include "video/records/StreamContract.h"

namespace poker::connection {
class MediaProvider;
}

namespace poker::video {

// Which media server brings whom: only the game server knows.
class MediaService final : public Object {
public:
    using Streams = std::vector<StreamContract>;

    // Of a whole table; asks up to three times.
    Promise<Streams> getStreamByTableId(int tableId);
    // Of one seat. Sent after a second: its player has only just sat down.
    Promise<Streams> getStreamByPlayerIndex(int index, int tableId);
    // At all tables.
    Promise<Streams> getAllActiveStreams();
    // The player's own camera is on.
    void announceVideoStream(const StreamContract& stream);
    // Reasons are "obscene_gesture", "spam" and "porn"; the picture is a PNG in Base64.
    void claimVideoUser(const Text& globalUserId, int tableId, const Text& reason, const Text& screenshot);

private:
    using Question = std::function<connection::RequestBuilder()>;
    void ask(const Question& question, int tries, const Ref<Deferred<Streams>>& answer);
    Promise<Streams> ask(const Question& question, int tries = 1);
    connection::Responder<> logged(const char* what);

    Inject<ILogger> logger;
    Inject<connection::MediaProvider, LATE> provider;
};

} // namespace poker::video
