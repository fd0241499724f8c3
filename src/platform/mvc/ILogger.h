#pragma once

#include <array>
#include <span>

#include "kernel/Any.h"

namespace poker {

// A smaller number is more severe.
enum class LogLevel { FATAL = 2, ERROR = 4, WARN = 8, INFO = 16, DEBUG = 32 };

// Named after the class that it is injected into:
//
//     Inject<ILogger> logger;
//     logger->warn("Setting {0} value {1} is not changed", name, value);
//
// Passwords, keys and session ids are never passed to a logger.
class ILogger {
public:
    virtual ~ILogger() = default;

    template <class... Params>
    void debug(const Any& message, const Params&... params) {
        write(LogLevel::DEBUG, message, params...);
    }
    template <class... Params>
    void info(const Any& message, const Params&... params) {
        write(LogLevel::INFO, message, params...);
    }
    template <class... Params>
    void warn(const Any& message, const Params&... params) {
        write(LogLevel::WARN, message, params...);
    }
    template <class... Params>
    void error(const Any& message, const Params&... params) {
        write(LogLevel::ERROR, message, params...);
    }
    template <class... Params>
    void fatal(const Any& message, const Params&... params) {
        write(LogLevel::FATAL, message, params...);
    }

    virtual bool isEnabled(LogLevel level) const = 0;
    virtual void log(LogLevel level, const Any& message, std::span<const Any> params) = 0;

private:
    template <class... Params>
    void write(LogLevel level, const Any& message, const Params&... params) {
        if (!isEnabled(level)) return;
        const std::array<Any, sizeof...(Params)> all{Any(params)...};
        log(level, message, all);
    }
};

} // namespace poker
