#pragma once

#include "connection/records/AuthData.h"
#include "kernel/Promise.h"
#include "kernel/SnapshotList.h"
#include "kernel/Subject.h"
#include "mvc/ILogger.h"
#include "mvc/Injector.h"

namespace poker {
class HttpCall;
class HttpClient;
struct HttpResponse;
} // namespace poker
namespace poker::foundation {
class ApplicationProperties;
}
namespace poker::social {
class ISocialService;
}
namespace poker::connection {
class ConnectionEvent;
class ConnectionService;
} // namespace poker::connection

namespace poker::session {

// Finds the player's reply queue and opens the connection to the game server.
class RemoteService : public Object {
public:
    // Asks the server's lookup for the name of the reply queue, and waits so many milliseconds.
    Promise<Text> prepareRemoteService(const connection::AuthData& authData, double timeOut);
    // Needs the reply queue. The first connection brings the providers.
    Promise<> connect();
    // Also an attempt that is under way.
    void disconnect();
    // Milliseconds that a look-up or a connection may take.
    double timeOut() const;

private:
    void onLookup(HttpResponse& answer);
    void onConnected();
    void onConnectionFailed(connection::ConnectionEvent& event);
    void giveUp(const Ref<Error>& error);
    template <class... Providers>
    void addProviders();

    Inject<foundation::ApplicationProperties> properties;
    Inject<connection::ConnectionService> connection;
    Inject<social::ISocialService> social;
    Inject<ILogger> logger;
    Inject<Injector> injector;
    Inject<HttpClient> http;

    Text replyQueue_;
    Ref<HttpCall> lookup_;
    Ref<Deferred<Text>> lookupEnd_;
    Ref<Deferred<>> connectEnd_;
    Subject attempt_{this};
};

} // namespace poker::session
