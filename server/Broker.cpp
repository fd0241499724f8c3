#include "Broker.h"

#include <poll.h>

#include <cstdio>

#include "RabbitMq.h"
#include "World.h"
#include "kernel/Error.h"

namespace poker::server {

namespace {

constexpr const char* EXCHANGE = "zop";
constexpr double RETRY_MILLISECONDS = 300;
// Newer brokers warn that they will one day refuse queues that are neither durable nor exclusive.
constexpr amqp_boolean_t DURABLE = 1;
constexpr const char* DESTINATIONS[] = {"auth_provider", "billing_provider", "chat_provider",
                                        "game_provider", "media_provider",   "poker_user_provider",
                                        "user_provider"};

amqp_bytes_t bytesOf(std::string_view text) {
    return {text.size(), const_cast<char*>(text.data())};
}
std::string textOf(amqp_bytes_t bytes) {
    return {static_cast<const char*>(bytes.bytes), bytes.len};
}

std::string textOf(const amqp_field_value_t& value) {
    switch (value.kind) {
        case AMQP_FIELD_KIND_UTF8:
        case AMQP_FIELD_KIND_BYTES: return textOf(value.value.bytes);
        case AMQP_FIELD_KIND_I32: return std::to_string(value.value.i32);
        default: return "";
    }
}

} // namespace

Broker::Broker(BrokerAddress address) : address_(std::move(address)) {
    if (address_.port != 0) Loop::current().post(bind(this, &Broker::connect));
}

Broker::~Broker() {
    if (!connection_) return;
    amqp_connection_close(connection_, AMQP_REPLY_SUCCESS);
    amqp_destroy_connection(connection_);
}

void Broker::check(const char* action) {
    const amqp_rpc_reply_t reply = amqp_get_rpc_reply(connection_);
    if (reply.reply_type == AMQP_RESPONSE_NORMAL) return;
    std::string reason = reply.reply_type == AMQP_RESPONSE_LIBRARY_EXCEPTION
                             ? amqp_error_string2(reply.library_error)
                             : "the broker refused";
    if (reply.reply_type == AMQP_RESPONSE_SERVER_EXCEPTION && reply.reply.id == AMQP_CHANNEL_CLOSE_METHOD) {
        reason = textOf(static_cast<amqp_channel_close_t*>(reply.reply.decoded)->reply_text);
    }
    throw Error(std::string(action) + ": " + reason);
}

void Broker::connect() {
    connection_ = amqp_new_connection();
    try {
        amqp_socket_t* socket = amqp_tcp_socket_new(connection_);
        timeval patience{2, 0};
        if (amqp_socket_open_noblock(socket, address_.host.c_str(), address_.port, &patience) !=
            AMQP_STATUS_OK) {
            throw Error("no broker at " + address_.host + ":" + std::to_string(address_.port));
        }
        const amqp_rpc_reply_t reply =
            amqp_login(connection_, address_.virtualHost.c_str(), 0, AMQP_DEFAULT_FRAME_SIZE, 0,
                       AMQP_SASL_METHOD_PLAIN, address_.login.c_str(), address_.password.c_str());
        if (reply.reply_type != AMQP_RESPONSE_NORMAL) throw Error("the broker refuses the login");
        amqp_channel_open(connection_, 1);
        check("channel");
        declareExchange();
        for (const char* destination : DESTINATIONS) {
            const std::string queue = std::string("server.") + destination;
            amqp_queue_declare(connection_, 1, bytesOf(queue), 0, DURABLE, 0, 1, amqp_empty_table);
            check("queue");
            amqp_queue_purge(connection_, 1, bytesOf(queue));
            amqp_queue_bind(connection_, 1, bytesOf(queue), bytesOf(EXCHANGE), bytesOf(destination),
                            amqp_empty_table);
            check("binding");
            amqp_basic_consume(connection_, 1, bytesOf(queue), amqp_empty_bytes, 0, 1, 0, amqp_empty_table);
            check("consumer");
        }
    } catch (const Error& error) {
        lose(error.message());
        return;
    }
    watch_ = Loop::current().watch(amqp_get_sockfd(connection_), POLLIN, bind(this, [this] { read(); }));
    onConnected();
    read(); // what came along with the last answer
}

void Broker::lose(const std::string& reason) {
    static std::string lastReason;
    if (reason != lastReason) std::fprintf(stderr, "[server] broker: %s\n", reason.c_str());
    lastReason = reason;
    if (watch_) watch_->remove();
    watch_ = nullptr;
    amqp_destroy_connection(std::exchange(connection_, nullptr));
    Loop::current().after(RETRY_MILLISECONDS, bind(this, &Broker::connect));
}

void Broker::declareExchange() {
    amqp_exchange_declare(connection_, 1, bytesOf(EXCHANGE), bytesOf("direct"), 0, 0, 0, 0, amqp_empty_table);
    check("exchange");
}

void Broker::setExchangeOpen(bool isOpen) {
    if (isOpen) {
        declareExchange();
        for (const char* destination : DESTINATIONS) {
            amqp_queue_bind(connection_, 1, bytesOf(std::string("server.") + destination), bytesOf(EXCHANGE),
                            bytesOf(destination), amqp_empty_table);
        }
    } else {
        amqp_exchange_delete(connection_, 1, bytesOf(EXCHANGE), 0);
    }
    check("exchange");
}

void Broker::read() {
    const Ref<Broker> self(this);
    while (connection_) {
        amqp_maybe_release_buffers(connection_);
        amqp_envelope_t envelope;
        timeval now{0, 0};
        const amqp_rpc_reply_t reply = amqp_consume_message(connection_, &envelope, &now, 0);
        if (reply.reply_type != AMQP_RESPONSE_NORMAL) {
            if (reply.library_error == AMQP_STATUS_TIMEOUT) return;
            if (reply.library_error == AMQP_STATUS_UNEXPECTED_STATE) {
                amqp_frame_t frame;
                if (amqp_simple_wait_frame(connection_, &frame) == AMQP_STATUS_OK) continue;
            }
            lose("the connection is lost");
            return;
        }
        Request request;
        request.destination = textOf(envelope.routing_key);
        const amqp_basic_properties_t& properties = envelope.message.properties;
        if (properties._flags & AMQP_BASIC_CORRELATION_ID_FLAG)
            request.correlationId = textOf(properties.correlation_id);
        if (properties._flags & AMQP_BASIC_REPLY_TO_FLAG) request.replyQueue = textOf(properties.reply_to);
        if (properties._flags & AMQP_BASIC_HEADERS_FLAG) {
            for (int i = 0; i < properties.headers.num_entries; ++i) {
                const amqp_table_entry_t& entry = properties.headers.entries[i];
                request.headers[textOf(entry.key)] = textOf(entry.value);
            }
        }
        request.method = request.headers["method_name"];
        const std::string body = textOf(envelope.message.body);
        amqp_destroy_envelope(&envelope);
        Loop::current().guard([&] {
            request.body = parseJson(body);
            onRequest(request);
        });
    }
}

std::string Broker::createReplyQueue() {
    if (!connection_) throw Error("There is no broker");
    const std::string name = "client." + std::to_string(++queues_) + "." + randomName();
    // The broker deletes the queue when nobody has read it for a minute.
    amqp_table_entry_t expires{bytesOf("x-expires"), {}};
    expires.value.kind = AMQP_FIELD_KIND_I32;
    expires.value.value.i32 = 60000;
    amqp_queue_declare(connection_, 1, bytesOf(name), 0, DURABLE, 0, 0, amqp_table_t{1, &expires});
    check("reply queue");
    return name;
}

bool Broker::isRead(const std::string& queue) {
    constexpr amqp_channel_t CHANNEL = 2; // the question for a queue that is gone closes it
    if (!connection_ || queue.empty()) return false;
    amqp_channel_open(connection_, CHANNEL);
    check("channel");
    const amqp_queue_declare_ok_t* state =
        amqp_queue_declare(connection_, CHANNEL, bytesOf(queue), 1, 0, 0, 0, amqp_empty_table);
    const bool isRead = state && state->consumer_count > 0;
    if (state) {
        amqp_channel_close(connection_, CHANNEL, AMQP_REPLY_SUCCESS);
    } else {
        amqp_channel_close_ok_t closed{};
        amqp_send_method(connection_, CHANNEL, AMQP_CHANNEL_CLOSE_OK_METHOD, &closed);
    }
    Loop::current().post(bind(this, &Broker::read)); // requests that came along with the answers
    return isRead;
}

void Broker::sendToQueue(const std::string& queue, const Message& message) {
    publish("", queue, message);
}
void Broker::sendToTopic(const std::string& topic, const Message& message) {
    publish(EXCHANGE, topic, message);
}

void Broker::publish(const std::string& exchange, const std::string& routingKey, const Message& message) {
    if (!connection_) return;
    amqp_table_entry_t headers[4];
    int count = 0;
    const auto add = [&](const char* name, const std::string& value) {
        if (value.empty()) return;
        headers[count].key = bytesOf(name);
        headers[count].value.kind = AMQP_FIELD_KIND_UTF8;
        headers[count++].value.value.bytes = bytesOf(value);
    };
    add("providerName", message.provider);
    add("status", message.status);
    add("method_name", message.methodName);
    add("news_id", message.newsId);
    amqp_basic_properties_t properties{};
    properties._flags = AMQP_BASIC_CONTENT_TYPE_FLAG | AMQP_BASIC_HEADERS_FLAG;
    properties.content_type = bytesOf("application/json");
    properties.headers = {count, headers};
    if (!message.correlationId.empty()) {
        properties._flags |= AMQP_BASIC_CORRELATION_ID_FLAG;
        properties.correlation_id = bytesOf(message.correlationId);
    }
    const int result = amqp_basic_publish(connection_, 1, bytesOf(exchange), bytesOf(routingKey), 0, 0,
                                          &properties, bytesOf(message.body));
    if (result != AMQP_STATUS_OK) lose(amqp_error_string2(result));
}

} // namespace poker::server
