#include "foundation/logging/LineTargets.h"

#include "foundation/logging/LocaleLogManager.h"
#include "foundation/tracking/ErrorTrackerFactory.h"
#include "kernel/Error.h"
#include "kernel/Trace.h"
#include "runtime/HostingPage.h"

namespace poker::foundation {

void TraceLogTarget::write(LogLevel, const std::string& line) {
    trace(line);
}

LocaleLogTarget::LocaleLogTarget() : log_(LocaleLogManager::getInstance()) {}

void LocaleLogTarget::write(LogLevel, const std::string& line) {
    log_->addLogLine(line);
}

ErrorTrackerLogTarget::ErrorTrackerLogTarget() : tracker_(ErrorTrackerFactory::getManager()) {}

void ErrorTrackerLogTarget::write(LogLevel level, const std::string& line) {
    if (level <= LogLevel::ERROR) tracker_->log(line);
}

WebConsoleLogTarget::WebConsoleLogTarget() : page_(HostingPage::current()) {
    if (!page_) throw Error("The page's console can't be reached: no web page hosts the program");
}

void WebConsoleLogTarget::write(LogLevel level, const std::string& line) {
    if (level > logLevel) return;
    page_->call(level <= LogLevel::ERROR  ? "console.error"
                : level == LogLevel::WARN ? "console.warn"
                                          : "console.info",
                {line});
}

} // namespace poker::foundation
