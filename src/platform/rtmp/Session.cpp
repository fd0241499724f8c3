#include "rtmp/Session.h"

#include <algorithm>

#include "kernel/BigEndian.h"

namespace poker::rtmp {

namespace {

constexpr char VERSION = 3;
constexpr std::size_t GREETING = 1536;
constexpr std::uint32_t OUR_CHUNK_SIZE = 16'384;
constexpr std::uint32_t LARGEST_MESSAGE = 2 << 20;
constexpr std::size_t MOST_CHUNK_STREAMS = 64;
constexpr std::uint32_t LONG_TIME = 0xFFFFFF; // stands for one that needs four bytes
constexpr std::uint64_t PING = 6, PONG = 7;

std::uint32_t number(std::string_view bytes) {
    return static_cast<std::uint32_t>(fromBigEndian(bytes));
}

std::string reversed(std::string_view text) {
    return {text.rbegin(), text.rend()};
}

// Messages of a kind follow each other on one chunk stream.
char chunkStream(MessageType type) {
    switch (type) {
        case MessageType::COMMAND: return 3;
        case MessageType::DATA: return 4;
        case MessageType::AUDIO: return 5;
        case MessageType::VIDEO: return 6;
        default: return 2;
    }
}

} // namespace

Session::Session(Side side) {
    if (side == Side::CLIENT) greet();
}

void Session::greet() {
    hasGreeted_ = true;
    output_ += VERSION;
    output_.append(GREETING, '\0'); // a time, zeros and any bytes
}

bool Session::readGreeting(std::string_view& bytes) {
    if (state_ == State::GREETING) {
        if (!bytes.empty() && bytes[0] != VERSION)
            throw WireError("The greeting is of version " + std::to_string(static_cast<int>(bytes[0])));
        if (bytes.size() < 1 + GREETING) return false;
        if (!hasGreeted_) greet();
        output_ += bytes.substr(1, GREETING);
        bytes.remove_prefix(1 + GREETING);
        state_ = State::ECHO;
    }
    if (bytes.size() < GREETING) return false;
    bytes.remove_prefix(GREETING);
    state_ = State::OPEN;
    write({.type = MessageType::CHUNK_SIZE, .body = toBigEndian(OUR_CHUNK_SIZE, 4)});
    return true;
}

std::vector<Message> Session::receive(std::string_view bytes) {
    std::vector<Message> messages;
    received_ += static_cast<std::uint32_t>(bytes.size());
    unread_ += bytes;
    std::string_view rest = unread_;
    if (isOpen() || readGreeting(rest)) {
        while (readChunk(rest, messages)) {
        }
    }
    unread_.erase(0, unread_.size() - rest.size());
    if (window_ > 0 && received_ - acknowledged_ >= window_ / 2) {
        acknowledged_ = received_;
        write({.type = MessageType::ACKNOWLEDGED, .body = toBigEndian(received_, 4)});
    }
    return messages;
}

bool Session::readChunk(std::string_view& bytes, std::vector<Message>& messages) {
    std::string_view rest = bytes;
    const auto has = [&](std::size_t count) { return rest.size() >= count; };
    const auto take = [&](std::size_t count) {
        const std::string_view taken = rest.substr(0, count);
        rest.remove_prefix(count);
        return taken;
    };

    if (!has(1)) return false;
    const std::uint32_t first = number(take(1));
    const std::uint32_t format = first >> 6;
    std::uint32_t id = first & 63;
    if (id < 2) { // one or two more bytes have it
        if (!has(id + 1)) return false;
        id = 64 + number(reversed(take(id + 1)));
    }
    constexpr std::size_t HEADERS[] = {11, 7, 3, 0};
    if (!has(HEADERS[format])) return false;

    const auto known = incoming_.find(id);
    if (known == incoming_.end() && (format != 0 || incoming_.size() == MOST_CHUNK_STREAMS))
        throw WireError(format != 0 ? "A chunk continues what never began" : "Too many chunk streams");
    const bool isNew = known == incoming_.end() || known->second.body.empty() || format != 3;
    Header header = known == incoming_.end() ? Header() : known->second.header;
    std::uint32_t time = 0;
    if (format < 3) {
        time = number(take(3));
        header.hasLongTime = time == LONG_TIME;
    }
    if (format < 2) {
        header.length = number(take(3));
        header.type = static_cast<std::uint8_t>(number(take(1)));
    }
    if (format < 1) header.stream = number(reversed(take(4)));
    if (header.hasLongTime) {
        if (!has(4)) return false;
        const std::uint32_t longTime = number(take(4));
        if (format < 3) time = longTime;
    }
    if (format < 3) header.delta = time;
    if (isNew) header.time = format == 0 ? time : header.time + header.delta;
    if (header.length > LARGEST_MESSAGE)
        throw WireError("A message of " + std::to_string(header.length) + " bytes; at most " +
                        std::to_string(LARGEST_MESSAGE) + " are taken");

    const std::size_t missing = header.length - (isNew ? 0 : known->second.body.size());
    const std::size_t size = std::min<std::size_t>(chunkSize_, missing);
    if (!has(size)) return false;
    Incoming& message = incoming_[id];
    message.header = header;
    if (isNew) message.body.clear();
    message.body += take(size);
    bytes = rest;
    if (size < missing) return true;
    Message whole{.type = static_cast<MessageType>(header.type),
                  .stream = header.stream,
                  .time = header.time,
                  .body = std::exchange(message.body, {})};
    if (!handle(whole)) messages.push_back(std::move(whole));
    return true;
}

bool Session::handle(const Message& message) {
    const std::string_view body = message.body;
    switch (message.type) {
        case MessageType::CHUNK_SIZE:
            chunkSize_ = number(body.substr(0, 4)) & 0x7FFFFFFF;
            if (chunkSize_ == 0) throw WireError("Chunks without bytes");
            return true;
        case MessageType::ABORT:
            if (const auto found = incoming_.find(number(body.substr(0, 4))); found != incoming_.end())
                found->second.body.clear();
            return true;
        case MessageType::WINDOW: window_ = number(body.substr(0, 4)); return true;
        case MessageType::ACKNOWLEDGED: return true;
        case MessageType::CONTROL:
            if (body.size() == 6 && number(body.substr(0, 2)) == PING)
                write({.type = MessageType::CONTROL,
                       .body = toBigEndian(PONG, 2) + std::string(body.substr(2))});
            return true;
        default: return false;
    }
}

void Session::write(const Message& message) {
    const char stream = chunkStream(message.type);
    const bool hasLongTime = message.time >= LONG_TIME;
    const std::string longTime = hasLongTime ? toBigEndian(message.time, 4) : "";
    output_ += stream;
    output_ += toBigEndian(hasLongTime ? LONG_TIME : message.time, 3);
    output_ += toBigEndian(message.body.size(), 3);
    output_ += static_cast<char>(message.type);
    output_ += reversed(toBigEndian(message.stream, 4));
    output_ += longTime;
    // Until the other side knows better, chunks are small.
    const std::size_t size = message.type == MessageType::CHUNK_SIZE ? 128 : OUR_CHUNK_SIZE;
    std::string_view rest = message.body;
    output_ += rest.substr(0, size);
    while (rest.size() > size) {
        rest.remove_prefix(size);
        output_ += static_cast<char>(3 << 6 | stream);
        output_ += longTime;
        output_ += rest.substr(0, size);
    }
}

} // namespace poker::rtmp
