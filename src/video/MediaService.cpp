#include "video/MediaService.h"

#include "connection/providers/MediaProvider.h"

namespace poker::video {

using connection::OperationError;

Promise<MediaService::Streams> MediaService::getStreamByTableId(int tableId) {
    return ask([this, tableId] { return provider->getStreamByTableId(tableId).timeOut(30); }, 3);
}
Promise<MediaService::Streams> MediaService::getStreamByPlayerIndex(int index, int tableId) {
    return ask([this, index, tableId] {
        return provider->getStreamByPlayerIndex(index, tableId).delay(1).timeOut(30);
    });
}
Promise<MediaService::Streams> MediaService::getAllActiveStreams() {
    return ask([this] { return provider->getAllActiveStreams().timeOut(5); });
}

Promise<MediaService::Streams> MediaService::ask(const Question& question, int tries) {
    const auto answer = make<Deferred<Streams>>();
    ask(question, tries, answer);
    return answer->promise();
}

void MediaService::ask(const Question& question, int tries, const Ref<Deferred<Streams>>& answer) {
    const auto fail = [this, question, tries, answer](const Ref<Error>& error) {
        logger->error("streams: {0}", error);
        tries > 1 ? ask(question, tries - 1, answer) : answer->reject(error);
    };
    question()
        .addResponder<StreamContractWrapper>(
            {bind(this,
                  [answer](const StreamContractWrapper* found) {
                      if (found && !found->streams.isNone()) return answer->resolve(found->streams);
                      answer->reject(make<Error>("The answer has no streams"));
                  }),
             bind(this, [fail](const OperationError& error) { fail(make<OperationError>(error)); }),
             bind(this, [fail] { fail(make<Error>("Time out")); })})
        .execute();
}

void MediaService::announceVideoStream(const StreamContract& stream) {
    provider->announceVideoStream(asJson(stream))
        .addResponder(logged("announceVideoStream"))
        .timeOut(10)
        .execute();
}

void MediaService::claimVideoUser(const Text& globalUserId, int tableId, const Text& reason,
                                  const Text& screenshot) {
    provider->claimVideoUser(globalUserId, tableId, reason, screenshot)
        .addResponder(logged("claimVideoUser"))
        .execute();
}

connection::Responder<> MediaService::logged(const char* what) {
    return {{},
            bind(this, [this, what](const OperationError& error) { logger->error("{0}: {1}", what, error); }),
            bind(this, [this, what] { logger->error("{0}: time out", what); })};
}

} // namespace poker::video
