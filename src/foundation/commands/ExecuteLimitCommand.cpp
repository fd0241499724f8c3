#include "foundation/commands/ExecuteLimitCommand.h"

#include "foundation/errors/Errors.h"

namespace poker::foundation {

void ExecuteLimitCommand::proceed() {
    if (isRunning()) executeInternal();
}

void ExecuteLimitCommand::executeInternal() {
    throw Error("Override this method");
}

void ExecuteLimitCommand::dispatchFail(const Any& error) {
    if (canceled()) {
        limit_ = failedTries_ = 0;
        return;
    }
    if (++failedTries_ >= limit_) {
        dispatchComplete(false, error);
    } else {
        executeInternal();
    }
}

void ExecuteLimitCommand::dispatchFailWithErrorCode(int errorCode, const Any& data) {
    dispatchFail(make<DataError>(errorCode, data));
}

void ExecuteLimitCommand::dispatchComplete(bool success, const Any& data) {
    if (success) limit_ = 0; // a late failure of an earlier try starts no other
    AsyncCommand::dispatchComplete(success, data);
}

} // namespace poker::foundation
