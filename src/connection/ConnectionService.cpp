/*
 * Keeps one broker connection at a time beneath a lasting set of providers. A successful connect
 * leads to onOpened, which makes the client that providers send through; deliveries then arrive in
 * onMessage and go to the provider named in their headers. Failure and disconnect end what the
 * providers wait for, and the outcome is raised as a ConnectionEvent.
 */
#include "connection/ConnectionService.h"

#include <cmath>

#include "foundation/logging/Redaction.h"
#include "foundation/text/StringUtil.h"

namespace poker::connection {

// A null logger becomes the NullLogger, so the logging calls need no check. Providers added later
// get theirs in add.
void ConnectionService::setLogger(const Ref<ILogger>& logger) {
    logger_ = logger ? logger : foundation::NullLogger::instance();
    for (const auto& [name, provider] : providers_)
        provider->logger = logger_;
}

// Both checks come before dropConnection, so a refused call leaves the present connection or
// attempt untouched.
void ConnectionService::connect(amqp::Address address, const std::string& replyQueue) {
    if (isConnected()) throw ConnectionError();
    if (!foundation::StringUtil::isTextValid(replyQueue))
        throw ArgumentError("Reply queue is not valid: " + replyQueue);
    dropConnection();
    logger_->debug("Connection adapter connect, server: {0}", address.host);
    replyQueue_ = replyQueue;
    connection_ = make<amqp::Connection>(std::move(address));
    // The handlers are in place before start, so an early outcome isn't missed.
    connection_->opened.add(bind(this, &ConnectionService::onOpened));
    connection_->failed.add(bind(this, &ConnectionService::onFailed));
    connection_->start();
    // Fractions are cut off: 2.9 gives 2000 ms, while 0.9 sets no timer at all.
    if (timeOutSeconds_ >= 1)
        timeOut_ = Loop::current().after(std::floor(timeOutSeconds_) * 1000,
                                         bind(this, &ConnectionService::onTimeOut));
}

void ConnectionService::dropConnection() {
    if (timeOut_) timeOut_->remove();
    timeOut_ = nullptr;
    // The member is emptied and the handlers are removed before close, so closing on purpose isn't
    // reported as a failure.
    if (const Ref<amqp::Connection> connection = std::exchange(connection_, nullptr)) {
        connection->opened.removeAll();
        connection->failed.removeAll();
        connection->close();
    }
}

void ConnectionService::disconnect() {
    logger_->info("disconnect");
    dropConnection();
    if (client) client->close();
    disconnectProviders();
}

void ConnectionService::preDestroy() {
    dropConnection();
    if (client) client->close();
    for (const auto& [name, provider] : providers_)
        provider->endOperations();
}

// Walks a copy, so a provider that is added by a handler during the loop doesn't disturb it.
void ConnectionService::disconnectProviders() {
    for (const auto& [name, provider] : std::map(providers_))
        provider->disconnect();
}

void ConnectionService::add(const Ref<Provider>& provider) {
    if (hasProvider(provider->name()))
        throw ArgumentError("Provider '" + provider->name() + "', already added.");
    // Reads the member at each call, so after a reconnect the provider gets the new client without
    // being told.
    provider->clientFactory = [this] { return client; };
    provider->logger = logger_;
    provider->operationFailed.add(bind(this, [this](const OperationError& error) {
        raise(ConnectionEvent::OPERATION_ERROR, error.clone());
    }));
    providers_[provider->name()] = provider;
}

Ref<Provider> ConnectionService::getProvider(std::string_view name) const {
    const auto found = providers_.find(name);
    return found == providers_.end() ? nullptr : found->second;
}

void ConnectionService::onOpened() {
    logger_->info("session open");
    if (timeOut_) timeOut_->remove();
    sendHeaders_.setMessageType(SendHeaders::MSG_TYPE_REQUEST);
    client = make<RabbitClient>(
        connection_, replyQueue_, sendHeaders_,
        [this](const amqp::Properties& properties, std::string_view body, const Text& topic) {
            onMessage(properties, body, topic);
        },
        logger_);
    // Raised last, so that listeners can send at once through the new client.
    raise(ConnectionEvent::CONNECTED);
}

void ConnectionService::onFailed(const Ref<Error>& error) {
    logger_->error("connectionError: {0}", error->message());
    if (timeOut_) timeOut_->remove();
    // Waiting operations end before ERROR is raised; a listener that connects again starts with
    // none of them pending.
    disconnectProviders();
    raise(ConnectionEvent::ERROR);
}

void ConnectionService::onTimeOut() {
    // The attempt goes on: those who still listen may yet hear that it has succeeded.
    logger_->warn("connectionTimeOut");
    raise(ConnectionEvent::TIME_OUT);
}

void ConnectionService::onMessage(const amqp::Properties& properties, std::string_view body,
                                  const Text& topic) {
    const Text name = properties.headers["providerName"].text();
    if (const Ref<Provider> provider = getProvider(name)) {
        if (DEBUG) {
            logger_->debug("onMessageDeliver, providerName: {0}, props: {1}, body: {2}, routing: {3}", name,
                           foundation::redacted(toJson(properties.headers)),
                           foundation::redacted(std::string(body)), topic);
        }
        return provider->onMessage(properties, body, topic);
    }
    logger_->fatal("Provider not found. props: {0}, stream: {1}",
                   foundation::redacted(toJson(properties.headers)), foundation::redacted(std::string(body)));
    // An unknown name doesn't throw. The event carries the name, the headers and the topic, but
    // not the body.
    raise(ConnectionEvent::PROVIDER_NOT_FOUND,
          Json::object({{"providerName", name}, {"properties", properties.headers}, {"routing", topic}}));
}

} // namespace poker::connection
