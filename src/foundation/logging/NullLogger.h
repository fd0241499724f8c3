#pragma once

#include "mvc/ILogger.h"

namespace poker::foundation {

// Stands in where no logger was given, and writes nothing.
class NullLogger final : public Object, public ILogger {
public:
    static const Ref<ILogger>& instance() {
        static const Ref<ILogger> logger = Ref<NullLogger>::adopt(new NullLogger());
        return logger;
    }

    bool isEnabled(LogLevel) const override { return false; }
    void log(LogLevel, const Any&, std::span<const Any>) override {}

private:
    NullLogger() = default;
};

} // namespace poker::foundation
