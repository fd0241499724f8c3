#include "HttpServer.h"

#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include "kernel/Error.h"

namespace poker::server {

namespace {

constexpr std::size_t LONGEST_HEAD = 64 * 1024;

std::string unescape(std::string_view text) {
    std::string plain;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '%' && i + 2 < text.size()) {
            plain += static_cast<char>(std::strtol(std::string(text.substr(i + 1, 2)).c_str(), nullptr, 16));
            i += 2;
        } else {
            plain += text[i] == '+' ? ' ' : text[i];
        }
    }
    return plain;
}

HttpRequest parse(std::string_view target) {
    HttpRequest request;
    const std::size_t question = target.find('?');
    request.path = unescape(target.substr(0, question));
    if (question == std::string_view::npos) return request;
    std::string_view rest = target.substr(question + 1);
    while (!rest.empty()) {
        const std::string_view pair = rest.substr(0, rest.find('&'));
        const std::size_t equals = pair.find('=');
        const std::string_view value = equals == std::string_view::npos ? "" : pair.substr(equals + 1);
        request.query[unescape(pair.substr(0, equals))] = unescape(value);
        rest.remove_prefix(std::min(rest.size(), pair.size() + 1));
    }
    return request;
}

} // namespace

// Lives until its answer has gone out: the server keeps it.
struct HttpServer::Connection : Object {
    Connection(HttpServer* owner, int descriptor) : server(owner), socket(descriptor) {
        watch = Loop::current().watch(socket, POLLIN, bind(this, &Connection::read));
    }
    ~Connection() override {
        watch->remove();
        ::close(socket);
    }

    void read() {
        char buffer[4096];
        const ssize_t count = ::read(socket, buffer, sizeof buffer);
        if (count > 0) head.append(buffer, static_cast<std::size_t>(count));
        if (count <= 0 || head.size() > LONGEST_HEAD) {
            end();
        } else if (head.find("\r\n\r\n") != std::string::npos) {
            answer();
        }
    }

    void answer() {
        HttpResponse response;
        const std::size_t start = head.find(' ') + 1;
        try {
            if (head.starts_with("GET ")) {
                response = server->handler_(
                    parse(std::string_view(head).substr(start, head.find(' ', start) - start)));
            } else {
                response.status = 405;
            }
        } catch (...) {
            response = {500, "text/plain", currentError()->what()};
        }
        out = "HTTP/1.1 " + std::to_string(response.status) + " -\r\nContent-Type: " + response.contentType +
              "\r\nContent-Length: " + std::to_string(response.body.size()) +
              "\r\nConnection: close\r\n\r\n" + response.body;
        if (response.isCut) out.resize(out.size() - response.body.size() / 2);
        isWaiting = response.delay > 0;
        watch->remove();
        // Whoever doesn't want to wait any longer closes the line.
        watch = Loop::current().watch(socket, isWaiting ? POLLIN : POLLOUT,
                                      bind(this, isWaiting ? &Connection::end : &Connection::write));
        if (isWaiting && response.delay < HttpResponse::NEVER)
            Loop::current().after(response.delay, bind(this, &Connection::release));
    }

    void release() {
        if (!std::exchange(isWaiting, false)) return;
        watch->remove();
        watch = Loop::current().watch(socket, POLLOUT, bind(this, &Connection::write));
    }

    void write() {
        const ssize_t count = ::send(socket, out.data(), out.size(), MSG_NOSIGNAL | MSG_DONTWAIT);
        if (count > 0) out.erase(0, static_cast<std::size_t>(count));
        if (count <= 0 || out.empty()) end();
    }

    void end() { server->connections_.erase(socket); }

    HttpServer* server;
    int socket;
    Ref<Registration> watch;
    std::string head;
    std::string out;
    bool isWaiting = false;
};

HttpServer::HttpServer(int port, Handler handler)
    : handler_(std::move(handler)),
      listener_(make<Listener>(
          port, bind(this, [this](int socket) { connections_[socket] = make<Connection>(this, socket); }))) {}

HttpServer::~HttpServer() = default;

void HttpServer::release() {
    for (const auto& [socket, connection] : connections_)
        connection->release();
}

} // namespace poker::server
