#pragma once

#include <vector>

#include "mvc/LogManager.h"

namespace poker::foundation {

// Receives finished lines.
class LineTarget : public Object {
public:
    virtual void write(LogLevel level, const std::string& line) = 0;
};

// Makes each message one line, once for all, and hands it to the line targets in the order of adding:
//
//     15234 INFO [SettingsManager] Setting sound_on value false is not changed
class DefaultLogTarget final : public Object, public ILogTarget {
public:
    void addTarget(Ref<LineTarget> target) { targets_.push_back(std::move(target)); }

    void log(std::string_view source, LogLevel level, std::uint32_t timestamp, const Any& message,
             std::span<const Any> params) override;

private:
    std::vector<Ref<LineTarget>> targets_;
};

} // namespace poker::foundation
