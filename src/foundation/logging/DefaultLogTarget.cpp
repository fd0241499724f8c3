#include "foundation/logging/DefaultLogTarget.h"

#include "foundation/logging/LogMessageParser.h"
#include "foundation/logging/Redaction.h"

namespace poker::foundation {

namespace {

std::string_view nameOf(LogLevel level) {
    switch (level) {
        case LogLevel::FATAL: return "FATAL";
        case LogLevel::ERROR: return "ERROR";
        case LogLevel::WARN: return "WARN";
        case LogLevel::INFO: return "INFO";
        case LogLevel::DEBUG: break;
    }
    return "DEBUG";
}

} // namespace

void DefaultLogTarget::log(std::string_view source, LogLevel level, std::uint32_t timestamp,
                           const Any& message, std::span<const Any> params) {
    std::string line = std::to_string(timestamp);
    line.append(" ").append(nameOf(level)).append(" [").append(source).append("] ");
    line += LogMessageParser::parseMessage(message, params);
    line = redacted(std::move(line));
    for (const Ref<LineTarget>& target : targets_)
        target->write(level, line);
}

} // namespace poker::foundation
