#pragma once

#include <string>
#include <string_view>

#include "kernel/Object.h"

namespace poker::foundation {

// The log in memory: what the program has logged since the start, or since the player last saved it.
class LocaleLogManager : public Object {
public:
    static constexpr double RE_SAVE_DELAY = 10000;
    // The oldest lines go when it grows beyond so many bytes.
    static constexpr std::size_t LARGEST_SIZE = 4 << 20;

    static const Ref<LocaleLogManager>& getInstance();

    const std::string& localeCache() const { return text_; }
    // The end of it, at most so many characters.
    std::string_view getLastLogs(std::size_t count) const;
    void addLogLine(std::string_view line);

    // Whether the last save is long enough ago for another.
    bool isSaveEnable() const;
    // After a save: drops what was saved, at most so many bytes from the start.
    void clearCache(std::size_t saved = std::string::npos);

    // The server's time, or the device's as long as the server's is not known: a start that fails can be
    // saved.
    static double currentDate();

private:
    std::string text_;
    double lastSaveDate_ = 0;
};

} // namespace poker::foundation
