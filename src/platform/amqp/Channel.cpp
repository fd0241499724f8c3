#include "amqp/Connection.h"

namespace poker::amqp {

namespace {

enum Method : std::uint32_t {
    CHANNEL_OPEN_OK = methodId(20, 11),
    CHANNEL_FLOW = methodId(20, 20),
    CHANNEL_FLOW_OK = methodId(20, 21),
    CHANNEL_CLOSE = methodId(20, 40),
    CHANNEL_CLOSE_OK = methodId(20, 41),
    QUEUE_BIND_OK = methodId(50, 21),
    QUEUE_UNBIND_OK = methodId(50, 51),
    BASIC_CONSUME = methodId(60, 20),
    BASIC_CONSUME_OK = methodId(60, 21),
    BASIC_PUBLISH = methodId(60, 40),
    BASIC_RETURN = methodId(60, 50),
    BASIC_DELIVER = methodId(60, 60),
};

constexpr std::uint8_t HEADER_FRAME = 2;
constexpr std::uint8_t BODY_FRAME = 3;
constexpr std::size_t FRAME_OVERHEAD = 8;
constexpr std::uint16_t BASIC_CLASS = 60;

enum PropertyFlag : std::uint16_t {
    CONTENT_TYPE = 1 << 15,
    CONTENT_ENCODING = 1 << 14,
    HEADERS = 1 << 13,
    DELIVERY_MODE = 1 << 12,
    PRIORITY = 1 << 11,
    CORRELATION_ID = 1 << 10,
    REPLY_TO = 1 << 9,
};

std::string bindingOf(const std::string& queue, const std::string& exchange, const std::string& topic) {
    std::string arguments;
    Writer writer(arguments);
    writer.shortInt(0);
    writer.shortString(queue);
    writer.shortString(exchange);
    writer.shortString(topic);
    return arguments;
}

} // namespace

void Channel::send(std::uint32_t method, const std::string& arguments) {
    if (canSend_ && connection_) connection_->sendMethod(number_, method, arguments);
}

void Channel::consume(const std::string& queue, Callback<> onReady, Callback<const Delivery&> onDelivery) {
    std::string arguments;
    Writer writer(arguments);
    writer.shortInt(0);
    writer.shortString(queue);
    writer.shortString("");
    writer.octet(1 << 1); // no-ack
    writer.table(Json::object());
    onDelivery_ = std::move(onDelivery);
    waiting_.push_back(std::move(onReady));
    send(BASIC_CONSUME, arguments);
}

void Channel::bind(const std::string& queue, const std::string& exchange, const std::string& topic,
                   Callback<> onBound) {
    std::string arguments = bindingOf(queue, exchange, topic);
    Writer(arguments).octet(0);
    Writer(arguments).table(Json::object());
    waiting_.push_back(std::move(onBound));
    send(QUEUE_BIND, arguments);
}

void Channel::unbind(const std::string& queue, const std::string& exchange, const std::string& topic,
                     Callback<> onUnbound) {
    std::string arguments = bindingOf(queue, exchange, topic);
    Writer(arguments).table(Json::object());
    waiting_.push_back(std::move(onUnbound));
    send(QUEUE_UNBIND, arguments);
}

void Channel::close() {
    if (isClosing_ || !connection_) return;
    std::string arguments;
    Writer writer(arguments);
    writer.shortInt(200);
    writer.shortString("");
    writer.longInt(0);
    send(CHANNEL_CLOSE, arguments);
    isClosing_ = canSend_;
    isOpen_ = canSend_ = false;
}

void Channel::publish(std::string_view exchange, std::string_view routingKey, const Properties& properties,
                      std::string_view body) {
    if (!isOpen_ || !connection_) return;
    std::string arguments;
    Writer writer(arguments);
    writer.shortInt(0);
    writer.shortString(exchange);
    writer.shortString(routingKey);
    writer.octet(0);

    std::string header;
    Writer head(header);
    head.shortInt(BASIC_CLASS);
    head.shortInt(0);
    head.longLongInt(body.size());
    std::uint16_t flags = DELIVERY_MODE | PRIORITY;
    if (!properties.contentType.isNone()) flags |= CONTENT_TYPE;
    if (!properties.headers.isNone()) flags |= HEADERS;
    if (!properties.correlationId.isNone()) flags |= CORRELATION_ID;
    if (!properties.replyTo.isNone()) flags |= REPLY_TO;
    head.shortInt(flags);
    if (flags & CONTENT_TYPE) head.shortString(properties.contentType);
    if (flags & HEADERS) head.table(properties.headers);
    head.octet(1); // not persistent
    head.octet(0);
    if (flags & CORRELATION_ID) head.shortString(properties.correlationId);
    if (flags & REPLY_TO) head.shortString(properties.replyTo);

    // Nothing goes out before everything is written: half a message would end the connection.
    connection_->sendMethod(number_, BASIC_PUBLISH, arguments);
    connection_->sendFrame(HEADER_FRAME, number_, header);
    const std::size_t most = connection_->largestFrame_ - FRAME_OVERHEAD;
    for (; !body.empty(); body.remove_prefix(std::min(most, body.size())))
        connection_->sendFrame(BODY_FRAME, number_, body.substr(0, most));
}

void Channel::answered() {
    if (waiting_.empty()) throw WireError("An answer to nothing on channel " + std::to_string(number_));
    const Callback<> answered = std::move(waiting_.front());
    waiting_.pop_front();
    answered();
}

void Channel::onMethod(std::uint32_t method, Reader& arguments) {
    if (expected_ != Expected::METHOD) throw WireError("A method in the middle of a message");
    switch (method) {
        case CHANNEL_OPEN_OK:
            isOpen_ = true;
            opened.dispatch();
            return;
        case CHANNEL_FLOW: {
            std::string agreed;
            Writer(agreed).octet(arguments.octet());
            send(CHANNEL_FLOW_OK, agreed);
            return;
        }
        case CHANNEL_CLOSE: {
            const int code = arguments.shortInt();
            const std::string text(arguments.shortString());
            const std::uint32_t cause = arguments.longInt();
            isOpen_ = canSend_ = false;
            waiting_.clear();
            closed.dispatch({code, text, cause});
            return;
        }
        case QUEUE_BIND_OK:
        case QUEUE_UNBIND_OK:
        case BASIC_CONSUME_OK: answered(); return;
        case BASIC_DELIVER:
            arguments.shortString(); // consumer
            arguments.longLongInt(); // delivery
            arguments.octet();       // redelivered
            arguments.shortString(); // exchange
            routingKey_ = arguments.shortString();
            isWanted_ = true;
            expected_ = Expected::HEADER;
            return;
        case BASIC_RETURN:
            isWanted_ = false;
            expected_ = Expected::HEADER;
            return;
        default:
            throw WireError("Unexpected method " + std::to_string(method >> 16) + "." +
                            std::to_string(method & 0xFFFF));
    }
}

void Channel::onContentHeader(Reader& header) {
    if (expected_ != Expected::HEADER) throw WireError("A message that nobody announced");
    header.shortInt(); // class
    header.shortInt();
    missing_ = header.longLongInt();
    if (missing_ > Connection::LARGEST_MESSAGE)
        throw WireError("A message of " + std::to_string(missing_) + " bytes");
    const std::uint16_t flags = header.shortInt();
    properties_ = {};
    if (flags & CONTENT_TYPE) properties_.contentType = header.shortString();
    if (flags & CONTENT_ENCODING) header.shortString();
    if (flags & HEADERS) properties_.headers = header.table();
    if (flags & DELIVERY_MODE) header.octet();
    if (flags & PRIORITY) header.octet();
    if (flags & CORRELATION_ID) properties_.correlationId = header.shortString();
    if (flags & REPLY_TO) properties_.replyTo = header.shortString();
    body_.clear();
    expected_ = Expected::BODY;
    if (missing_ == 0) finishDelivery({});
}

void Channel::onBody(std::string_view part) {
    if (expected_ != Expected::BODY || part.size() > missing_)
        throw WireError("More of a message than it announced");
    missing_ -= part.size();
    if (missing_ == 0 && body_.empty()) return finishDelivery(part); // it came in one piece
    body_ += part;
    if (missing_ == 0) finishDelivery(body_);
}

void Channel::finishDelivery(std::string_view body) {
    expected_ = Expected::METHOD;
    if (isWanted_) onDelivery_({routingKey_, properties_, body});
}

} // namespace poker::amqp
