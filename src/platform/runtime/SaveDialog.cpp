#include "runtime/SaveDialog.h"

#include <fcntl.h>
#include <poll.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace poker {

SaveDialog::SaveDialog(const std::filesystem::path& proposal, Callback<const std::filesystem::path&> onAnswer)
    : onAnswer_(std::move(onAnswer)) {
    const bool isAsking = start({"zenity", "--file-selection", "--save", "--confirm-overwrite",
                                 "--filename=" + proposal.string()}) ||
                          start({"kdialog", "--getsavefilename", proposal.string()});
    if (!isAsking) Loop::current().post(bind(this, [this, proposal] { answer(proposal); }));
}

SaveDialog::~SaveDialog() {
    if (output_ >= 0) close(output_);
    if (process_ == 0) return;
    kill(process_, SIGTERM);
    waitpid(process_, nullptr, 0);
}

// False when there is no such program.
bool SaveDialog::start(std::vector<std::string> command) {
    int ends[2];
    if (pipe2(ends, O_CLOEXEC) != 0) return false;
    std::vector<char*> arguments;
    for (std::string& argument : command)
        arguments.push_back(argument.data());
    arguments.push_back(nullptr);
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
    const int error = posix_spawnp(&process_, arguments[0], &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    close(ends[1]);
    if (error != 0) {
        process_ = 0;
        close(ends[0]);
        return false;
    }
    output_ = ends[0];
    reading_ = Loop::current().watch(output_, POLLIN | POLLHUP, bind(this, [this](int) { read(); }));
    return true;
}

void SaveDialog::read() {
    char bytes[4096];
    const ssize_t count = ::read(output_, bytes, sizeof bytes);
    if (count < 0 && errno == EINTR) return;
    if (count > 0) {
        text_.append(bytes, static_cast<std::size_t>(count));
        return;
    }
    reading_->remove();
    waitpid(std::exchange(process_, 0), nullptr, 0);
    if (text_.ends_with('\n')) text_.pop_back();
    answer(text_);
}

void SaveDialog::answer(const std::filesystem::path& file) {
    const Ref<SaveDialog> self(this);
    onAnswer_(file);
}

} // namespace poker
