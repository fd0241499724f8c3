#pragma once

#include "foundation/logging/DefaultLogTarget.h"

namespace poker {
class HostingPage;
}

namespace poker::foundation {

class IErrorTracker;
class LocaleLogManager;

// To the debug output.
class TraceLogTarget final : public LineTarget {
public:
    void write(LogLevel level, const std::string& line) override;
};

// To the log in memory.
class LocaleLogTarget final : public LineTarget {
public:
    LocaleLogTarget();
    void write(LogLevel level, const std::string& line) override;

private:
    Ref<LocaleLogManager> log_;
};

// Errors, to the error tracker.
class ErrorTrackerLogTarget final : public LineTarget {
public:
    ErrorTrackerLogTarget();
    void write(LogLevel level, const std::string& line) override;

private:
    Ref<IErrorTracker> tracker_;
};

// To the console of the hosting page.
class WebConsoleLogTarget final : public LineTarget {
public:
    // Throws an Error outside a web page.
    WebConsoleLogTarget();
    void write(LogLevel level, const std::string& line) override;

    LogLevel logLevel = LogLevel::DEBUG; // the least severe that the console gets

private:
    Ref<HostingPage> page_;
};

} // namespace poker::foundation
