#pragma once

#include <map>
#include <string>

#include "kernel/Callback.h"
#include "kernel/Json.h"
#include "kernel/Loop.h"

struct amqp_connection_state_t_;

namespace poker::server {

// One message of a client.
struct Request {
    std::string destination; // the provider's routing key
    std::string method;
    std::string correlationId;
    std::string replyQueue;
    std::map<std::string, std::string> headers;
    Json body;
};

struct BrokerAddress {
    std::string host = "127.0.0.1";
    int port = 5674; // 0: no broker, the operations are called directly
    std::string virtualHost = "/poker";
    std::string login;
    std::string password;
};

// The server's side of the message broker. Calls block: the broker is on this machine. When the broker goes
// away it is looked for until it is back.
class Broker : public Object {
public:
    explicit Broker(BrokerAddress address);
    ~Broker() override;

    Callback<const Request&> onRequest;
    Callback<> onConnected;

    bool isConnected() const noexcept { return connection_ != nullptr; }

    // A queue for one client's answers and pushes; it goes when the client has gone.
    std::string createReplyQueue();
    // Whether a client listens there.
    bool isRead(const std::string& queue);

    // Headers of the message besides the content; a status makes it an answer, a method name a push.
    struct Message {
        std::string provider;
        std::string correlationId;
        std::string status;
        std::string methodName;
        std::string newsId; // of news, which may be sent twice
        std::string body;
    };
    void sendToQueue(const std::string& queue, const Message& message);
    // To every client that has bound its queue to the topic.
    void sendToTopic(const std::string& topic, const Message& message);

    // Without the exchange every binding is refused.
    void setExchangeOpen(bool isOpen);

private:
    void connect();
    void lose(const std::string& reason);
    void read();
    void publish(const std::string& exchange, const std::string& routingKey, const Message& message);
    void check(const char* action);
    void declareExchange();

    BrokerAddress address_;
    amqp_connection_state_t_* connection_ = nullptr;
    Ref<Registration> watch_;
    std::uint64_t queues_ = 0;
};

} // namespace poker::server
