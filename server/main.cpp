#include <poll.h>
#include <sys/signalfd.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "GameServer.h"
#include "kernel/Error.h"

namespace {

int refuse(const std::string& name) {
    std::fprintf(stderr,
                 "%s isn't known, or has no value.\n"
                 "Usage: poker-server [--broker-port PORT] [--http-port PORT] [--media-port PORT]\n"
                 "                    [--pictures FOLDER] [--players FILE]\n",
                 name.c_str());
    return 2;
}

} // namespace

// Says "listening" when clients can come. They are answered as soon as the broker is there.
int main(int argc, char** argv) {
    using namespace poker;
    using namespace poker::server;
    GameServer::Settings settings;
    settings.mediaPort = 8675;
    for (int i = 1; i < argc; i += 2) {
        const std::string name = argv[i];
        if (i + 1 == argc) return refuse(name);
        const std::string value = argv[i + 1];
        if (name == "--broker-port") {
            settings.broker.port = std::atoi(value.c_str());
        } else if (name == "--http-port") {
            settings.httpPort = std::atoi(value.c_str());
        } else if (name == "--media-port") {
            settings.mediaPort = std::atoi(value.c_str());
        } else if (name == "--pictures") {
            settings.picturesFolder = value;
        } else if (name == "--players") {
            settings.playersFile = value;
        } else {
            return refuse(name);
        }
    }
    // The broker's account for the server; out of the command line, where everybody could read it.
    if (const char* login = std::getenv("POKER_BROKER_LOGIN")) settings.broker.login = login;
    if (const char* password = std::getenv("POKER_BROKER_PASSWORD")) settings.broker.password = password;
    sigset_t endings;
    sigemptyset(&endings);
    sigaddset(&endings, SIGTERM);
    sigaddset(&endings, SIGINT);
    sigprocmask(SIG_BLOCK, &endings, nullptr);
    Loop loop;
    try {
        const auto server = make<GameServer>(settings);
        const auto ending =
            loop.watch(signalfd(-1, &endings, SFD_CLOEXEC), POLLIN, unowned([&loop](int) { loop.quit(); }));
        if (std::puts("listening") < 0 || std::fflush(stdout) != 0)
            throw Error("Nobody can be told that it listens: its log can't be written.");
        loop.run();
        server->savePlayers();
    } catch (const Error& error) {
        std::fprintf(stderr, "[server] %s\n", error.what());
        return 1;
    }
}
