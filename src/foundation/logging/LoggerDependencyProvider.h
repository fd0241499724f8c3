#pragma once

#include "mvc/Injector.h"
#include "mvc/LogManager.h"

namespace poker::foundation {

// Sets up the program's log, and names each injected logger after the class that it is for:
//
//     const LoggerDependencyProvider loggers;
//     injector.map<ILogger>().toProvider(loggers);
//
// What is logged goes to the debug output, the log in memory, the error tracker (errors) and, inside a web
// page, its console (errors too).
class LoggerDependencyProvider {
public:
    LoggerDependencyProvider();

    // For the messages of the program's frame, from INFO on; all others pass DEBUG too.
    const Ref<ILogger>& contextLogger() const { return contextLogger_; }

    Ref<ILogger> operator()(Injector& injector, TypeId requester) const;

private:
    Ref<ILogger> contextLogger_;
};

} // namespace poker::foundation
