#pragma once

#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>

#include <csignal>
#include <functional>
#include <optional>

#include "support/RealBroker.h"
#include "support/SharedClock.h"

namespace poker {

// One end of a wire between two processes. Each message arrives whole.
class Wire {
public:
    explicit Wire(int socket) : socket_(socket) {}
    Wire(Wire&& other) noexcept : socket_(std::exchange(other.socket_, -1)) {}
    ~Wire() { end(); }
    void end() {
        if (socket_ >= 0) close(std::exchange(socket_, -1));
    }
    void send(const std::string& message) const {
        if (::send(socket_, message.data(), message.size(), MSG_NOSIGNAL) < 0) throw Error("Nobody listens");
    }
    // None yet. Throws an Error when the other process has ended.
    std::optional<std::string> take() const { return receive(MSG_DONTWAIT); }
    std::string await() const { return *receive(0); }

private:
    std::optional<std::string> receive(int flags) const {
        char message[1 << 16];
        const ssize_t size = recv(socket_, message, sizeof message, flags);
        if (size == 0) throw Error("The other process has ended");
        return size < 0 ? std::nullopt : std::optional(std::string(message, static_cast<std::size_t>(size)));
    }

    int socket_;
};

// Takes part in a test from a process of its own, with the same broker and time. It is made before there is
// anything else to share.
class OtherProcess {
public:
    explicit OtherProcess(const std::function<void(const Wire&)>& live) : OtherProcess(live, newWire()) {}
    OtherProcess(OtherProcess&& other) noexcept
        : wire(std::move(other.wire)), process_(std::exchange(other.process_, 0)) {}
    ~OtherProcess() { kill(); }

    void signal(int number) const { ::kill(process_, number); }
    void kill() {
        if (process_ == 0) return;
        signal(SIGKILL);
        waitpid(std::exchange(process_, 0), nullptr, 0);
    }
    bool hasEnded() {
        if (process_ != 0 && waitpid(process_, nullptr, WNOHANG) != 0) process_ = 0;
        return process_ == 0;
    }

    Wire wire;

private:
    static std::pair<Wire, Wire> newWire() {
        int ends[2];
        if (socketpair(AF_UNIX, SOCK_SEQPACKET | SOCK_CLOEXEC, 0, ends) != 0) throw Error("No wire");
        return {Wire(ends[0]), Wire(ends[1])};
    }
    OtherProcess(const std::function<void(const Wire&)>& live, std::pair<Wire, Wire> ends)
        : wire(std::move(ends.first)) {
        RealBroker::instance();
        SharedClock::share();
        process_ = fork();
        if (process_ != 0) return;
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        wire.end();
        try {
            live(ends.second);
        } catch (const std::exception&) { // the test has ended
        }
        _exit(0);
    }

    pid_t process_ = 0;
};

} // namespace poker
