#pragma once

#include "foundation/events/ExtendedEventDispatcher.h"
#include "foundation/time/CurrentDateTimeUtil.h"
#include "mvc/Context.h"
#include "support/TestFolders.h"
#include "support/TestLoop.h"

namespace poker {

// Keeps every line that is logged, as "LEVEL [Source] message {params as text}".
class LogRecorder final : public Object, public ILogTarget {
public:
    void log(std::string_view source, LogLevel level, std::uint32_t, const Any& message,
             std::span<const Any> params) override {
        std::string line =
            std::to_string(static_cast<int>(level)) + " [" + std::string(source) + "] " + message.text();
        for (const Any& param : params)
            line += " | " + param.text();
        lines.push_back(line);
    }
    std::vector<std::string> lines;
};

// A context as the program has it: stepped time, the application dispatcher, loggers that remember. The
// server's clock runs, and agrees with the device's.
class TestContext {
public:
    TestContext() : context(dispatcher) {
        logs->threshold = LogLevel::DEBUG;
        logs->addTarget(recorder);
        context.injector().map<foundation::IZOEventDispatcher>().toValue(dispatcher);
        context.injector().map<ILogger>().toProvider([this](Injector&, TypeId requester) {
            return logs->createLogger(std::string(requester ? requester->name() : "test"));
        });
        using Clock = foundation::CurrentDateTimeUtil;
        Clock::setLogFunction({});
        Clock::restart();
        Clock::setServerUTCDateTime(loop.loop.wallTime());
        loop.onFrame = &Clock::updateTimeTick;
    }

    Injector& injector() { return context.injector(); }
    template <class T>
    Ref<T> get() {
        return context.get<T>();
    }
    EventDispatcher& bus() { return *dispatcher; }
    EventCommandMap& events() { return *context.get<EventCommandMap>(); }
    DirectCommandMap& commands() { return *context.get<DirectCommandMap>(); }
    void advance(double milliseconds) { loop.advance(milliseconds); }
    const std::vector<std::string>& log() const { return recorder->lines; }

    TestFolders folders;
    TestLoop loop;
    Ref<foundation::ExtendedEventDispatcher> dispatcher = make<foundation::ExtendedEventDispatcher>();
    Ref<LogManager> logs = make<LogManager>();
    Ref<LogRecorder> recorder = make<LogRecorder>();
    Context context;
};

} // namespace poker
