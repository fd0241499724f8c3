#pragma once

#include "connection/messaging/Responder.h"
#include "foundation/commands/ExecuteLimitCommand.h"
#include "mvc/ILogger.h"

namespace poker::connection {

// A command that makes a request, and tries again when it fails, up to its limit. Subclasses send the request
// in executeInternal():
//
//     void executeInternal() override { users->getMobileVersion(responder(), 5); }
template <class T = Json>
class RequestCommand : public foundation::ExecuteLimitCommand {
protected:
    // For the service that sends the request. What a handler throws counts as a failed try: nobody waits for
    // ever.
    Responder<T> responder() {
        return {bind(this, [this](const T* answer) { tryTo([&] { onResult(answer); }); }),
                bind(this, [this](const OperationError& error) { tryTo([&] { onError(error); }); }),
                bind(this, [this] { tryTo([&] { onTimeOut(); }); })};
    }

    virtual void onResult(const T* answer) = 0;
    // Without a connection no other try is made.
    virtual void onError(const OperationError& error) {
        logger->error("error: {0}", error.text());
        if (error.isConnectionError()) {
            dispatchComplete(false, failure());
        } else {
            dispatchFail(failure());
        }
    }
    virtual void onTimeOut() {
        logger->error("time out");
        dispatchFail(failure());
    }
    // What the command carries when it has failed.
    virtual Any failure() const { return {}; }

    Inject<ILogger> logger;

private:
    template <class Work>
    void tryTo(Work work) {
        if (canceled()) return;
        Ref<Error> error;
        try {
            work();
        } catch (...) {
            if (!isRunning()) throw; // the command has ended: whoever heard of it has failed
            error = currentError();
        }
        if (!error) return;
        logger->error("The answer could not be handled: {0}", error->text());
        dispatchFail(failure());
    }
};

} // namespace poker::connection
