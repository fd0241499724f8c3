#pragma once

#include <arpa/inet.h>
#include <fcntl.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <string>
#include <vector>

#include "kernel/Loop.h"

namespace poker {

// A web server on this machine, run by the loop of the test.
//
//     HttpServer server;
//     server.answer = [](const HttpServer::Request&) { return HttpServer::reply("queue-1"); };
//     http->send({.url = server.url("/lookup")}, ...);
class HttpServer : public Object {
public:
    struct Request {
        std::string line; // "GET /lookup?realm=VK HTTP/1.1"
        std::string headers;
        std::string body;
    };

    static std::string reply(const std::string& body, const std::string& status = "200 OK",
                             const std::string& headers = "") {
        return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n" +
               headers + "Connection: close\r\n\r\n" + body;
    }

    HttpServer() : socket_(::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0)) {
        address_.sin_family = AF_INET;
        address_.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address_;
        if (bind(socket_, reinterpret_cast<sockaddr*>(&address_), size) != 0 || listen(socket_, 16) != 0)
            throw Error("The test's web server finds no port");
        getsockname(socket_, reinterpret_cast<sockaddr*>(&address_), &size);
        Loop::current().watch(socket_, POLLIN, poker::bind(this, &HttpServer::onConnection));
    }
    ~HttpServer() override {
        connections.clear();
        close(socket_);
    }

    std::string url(const std::string& path) const {
        return "http://127.0.0.1:" + std::to_string(ntohs(address_.sin_port)) + path;
    }

    // What is sent back, to the letter; nothing keeps the client waiting.
    std::function<std::string(const Request& request)> answer = [](const Request&) { return reply(""); };
    std::vector<Request> requests;

    struct Connection : Object {
        explicit Connection(int descriptor) : socket(descriptor) {}
        ~Connection() override { close(socket); }
        int socket;
        std::string received;
        std::string toSend;
        Ref<Registration> watch;
    };
    std::vector<Ref<Connection>> connections;

private:
    void onConnection() {
        const int socket = accept4(socket_, nullptr, nullptr, SOCK_NONBLOCK);
        if (socket < 0) return;
        connections.push_back(make<Connection>(socket));
        wait(*connections.back(), POLLIN, &HttpServer::receive);
    }
    void wait(Connection& connection, short flags, void (HttpServer::*work)(Connection&)) {
        if (connection.watch) connection.watch->remove();
        connection.watch = Loop::current().watch(
            connection.socket, flags, poker::bind(this, [this, work, weak = Weak<Connection>(&connection)] {
                if (const Ref<Connection> ready = weak.lock()) (this->*work)(*ready);
            }));
    }
    void end(Connection& connection) {
        connection.watch->remove();
        std::erase(connections, &connection);
    }

    void receive(Connection& connection) {
        char bytes[65536];
        const ssize_t count = read(connection.socket, bytes, sizeof bytes);
        if (count <= 0) return end(connection);
        std::string& text = connection.received;
        text.append(bytes, static_cast<std::size_t>(count));
        const std::size_t headersEnd = text.find("\r\n\r\n");
        if (headersEnd == std::string::npos) return;
        const std::size_t lineEnd = text.find("\r\n");
        Request request{text.substr(0, lineEnd), text.substr(lineEnd, headersEnd - lineEnd + 2),
                        text.substr(headersEnd + 4)};
        const std::size_t length = request.headers.find("Content-Length: ");
        if (length != std::string::npos &&
            request.body.size() < std::stoul(request.headers.substr(length + 16)))
            return;
        text.clear();
        requests.push_back(request);
        connection.toSend = answer(request);
        if (!connection.toSend.empty()) wait(connection, POLLOUT, &HttpServer::send);
    }
    void send(Connection& connection) {
        std::string& text = connection.toSend;
        const ssize_t count = ::send(connection.socket, text.data(), text.size(), MSG_NOSIGNAL);
        if (count > 0) text.erase(0, static_cast<std::size_t>(count));
        if (count <= 0 || text.empty()) end(connection);
    }

    int socket_;
    sockaddr_in address_{};
};

} // namespace poker
