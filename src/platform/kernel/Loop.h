#pragma once

#include <cstdint>
#include <deque>
#include <set>
#include <vector>

#include "kernel/Callback.h"
#include "kernel/Error.h"
#include "kernel/Signal.h"

struct pollfd;

namespace poker {

// Where the loop takes its time from.
class Clock : public Object {
public:
    // Milliseconds that only grow.
    virtual double now() const = 0;
    // Milliseconds since 1 January 1970 UTC, by the device's clock.
    virtual double wallTime() const = 0;
    // Sleeps until a descriptor is ready or the time has come.
    virtual int poll(pollfd* descriptors, std::size_t count, double milliseconds) = 0;
};

// The one place through which anything enters the program: timers, sockets, answers, frames. Each such turn
// runs behind guard(), so an exception nobody caught ends that turn only.
class Loop {
public:
    static Loop& current();

    explicit Loop(Ref<Clock> clock);
    Loop();
    ~Loop();
    Loop(const Loop&) = delete;
    Loop& operator=(const Loop&) = delete;

    // Milliseconds since the application started.
    double time() const { return clock_->now() - start_; }
    double wallTime() const { return clock_->wallTime(); }

    // Runs the work; what it throws goes to uncaughtError.
    template <class Work>
    void guard(Work&& work) {
        try {
            work();
        } catch (...) {
            reportUncaught(currentError());
        }
    }
    // A guarded turn, and then everything that waited for its end.
    template <class Work>
    void turn(Work&& work) {
        ++depth_;
        guard(work);
        if (--depth_ == 0) finishTurn();
    }
    // Ends the current turn and begins another, for things that came together but happened one after the
    // other.
    void nextTurn() {
        if (depth_ == 1) finishTurn();
    }
    // Who hears of uncaught errors. Without a listener they go to the error output.
    Signal<const Ref<Error>&> uncaughtError;

    // Runs the work after the current turn (promises), or in a turn of its own.
    void afterTurn(Callback<> work);
    void post(Callback<> work);

    // Calls back once after the delay, in a turn of its own.
    Ref<Registration> after(double milliseconds, Callback<> work);

    // Calls back while the descriptor is ready; the flags are those of poll(). Ends with the registration.
    Ref<Registration> watch(int descriptor, short flags, Callback<int> work);

    void run();
    void quit() { isRunning_ = false; }
    // One round: what is due now, after waiting at most so long for something to come.
    void step(double maxWait = 0);
    // Milliseconds until the next timer; negative when there is none.
    double timeToNextTimer();

private:
    struct Delayed final : Registration {
        double due = 0;
        std::uint64_t order = 0;
        Callback<> work;
    };
    struct Earlier {
        bool operator()(const Ref<Delayed>& a, const Ref<Delayed>& b) const {
            return a->due != b->due ? a->due < b->due : a->order < b->order;
        }
    };
    struct Watch final : Registration {
        int descriptor = -1;
        short flags = 0;
        Callback<int> work;
    };

    void finishTurn();
    void reportUncaught(const Ref<Error>& error);
    void runTimers();

    Ref<Clock> clock_;
    double start_;
    Loop* outer_;
    int depth_ = 0;
    bool isRunning_ = false;
    std::uint64_t count_ = 0;
    std::deque<Callback<>> afterTurn_;
    std::deque<Callback<>> posted_;
    std::set<Ref<Delayed>, Earlier> delayed_;
    std::vector<Ref<Watch>> watches_;
};

// Repeats every delay milliseconds; after a stall it ticks once.
class Timer : public Object {
public:
    // Without a count it repeats until it is stopped.
    explicit Timer(double delay, int repeatCount = 0) : delay_(delay), repeatCount_(repeatCount) {}

    Signal<> ticked;
    Signal<> completed; // after the last tick

    void start();
    void stop();
    void reset(); // stops, and counts anew

    bool isRunning() const { return static_cast<bool>(pending_); }
    int currentCount() const { return currentCount_; }
    int repeatCount() const { return repeatCount_; }
    void setRepeatCount(int count) { repeatCount_ = count; }
    double delay() const { return delay_; }
    // A running timer waits the new delay from now on.
    void setDelay(double delay);

private:
    void schedule(double due);
    void tick();

    double delay_;
    double due_ = 0;
    int repeatCount_;
    int currentCount_ = 0;
    Ref<Registration> pending_;
};

} // namespace poker
