#pragma once

#include "foundation/commands/AsyncCommand.h"

namespace poker::foundation {

// A command that makes up to limit tries, each at once after the one that failed. Subclasses make one try in
// executeInternal(), and say how many there may be:
//
//     void execute() override { setLimit(3); }
class ExecuteLimitCommand : public AsyncCommand {
public:
    void setLimit(int limit) noexcept { limit_ = limit; }
    virtual void executeInternal();

    // A try failed. The error is what the command carries if this was the last one.
    void dispatchFail(const Any& error = {});
    void dispatchFailWithErrorCode(int errorCode = 0, const Any& data = {});
    void dispatchComplete(bool success, const Any& data = {}) override;

protected:
    void execute() override {}
    // The first try, unless execute() has ended the command.
    void proceed() override;

private:
    int failedTries_ = 0;
    int limit_ = 0;
};

} // namespace poker::foundation
