#pragma once

#include <functional>
#include <map>

#include "amqp/Connection.h"
#include "connection/messaging/IProviderClient.h"
#include "mvc/ILogger.h"

namespace poker::connection {

// Publishes requests, consumes the reply queue and binds it to topics, for one opening of the connection.
class RabbitClient final : public Object, public IProviderClient {
public:
    static constexpr const char* EXCHANGE = "zop";

    // The topic is none for what was sent to the reply queue itself.
    using Deliver = std::function<void(const amqp::Properties&, std::string_view body, const Text& topic)>;

    RabbitClient(Ref<amqp::Connection> connection, std::string replyQueue, const SendHeaders& sharedHeaders,
                 Deliver deliver, Ref<ILogger> logger);

    void send(const Ref<Request>& request) override;
    void subscribe(const Ref<TopicOperation>& subscribe) override;
    void unSubscribe(const Ref<TopicOperation>& unSubscribe) override;
    void close() override;
    bool isConnected() const override { return connection_ && connection_->isSocketConnected(); }
    SendHeaders sendHeaders() const override { return sharedHeaders_; }

private:
    class Topic;

    void onConsuming();
    void publish(Request& request);
    void open(const Ref<TopicOperation>& subscribe);

    Ref<amqp::Connection> connection_;
    std::string replyQueue_;
    const SendHeaders& sharedHeaders_;
    Deliver deliver_;
    Ref<ILogger> logger_;
    Ref<amqp::Channel> channel_;
    bool isConsuming_ = false;
    std::vector<Ref<Request>> waiting_; // for the reply queue
    std::map<std::string, Ref<Topic>> topics_;
    std::map<std::string, Ref<Topic>> ending_;
    // New subscriptions to topics that are still ending. They wait: on another channel the broker might bind
    // first, and then unbind.
    std::map<std::string, Ref<TopicOperation>> returning_;
};

} // namespace poker::connection
