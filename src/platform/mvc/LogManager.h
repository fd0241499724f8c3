#pragma once

#include <string>
#include <vector>

#include "mvc/ILogger.h"

namespace poker {

// Receives what passed a manager's threshold.
class ILogTarget {
public:
    virtual ~ILogTarget() = default;
    // The time stamp is the whole number of milliseconds since the application started.
    virtual void log(std::string_view source, LogLevel level, std::uint32_t timestamp, const Any& message,
                     std::span<const Any> params) = 0;
};

// Hands the messages of its loggers to its targets, in the order in which these were added.
class LogManager : public Object {
public:
    LogLevel threshold = LogLevel::INFO;

    void addTarget(Ref<ILogTarget> target) { targets_.push_back(std::move(target)); }
    void removeTargets() { targets_.clear(); }
    Ref<ILogger> createLogger(std::string source);

private:
    class Logger;
    std::vector<Ref<ILogTarget>> targets_;
};

} // namespace poker
