#pragma once

#include <poll.h>

#include <chrono>
#include <functional>

#include "kernel/Loop.h"

namespace poker {

// A clock that stands still until it is told to move.
class SteppedClock final : public Clock {
public:
    double now() const override { return time; }
    double wallTime() const override { return wallStart + time; }
    int poll(pollfd* descriptors, std::size_t count, double) override {
        return ready = ::poll(descriptors, count, patience);
    }

    double time = 0;
    int patience = 0; // real milliseconds, for what comes through sockets
    int ready = 0;    // so many had something in the last round
    double wallStart = 1'500'000'000'000.0;
};

// The loop of a test: time passes when the test says so, and everything due on the way runs in its turn.
class TestLoop {
public:
    TestLoop() : loop(clock) {
        loop.uncaughtError.add(
            unowned([this](const Ref<Error>& error) { uncaught.push_back(error->text()); }));
    }

    // Runs what waits for the end of the turn, and what is due now.
    void settle() { loop.step(); }

    void advance(double milliseconds) {
        const double end = clock->time + milliseconds;
        loop.step();
        for (double next = loop.timeToNextTimer(); next >= 0 && clock->time + next <= end;
             next = loop.timeToNextTimer()) {
            passTo(clock->time + next);
            loop.step();
        }
        passTo(end);
        loop.step();
    }

    // For what comes through real sockets: rounds without stepped time. False when it doesn't come in a
    // minute, in which even a busy machine has sent it.
    bool waitFor(const std::function<bool()>& condition) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
        clock->patience = 1;
        bool isMet = condition();
        for (; !isMet && std::chrono::steady_clock::now() < end; isMet = condition())
            loop.step();
        clock->patience = 0;
        return isMet;
    }

    // Called as time passes, before what is due then, and often enough to look like an unbroken run.
    std::function<void()> onFrame;

    Ref<SteppedClock> clock = make<SteppedClock>();
    Loop loop;
    std::vector<std::string> uncaught;

private:
    void passTo(double time) {
        constexpr double LONGEST_FRAME = 5000;
        if (onFrame) {
            for (; time - clock->time > LONGEST_FRAME; onFrame())
                clock->time += LONGEST_FRAME;
        }
        clock->time = time;
        if (onFrame) onFrame();
    }
};

} // namespace poker
