#include "mvc/LogManager.h"

#include "kernel/Loop.h"
#include "kernel/Number.h"

namespace poker {

class LogManager::Logger final : public Object, public ILogger {
public:
    Logger(Ref<LogManager> manager, std::string source)
        : manager_(std::move(manager)), source_(std::move(source)) {}

    bool isEnabled(LogLevel level) const override { return level <= manager_->threshold; }
    void log(LogLevel level, const Any& message, std::span<const Any> params) override {
        const std::uint32_t timestamp = toUint32(Loop::current().time());
        for (const Ref<ILogTarget>& target : manager_->targets_) {
            target->log(source_, level, timestamp, message, params);
        }
    }

private:
    Ref<LogManager> manager_;
    std::string source_;
};

Ref<ILogger> LogManager::createLogger(std::string source) {
    return make<Logger>(Ref<LogManager>(this), std::move(source));
}

} // namespace poker
