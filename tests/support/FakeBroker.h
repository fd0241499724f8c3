#pragma once

#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>

#include "amqp/Connection.h"

namespace poker {

// The broker's side of a connection, in the loop of the test. It agrees to everything, unless the test
// answers.
class FakeBroker : public Object {
public:
    FakeBroker() : listener_(::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        if (::bind(listener_, reinterpret_cast<sockaddr*>(&address), size) != 0 ||
            ::listen(listener_, 8) != 0)
            throw Error("The fake broker cannot listen");
        getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
        port_ = ntohs(address.sin_port);
        accepting_ = Loop::current().watch(listener_, POLLIN, poker::bind(this, &FakeBroker::accept));
    }
    ~FakeBroker() override {
        hangUp();
        ::close(listener_);
    }

    amqp::Address address() const {
        return {.host = "127.0.0.1", .port = port_, .login = "me", .password = "secret"};
    }

    // Each method as "channel class.method", and the bytes after it.
    std::vector<std::string> heard;
    std::vector<std::string> arguments;
    std::string received; // all bytes of the connection
    int count(const std::string& method) const {
        return static_cast<int>(std::count(heard.begin(), heard.end(), method));
    }

    // True when the test has answered, or wants no answer.
    std::function<bool(std::uint16_t channel, std::uint32_t method)> answer;
    std::uint16_t channelMax = 2047;
    std::uint32_t frameMax = 131072;
    std::uint16_t heartbeat = 0;

    static std::string frame(std::uint8_t type, std::uint16_t channel, std::string_view payload) {
        std::string bytes;
        amqp::Writer writer(bytes);
        writer.octet(type);
        writer.shortInt(channel);
        writer.longString(payload);
        writer.octet(0xCE);
        return bytes;
    }
    static std::string method(std::uint16_t channel, std::uint16_t classId, std::uint16_t id,
                              const std::function<void(amqp::Writer&)>& write = {}) {
        std::string payload;
        amqp::Writer writer(payload);
        writer.shortInt(classId);
        writer.shortInt(id);
        if (write) write(writer);
        return frame(1, channel, payload);
    }
    // The end of a connection (class 10, method 50) or of a channel (20, 40), and which method it answers.
    static std::string closing(std::uint16_t channel, std::uint16_t classId, std::uint16_t id, int code,
                               std::string_view text, std::uint32_t cause = 0) {
        return method(channel, classId, id, [&](amqp::Writer& writer) {
            writer.shortInt(static_cast<std::uint16_t>(code));
            writer.shortString(text);
            writer.longInt(cause);
        });
    }
    static std::string delivery(std::string_view routingKey, const Json& headers, const Text& correlationId,
                                std::string_view body, std::size_t largestPart = 100'000) {
        std::string bytes = method(1, 60, 60, [&](amqp::Writer& writer) {
            writer.shortString("tag");
            writer.longLongInt(1);
            writer.octet(0);
            writer.shortString("zop");
            writer.shortString(routingKey);
        });
        std::string header;
        amqp::Writer writer(header);
        writer.shortInt(60);
        writer.shortInt(0);
        writer.longLongInt(body.size());
        writer.shortInt(correlationId.isNone() ? 1 << 13 : 1 << 13 | 1 << 10);
        writer.table(headers);
        if (!correlationId.isNone()) writer.shortString(correlationId);
        bytes += frame(2, 1, header);
        for (; !body.empty(); body.remove_prefix(std::min(largestPart, body.size())))
            bytes += frame(3, 1, body.substr(0, largestPart));
        return bytes;
    }

    void send(std::string_view bytes) {
        while (socket_ >= 0 && !bytes.empty()) {
            const ssize_t sent = ::send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
            if (sent > 0) {
                bytes.remove_prefix(static_cast<std::size_t>(sent));
            } else if (errno == EAGAIN) {
                Loop::current().step(); // the client reads in the same loop
            } else {
                return;
            }
        }
    }
    void hangUp() {
        if (reading_) reading_->remove();
        if (socket_ >= 0) ::close(std::exchange(socket_, -1));
    }
    bool isConnected() const { return socket_ >= 0; }

private:
    void accept() {
        hangUp();
        socket_ = ::accept4(listener_, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
        received.clear();
        used_ = 0;
        reading_ = Loop::current().watch(socket_, POLLIN, poker::bind(this, &FakeBroker::read));
    }
    void read() {
        char bytes[65536];
        const ssize_t count = ::recv(socket_, bytes, sizeof bytes, 0);
        if (count <= 0) return hangUp();
        received.append(bytes, static_cast<std::size_t>(count));
        if (used_ == 0 && received.size() >= 8) {
            used_ = 8;
            if (!answer || !answer(0, 0)) greet();
        }
        while (used_ >= 8 && received.size() - used_ >= 8) {
            amqp::Reader reader(std::string_view(received).substr(used_));
            const int type = reader.octet();
            const std::uint16_t channel = reader.shortInt();
            const std::uint32_t size = reader.longInt();
            if (received.size() - used_ < size + 8) break;
            const std::string payload = received.substr(used_ + 7, size);
            used_ += size + 8;
            if (type == 1) onMethod(channel, payload);
        }
    }
    void greet() {
        send(method(0, 10, 10, [](amqp::Writer& writer) {
            writer.octet(0);
            writer.octet(9);
            writer.table(
                Json::object({{"product", "fake"}, {"capabilities", Json::object({{"basic.nack", true}})}}));
            writer.longString("PLAIN AMQPLAIN");
            writer.longString("en_US");
        }));
    }
    void onMethod(std::uint16_t channel, const std::string& payload) {
        amqp::Reader reader(payload);
        const std::uint16_t classId = reader.shortInt();
        const std::uint16_t id = reader.shortInt();
        heard.push_back(std::to_string(channel) + " " + std::to_string(classId) + "." + std::to_string(id));
        arguments.push_back(payload.substr(4));
        if (answer && answer(channel, amqp::methodId(classId, id))) return;
        switch (amqp::methodId(classId, id)) {
            case amqp::methodId(10, 11):
                return send(method(0, 10, 30, [this](amqp::Writer& writer) {
                    writer.shortInt(channelMax);
                    writer.longInt(frameMax);
                    writer.shortInt(heartbeat);
                }));
            case amqp::methodId(10, 40):
                return send(method(0, 10, 41, [](auto& writer) { writer.shortString(""); }));
            case amqp::methodId(10, 50): return send(method(0, 10, 51));
            case amqp::methodId(20, 10):
                return send(method(channel, 20, 11, [](auto& writer) { writer.longString(""); }));
            case amqp::methodId(20, 40): return send(method(channel, 20, 41));
            case amqp::methodId(60, 20):
                return send(method(channel, 60, 21, [](auto& writer) { writer.shortString("tag"); }));
            case amqp::QUEUE_BIND: return send(method(channel, 50, 21));
            case amqp::QUEUE_UNBIND: return send(method(channel, 50, 51));
            default: return;
        }
    }

    int listener_;
    int port_ = 0;
    int socket_ = -1;
    std::size_t used_ = 0;
    Ref<Registration> accepting_;
    Ref<Registration> reading_;
};

} // namespace poker
