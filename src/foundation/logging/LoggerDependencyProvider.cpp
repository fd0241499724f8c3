#include "foundation/logging/LoggerDependencyProvider.h"

#include "foundation/files/MemoryUtil.h"
#include "foundation/logging/ApplicationLogManager.h"
#include "foundation/logging/LineTargets.h"
#include "foundation/platform/SystemUtil.h"

namespace poker::foundation {

LoggerDependencyProvider::LoggerDependencyProvider() {
    const auto target = make<DefaultLogTarget>();
    target->addTarget(make<TraceLogTarget>());
    target->addTarget(make<LocaleLogTarget>());
    target->addTarget(make<ErrorTrackerLogTarget>());
    if (SystemUtil::webLaunch()) {
        const auto console = make<WebConsoleLogTarget>();
        console->logLevel = LogLevel::ERROR;
        target->addTarget(console);
    }

    const auto contextLogs = make<LogManager>();
    contextLogs->threshold = LogLevel::INFO;
    contextLogs->addTarget(target);
    contextLogger_ = contextLogs->createLogger("Context");

    LogManager& applicationLogs = *ApplicationLogManager::instance();
    applicationLogs.threshold = LogLevel::DEBUG;
    applicationLogs.removeTargets();
    applicationLogs.addTarget(target);

    MemoryUtil::getInstance().setLogger(&ConsoleLogger::log);
}

Ref<ILogger> LoggerDependencyProvider::operator()(Injector&, TypeId requester) const {
    return ApplicationLogManager::getLogger(std::string(requester ? requester->name() : "Context"));
}

} // namespace poker::foundation
