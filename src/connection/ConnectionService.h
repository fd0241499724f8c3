#pragma once

#include <map>

#include "amqp/Connection.h"
#include "connection/ConnectionEvent.h"
#include "connection/messaging/Provider.h"
#include "connection/transport/RabbitClient.h"
#include "kernel/EventDispatcher.h"
#include "mvc/Injector.h"

namespace poker::connection {

// The one way to the game server. It lives for the whole run, as do the providers and the headers that all
// requests share; each connect brings a new connection under them.
class ConnectionService : public EventDispatcher {
public:
    // Logs every operation and every delivery.
    static inline bool DEBUG = false;

    // Throws a ConnectionError when there is a connection already. An attempt that is still under way is
    // dropped.
    void connect(amqp::Address address, const std::string& replyQueue);
    // Everything that waits for the server fails.
    void disconnect();

    // Can be injected from now on. A second provider of the same name is refused.
    template <class P>
    void addProvider(const Ref<P>& provider) {
        add(provider);
        injector_->map<P>().toValue(provider);
    }
    Ref<Provider> getProvider(std::string_view name) const;
    template <class P>
    Ref<P> getProvider() const {
        return getProvider(P::NAME).template as<P>();
    }
    bool hasProvider(std::string_view name) const { return static_cast<bool>(getProvider(name)); }

    SendHeaders& sendHeaders() noexcept { return sendHeaders_; }
    // Whole seconds until a connection must be open; 0 waits for ever.
    void setConnectionTimeOutSeconds(double seconds) noexcept { timeOutSeconds_ = seconds; }
    // True as soon as the socket is connected, while the broker still negotiates.
    bool isConnected() const { return connection_ && connection_->isSocketConnected(); }
    void setLogger(const Ref<ILogger>& logger);

    // Nobody hears of it any more.
    void preDestroy();

    // What the providers send through; none before the first opening.
    Ref<IProviderClient> client;

private:
    void add(const Ref<Provider>& provider);
    void dropConnection();
    void disconnectProviders();
    void onOpened();
    void onFailed(const Ref<Error>& error);
    void onTimeOut();
    void onMessage(const amqp::Properties& properties, std::string_view body, const Text& topic);

    Inject<Injector> injector_;
    Ref<ILogger> logger_ = foundation::NullLogger::instance();
    std::map<std::string, Ref<Provider>, std::less<>> providers_;
    SendHeaders sendHeaders_;
    Ref<amqp::Connection> connection_;
    std::string replyQueue_;
    double timeOutSeconds_ = 0;
    Ref<Registration> timeOut_;
};

} // namespace poker::connection
