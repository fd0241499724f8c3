#pragma once

#include <unistd.h>
#include <cstdlib>

#include <filesystem>
#include <fstream>
#include <string>

#include "kernel/Error.h"
#include "support/ProjectFile.h"

namespace poker {

// A message broker for the tests of one program, started at the first need.
class RealBroker {
public:
    static RealBroker& instance() {
        static RealBroker broker;
        return broker;
    }
    static constexpr const char* LOGIN = "poker-client";
    static constexpr const char* PASSWORD = "local-play";

    int port() const { return port_; }
    pid_t process() const { return process_; } // 0 while it is stopped
    void start() {
        run("start", port_ ? std::to_string(port_) : "");
        std::ifstream(folder_ + "/port") >> port_;
        std::ifstream(folder_ + "/pid") >> process_;
    }
    void stop() {
        run("stop", "");
        process_ = 0;
    }

    RealBroker(const RealBroker&) = delete;

private:
    RealBroker() {
        setenv("POKER_BROKER_LOGIN", LOGIN, 1);
        setenv("POKER_BROKER_PASSWORD", PASSWORD, 1);
        setenv("POKER_BROKER_OWNER", std::to_string(getpid()).c_str(), 1);
        start();
    }
    ~RealBroker() {
        stop();
        std::filesystem::remove_all(folder_);
    }
    void run(const std::string& command, const std::string& port) {
        const std::string line = projectFile("scripts/broker") + " " + command + " " + folder_ + " " + port;
        if (std::system(line.c_str()) != 0) throw Error("The broker does not " + command);
    }

    std::string folder_ = "/tmp/poker-test-broker." + std::to_string(getpid());
    int port_ = 0;
    pid_t process_ = 0;
};

} // namespace poker
