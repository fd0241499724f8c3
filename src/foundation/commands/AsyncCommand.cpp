#include "foundation/commands/AsyncCommand.h"

namespace poker::foundation {

void AsyncCommand::registerCompleteCallback(CompleteCallback callback) {
    if (callback && !isCanceled_) callbacks_.push_back(std::move(callback));
}

bool AsyncCommand::begin() {
    if (isCanceled_) return false;
    isRunning_ = true;
    heldObjects_->hold(*this, [](Object& command) { static_cast<AsyncCommand&>(command).cancel(); });
    return true;
}

void AsyncCommand::dispatchComplete(bool success, const Any& data) {
    const Ref<AsyncCommand> self(this);
    isRunning_ = false;
    heldObjects_->release(*this);
    const std::vector<CompleteCallback> callbacks = std::exchange(callbacks_, {});
    for (auto callback = callbacks.rbegin(); callback != callbacks.rend(); ++callback)
        (*callback)(success, data);
}

void AsyncCommand::cancel() {
    if (isCanceled_) return;
    const Ref<AsyncCommand> self(this);
    isCanceled_ = true;
    callbacks_.clear();
    // A finished command may go on listening for what it started.
    if (isRunning_) endSubscriptions();
    heldObjects_->release(*this);
}

} // namespace poker::foundation
