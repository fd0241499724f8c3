#pragma once

#include <vector>

#include "kernel/Any.h"
#include "mvc/Command.h"
#include "mvc/Context.h"

namespace poker::foundation {

// Hears of a command's end: whether it succeeded and what it carries, by convention an error when it failed.
using CompleteCallback = Callback<bool, const Any&>;

class IAsyncCommand {
public:
    virtual ~IAsyncCommand() = default;
    virtual void registerCompleteCallback(CompleteCallback callback) = 0;
    virtual void dispatchComplete(bool success, const Any& data = {}) = 0;
    virtual void cancel() = 0;
};

// A command that finishes later, by dispatchComplete.
class AsyncCommand : public Command, public IAsyncCommand {
public:
    // Called before every callback that was registered earlier.
    void registerCompleteCallback(CompleteCallback callback) override;
    void dispatchComplete(bool success, const Any& data = {}) override;

    // Final: nobody hears of the command again, and nothing it waits for reaches it.
    void cancel() override;
    bool canceled() const noexcept { return isCanceled_; }
    // Neither finished nor cancelled.
    bool isRunning() const noexcept { return isRunning_ && !isCanceled_; }

protected:
    bool begin() override;

private:
    Inject<HeldObjects> heldObjects_;
    std::vector<CompleteCallback> callbacks_; // newest last
    bool isRunning_ = false;
    bool isCanceled_ = false;
};

} // namespace poker::foundation
