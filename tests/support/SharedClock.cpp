#include "support/SharedClock.h"

#include <dirent.h>
#include <fcntl.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <chrono>
#include <cmath>
#include <csignal>
#include <ctime>
#include <memory>

#include "support/RealBroker.h"

namespace poker {

namespace {

// A device that draws 20 frames a second.
constexpr double SHORTEST_WAIT = 50;
// The most that a process's time moves on at once: if it was stopped for longer, it misses the rest.
constexpr double LONGEST_WAIT = 100;

// What a test's processes have in common. The one that began it leads: it moves the time.
struct Shared {
    struct Follower {
        std::atomic<pid_t> process = 0;
        std::atomic<double> due = INFINITY; // when he wants to be woken
        int bell = eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC);
    };
    const pid_t leader = getpid();
    const double start =
        std::chrono::duration<double, std::milli>(std::chrono::system_clock::now().time_since_epoch())
            .count();
    std::atomic<double> now = 0;
    std::array<Follower, 8> followers;
};

Shared& shared() {
    static Shared& common = *new (
        mmap(nullptr, sizeof(Shared), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)) Shared;
    return common;
}
Shared::Follower* self() {
    for (Shared::Follower& follower : shared().followers) {
        if (follower.process == getpid()) return &follower;
    }
    return nullptr;
}
void join() {
    for (Shared::Follower& follower : shared().followers) {
        pid_t last = follower.process;
        const bool isFree = last == 0 || kill(last, 0) != 0;
        if (isFree && follower.process.compare_exchange_strong(last, getpid())) return;
    }
    throw Error("Too many processes share a clock");
}
double realTime() {
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch())
        .count();
}

// A thread that waits for a CPU counts as awake.
bool isAsleep(pid_t process) {
    const std::string folder = "/proc/" + std::to_string(process) + "/task/";
    const std::unique_ptr<DIR, int (*)(DIR*)> threads(opendir(folder.c_str()), closedir);
    while (const dirent* thread = threads ? readdir(threads.get()) : nullptr) {
        if (thread->d_name[0] == '.' || std::atoi(thread->d_name) == gettid()) continue;
        const int file = open((folder + thread->d_name + "/stat").c_str(), O_RDONLY | O_CLOEXEC);
        char text[64];
        const ssize_t size = read(file, text, sizeof text);
        close(file);
        const std::string_view line(text, size > 0 ? static_cast<std::size_t>(size) : 0);
        const bool isAwake =
            line.find(") R ") != std::string_view::npos || line.find(") D ") != std::string_view::npos;
        if (isAwake && line.find("(SDLAudio") == std::string_view::npos) return false; // music never rests
    }
    return true;
}

double workOf(const std::vector<pid_t>& processes) {
    double sum = 0;
    for (const pid_t process : processes) {
        clockid_t clock{};
        timespec time{};
        if (process != 0 && clock_getcpuclockid(process, &clock) == 0 && clock_gettime(clock, &time) == 0)
            sum += static_cast<double>(time.tv_sec) * 1e9 + static_cast<double>(time.tv_nsec);
    }
    return sum;
}

// Moves the time when nobody has anything to do.
int lead(pollfd* descriptors, std::size_t count, double due) {
    timespec pause{.tv_sec = 0, .tv_nsec = 0}; // as long as the others have needed so far
    while (true) {
        const int ready = ::poll(descriptors, count, 0);
        if (ready != 0 || due <= shared().now) return ready;
        if (!areOthersAsleep()) {
            pause.tv_nsec = std::min(2 * pause.tv_nsec + 50'000, 5'000'000L);
            ppoll(descriptors, count, &pause, nullptr);
            continue;
        }
        pause.tv_nsec = 0;
        double next = due;
        for (const Shared::Follower& follower : shared().followers)
            next = std::min(next, follower.due.load());
        shared().now = next;
        for (Shared::Follower& follower : shared().followers) {
            if (follower.due > next) continue;
            follower.due = INFINITY; // he may have been stopped or killed
            eventfd_write(follower.bell, 1);
        }
    }
}

int follow(Shared::Follower& self, pollfd* descriptors, std::size_t count, double due) {
    std::vector<pollfd> all(descriptors, descriptors + count);
    all.push_back({self.bell, POLLIN, 0});
    self.due = due;
    ::poll(all.data(), all.size(), due <= shared().now ? 0 : -1);
    self.due = INFINITY;
    eventfd_t rings = 0;
    eventfd_read(self.bell, &rings);
    std::copy_n(all.begin(), count, descriptors);
    return static_cast<int>(
        std::count_if(descriptors, descriptors + count, [](const pollfd& one) { return one.revents != 0; }));
}

} // namespace

bool areOthersAsleep() {
    std::vector<pid_t> others;
    for (const Shared::Follower& follower : shared().followers)
        others.push_back(follower.process);
    others.push_back(RealBroker::instance().process());
    // A process may have woken one that was checked before it: then they have used CPU time.
    const double work = workOf(others);
    return std::all_of(others.begin(), others.end(), isAsleep) && isAsleep(getpid()) &&
           work == workOf(others);
}

SharedClock::SharedClock() {
    if (getpid() != shared().leader && !self()) join();
    time_ = last_ = shared().now;
}

void SharedClock::share() {
    shared();
}

double SharedClock::wallTime() const {
    return shared().start + time_;
}

void SharedClock::keepRealTime(bool isReal) {
    lastReal_ = isReal ? realTime() : 0;
}

int SharedClock::poll(pollfd* descriptors, std::size_t count, double milliseconds) {
    if (lastReal_ > 0) {
        const int ready =
            ::poll(descriptors, count, static_cast<int>(std::ceil(std::min(milliseconds, LONGEST_WAIT))));
        const double real = realTime();
        last_ = shared().now = time_ += real - std::exchange(lastReal_, real);
        return ready;
    }
    const double wait = milliseconds > 0 ? std::clamp(milliseconds, SHORTEST_WAIT, LONGEST_WAIT) : 0;
    const double due = shared().now + wait;
    Shared::Follower* const follower = self();
    const int ready = follower ? follow(*follower, descriptors, count, due) : lead(descriptors, count, due);
    const double now = shared().now;
    time_ += std::min(now - std::exchange(last_, now), LONGEST_WAIT);
    return ready;
}

} // namespace poker
