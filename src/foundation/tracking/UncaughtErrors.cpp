/*
 * Takes uncaught errors from the loop's signal and sends the first to the logger, the rest to the
 * debug output.
 */
#include "foundation/tracking/UncaughtErrors.h"

#include "foundation/logging/Redaction.h"
#include "kernel/Loop.h"
#include "kernel/Trace.h"

namespace poker::foundation {

UncaughtErrors::UncaughtErrors(Ref<ILogger> logger) : logger_(std::move(logger)) {
    Loop::current().uncaughtError.add(bind(this, &UncaughtErrors::onError));
}

void UncaughtErrors::trackUncaughtError(const Text& type, const Any& error) {
    logger_->fatal("trackUncaughtError. type: {0}, data: {1}", type, error);
}

void UncaughtErrors::onError(const Ref<Error>& error) {
    if (isReported_) {
        trace(redacted("Uncaught " + error->text()));
        return;
    }
    // Set before logging, so an error that comes back here while the first is being logged is only
    // traced.
    isReported_ = true;
    trackUncaughtError("Error", error);
}

} // namespace poker::foundation
