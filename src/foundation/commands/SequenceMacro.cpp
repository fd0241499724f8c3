#include "foundation/commands/SequenceMacro.h"

namespace poker::foundation {

void SequenceMacro::proceed() {
    if (!AsyncCommand::isRunning()) return; // execute() has ended it
    isRunning_ = true;
    next_ = 0;
    run_ = steps();
    executeNext({});
}

void SequenceMacro::executeNext(const Any& data) {
    if (next_ < run_.size()) {
        executeCommand(*run_[next_++]);
    } else {
        dispatchComplete(isSuccessful_, data);
    }
}

void SequenceMacro::commandCompleteHandler(bool success, const Any& data) {
    if (!isRunning_) return;
    isSuccessful_ = isSuccessful_ && success;
    if (!isAtomic_ && !isSuccessful_) {
        dispatchComplete(false, data);
        return;
    }
    reportProgress();
    if (isRunning_) executeNext(data);
}

void SequenceMacro::reset() {
    isRunning_ = false;
    isSuccessful_ = true;
    next_ = 0;
    run_.clear();
}

void SequenceMacro::dispatchComplete(bool success, const Any& data) {
    const Ref<SequenceMacro> self(this);
    const Any result = data; // may live in the run that ends here
    reset();                 // first, so that a callback may start the macro again
    AbstractMacro::dispatchComplete(success, result);
}

void SequenceMacro::cancel() {
    const Ref<SequenceMacro> self(this);
    const Steps run = run_;
    AbstractMacro::cancel();
    reset();
    for (const Ref<SubCommandMapping>& step : run)
        step->cancel();
}

} // namespace poker::foundation
