#pragma once

#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>

#include "kernel/Error.h"

namespace poker {

// An X11 screen that nobody sees, with a mouse and a keyboard. Windows of this process open on it.
class VirtualScreen {
public:
    VirtualScreen(int width, int height) {
        int ends[2];
        if (pipe(ends) != 0) throw Error("No pipe");
        const std::string size = std::to_string(width) + "x" + std::to_string(height) + "x24";
        const std::string line = std::to_string(ends[1]);
        server_ = fork();
        if (server_ == 0) {
            prctl(PR_SET_PDEATHSIG, SIGTERM); // also when this process is killed
            execlp("Xvfb", "Xvfb", "-noreset", "-displayfd", line.c_str(), "-screen", "0", size.c_str(),
                   "-nolisten", "tcp", nullptr);
            _exit(127);
        }
        close(ends[1]);
        char number[16]{};
        const ssize_t count = read(ends[0], number, sizeof number - 1);
        close(ends[0]);
        if (count <= 0) throw Error("Xvfb does not start");
        setenv("DISPLAY", (":" + std::to_string(std::atoi(number))).c_str(), 1);
    }
    ~VirtualScreen() {
        unsetenv("DISPLAY");
        kill(server_, SIGTERM);
        waitpid(server_, nullptr, 0);
    }
    VirtualScreen(const VirtualScreen&) = delete;

    // In the words of xdotool: "mousemove 100 200 click 1", "type Anna", "key Tab".
    void act(const std::string& what) const {
        if (std::system(("xdotool " + what).c_str()) != 0) throw Error("xdotool does not " + what);
    }
    // The window that has the keyboard.
    std::string focus() const {
        char number[32]{};
        FILE* const answer = popen("xdotool getwindowfocus -f", "r");
        if (!answer || !std::fgets(number, sizeof number, answer)) throw Error("No window has the keyboard");
        pclose(answer);
        return number;
    }
    // Which programs that show web pages there still run.
    static std::string programs() {
        std::string found;
        for (const auto& process : std::filesystem::directory_iterator("/proc")) {
            std::string environment, name;
            std::getline(std::ifstream(process.path() / "comm") >> std::ws, name);
            std::getline(std::ifstream(process.path() / "environ"), environment);
            const std::string here = std::string("DISPLAY=") + std::getenv("DISPLAY") + '\0';
            if ((name.starts_with("WebKit") || name == "poker-page") &&
                environment.find(here) != std::string::npos)
                found += name + " ";
        }
        return found;
    }

private:
    pid_t server_ = 0;
};

} // namespace poker
