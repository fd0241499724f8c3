#include "connection/transport/RabbitClient.h"

namespace poker::connection {

namespace {
OperationError refusal(const amqp::ChannelClose& close, std::uint32_t method, int id) {
    return OperationError(close.method == method ? id : OperationError::UNKNOWN_ERROR, close.text);
}
} // namespace

// One topic that the reply queue is bound to, on a channel of its own: the broker ends the channel when it
// refuses.
class RabbitClient::Topic final : public Object {
public:
    Topic(amqp::Connection& connection, std::string queue, Ref<TopicOperation> subscribe)
        : channel_(connection.openChannel()), queue_(std::move(queue)), subscribe_(std::move(subscribe)) {
        channel_->opened.add(bind(this, &Topic::onOpened));
        channel_->closed.add(bind(this, &Topic::onClosed));
    }

    // Calls back once the topic's channel is no longer needed.
    void end(const Ref<TopicOperation>& unSubscribe, Callback<> onEnded) {
        unSubscribe_ = unSubscribe;
        subscribe_ = nullptr;
        onEnded_ = std::move(onEnded);
        if (isDead_) {
            finish(); // the broker knows nothing of it any more
        } else if (channel_->isOpen()) {
            channel_->unbind(queue_, EXCHANGE, unSubscribe->destination(), bind(this, &Topic::finish));
        }
    }

private:
    void onOpened() {
        if (!subscribe_) return finish();
        channel_->bind(queue_, EXCHANGE, subscribe_->destination(), bind(this, [this] {
                           // The subscription has succeeded: if the channel ends later, it must not fail.
                           if (const auto subscribe = std::exchange(subscribe_, nullptr))
                               subscribe->onComplete();
                       }));
    }
    void onClosed(const amqp::ChannelClose& close) {
        isDead_ = true;
        if (const Ref<TopicOperation> unSubscribe = std::exchange(unSubscribe_, nullptr)) {
            unSubscribe->onError(refusal(close, amqp::QUEUE_UNBIND, OperationError::ERROR_STATUS));
            onEnded_();
        } else if (const Ref<TopicOperation> subscribe = std::exchange(subscribe_, nullptr)) {
            subscribe->onError(refusal(close, amqp::QUEUE_BIND, OperationError::ERROR_SUBSCRIBE));
        }
    }
    void finish() {
        const Ref<Topic> self(this);
        if (!isDead_) channel_->close();
        if (const Ref<TopicOperation> unSubscribe = std::exchange(unSubscribe_, nullptr))
            unSubscribe->onComplete();
        onEnded_();
    }

    Ref<amqp::Channel> channel_;
    std::string queue_;
    Ref<TopicOperation> subscribe_;
    Ref<TopicOperation> unSubscribe_;
    Callback<> onEnded_;
    bool isDead_ = false;
};

RabbitClient::RabbitClient(Ref<amqp::Connection> connection, std::string replyQueue,
                           const SendHeaders& sharedHeaders, Deliver deliver, Ref<ILogger> logger)
    : connection_(std::move(connection)),
      replyQueue_(std::move(replyQueue)),
      sharedHeaders_(sharedHeaders),
      deliver_(std::move(deliver)),
      logger_(std::move(logger)),
      channel_(connection_->openChannel()) {
    channel_->closed.add(bind(this, [this](const amqp::ChannelClose& close) {
        // Requests end by their time-outs.
        isConsuming_ = false;
        logger_->error("The broker ends the request channel: {0} {1}", close.code, close.text);
    }));
    // At once: requests wait for it, and their time runs.
    channel_->consume(replyQueue_, bind(this, &RabbitClient::onConsuming),
                      bind(this, [this](const amqp::Delivery& delivery) {
                          const Text topic =
                              delivery.routingKey == replyQueue_ ? Text() : Text(delivery.routingKey);
                          deliver_(delivery.properties, delivery.body, topic);
                      }));
}

void RabbitClient::onConsuming() {
    isConsuming_ = true;
    for (const Ref<Request>& request : std::exchange(waiting_, {}))
        publish(*request);
}

void RabbitClient::send(const Ref<Request>& request) {
    if (isConsuming_) {
        publish(*request);
    } else {
        waiting_.push_back(request);
    }
}

void RabbitClient::publish(Request& request) {
    if (request.isDisposed()) return; // it ended while it waited
    request.onSent();
    channel_->publish(EXCHANGE, request.destination(),
                      {.contentType = "application/json",
                       .headers = request.headers().getHeaders(),
                       .correlationId = request.correlationID(),
                       .replyTo = replyQueue_},
                      toJson(request.message()));
}

void RabbitClient::subscribe(const Ref<TopicOperation>& subscribe) {
    const std::string& name = subscribe->destination();
    if (topics_.contains(name) || returning_.contains(name))
        return subscribe->onError(OperationError(OperationError::ALREADY_SUBSCRIBE));
    if (ending_.contains(name)) {
        returning_[name] = subscribe;
    } else {
        open(subscribe);
    }
}

void RabbitClient::open(const Ref<TopicOperation>& subscribe) {
    Ref<Topic> topic;
    try {
        topic = make<Topic>(*connection_, replyQueue_, subscribe);
    } catch (const Error& error) { // no channel is free
        return subscribe->onError(OperationError(OperationError::UNKNOWN_ERROR, error.message()));
    }
    topics_[subscribe->destination()] = topic;
}

void RabbitClient::unSubscribe(const Ref<TopicOperation>& unSubscribe) {
    const std::string& name = unSubscribe->destination();
    if (returning_.erase(name) > 0) return unSubscribe->onComplete();
    const auto found = topics_.find(name);
    if (found == topics_.end()) return;
    const Ref<Topic> topic = found->second;
    topics_.erase(found);
    ending_[name] = topic;
    topic->end(unSubscribe, bind(this, [this, name] {
                   ending_.erase(name);
                   if (const auto next = returning_.extract(name)) open(next.mapped());
               }));
}

void RabbitClient::close() {
    endSubscriptions();
    waiting_.clear();
    topics_.clear();
    ending_.clear();
    returning_.clear();
    connection_ = nullptr;
}

} // namespace poker::connection
