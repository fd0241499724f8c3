#pragma once

#include "kernel/Loop.h"

namespace poker {

// Whether all who take part in a test have done what there was to do: the broker, processes that the test has
// forked, and its own threads. Then all that was sent has arrived.
bool areOthersAsleep();

// The time of a test. It stands still while anybody has something to do, and leaps to the next timer when all
// are asleep: nobody waits for real, and a busy machine changes nothing.
class SharedClock final : public Clock {
public:
    SharedClock();
    // Before a process is forked that shall have the same time.
    static void share();
    // For who measures it. Nobody else may take part.
    void keepRealTime(bool isReal);

    double now() const override { return time_; }
    double wallTime() const override;
    int poll(pollfd* descriptors, std::size_t count, double milliseconds) override;

private:
    double time_;
    double last_;
    double lastReal_ = 0; // 0: time leaps
};

} // namespace poker
