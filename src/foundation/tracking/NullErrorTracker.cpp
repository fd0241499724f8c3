/*
 * Stands in where no page can take reports: install, user values, messages and dispose each become
 * one trace line, while the key is dropped silently and apiKey() stays empty.
 */
#include "foundation/tracking/NullErrorTracker.h"

#include "kernel/Any.h"
#include "kernel/Trace.h"

namespace poker::foundation {

void NullErrorTracker::install() {
    trace("[NullErrorTracker] install");
}
void NullErrorTracker::setUserValue(std::string_view field, const Json& value) {
    trace("[NullErrorTracker] setUserValue, field: " + std::string(field) + " , value: " + Any(value).text());
}
void NullErrorTracker::log(const std::string& message) {
    trace("[NullErrorTracker] log, message: " + message);
}
void NullErrorTracker::dispose() {
    trace("[NullErrorTracker] dispose");
}

} // namespace poker::foundation
