#include "Listener.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include "kernel/Error.h"

namespace poker::server {

Listener::Listener(int port, Callback<int> onConnection)
    : onConnection_(std::move(onConnection)), socket_(::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
    const int yes = 1;
    setsockopt(socket_, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(static_cast<std::uint16_t>(port));
    if (::bind(socket_, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0 ||
        ::listen(socket_, 64) != 0) {
        ::close(socket_);
        throw Error("Port " + std::to_string(port) + " is taken");
    }
    socklen_t size = sizeof address;
    getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size);
    port_ = ntohs(address.sin_port);
}

Listener::~Listener() {
    if (watch_) watch_->remove();
    ::close(socket_);
}

void Listener::open() {
    if (!watch_) watch_ = Loop::current().watch(socket_, POLLIN, poker::bind(this, &Listener::accept));
}

void Listener::accept() {
    const int socket = ::accept4(socket_, nullptr, nullptr, SOCK_CLOEXEC);
    if (socket >= 0) onConnection_(socket);
}

} // namespace poker::server
