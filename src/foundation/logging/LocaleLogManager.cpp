#include "foundation/logging/LocaleLogManager.h"

#include <cmath>

#include "foundation/time/CurrentDateTimeUtil.h"

namespace poker::foundation {

const Ref<LocaleLogManager>& LocaleLogManager::getInstance() {
    static const Ref<LocaleLogManager> instance = make<LocaleLogManager>();
    return instance;
}

void LocaleLogManager::addLogLine(std::string_view line) {
    text_.append(line).append("\n");
    // A good part at once, for what remains has to be moved.
    if (text_.size() > LARGEST_SIZE) text_.erase(0, text_.find('\n', text_.size() / 4) + 1);
}

std::string_view LocaleLogManager::getLastLogs(std::size_t count) const {
    std::size_t start = text_.size();
    for (std::size_t at = start; at > 0;) {
        const auto byte = static_cast<unsigned char>(text_[--at]);
        if ((byte & 0xC0) == 0x80) continue;
        const std::size_t units = byte >= 0xF0 ? 2 : 1;
        if (count < units) break;
        count -= units;
        start = at;
    }
    return std::string_view(text_).substr(start);
}

double LocaleLogManager::currentDate() {
    return std::isnan(CurrentDateTimeUtil::serverUTCDateTime()) ? CurrentDateTimeUtil::getClientUTCDateTime()
                                                                : CurrentDateTimeUtil::getServerDateTime();
}

bool LocaleLogManager::isSaveEnable() const {
    // In both directions: the server's first time stamp can set the clock back.
    return std::abs(currentDate() - lastSaveDate_) > RE_SAVE_DELAY;
}

void LocaleLogManager::clearCache(std::size_t saved) {
    lastSaveDate_ = currentDate();
    text_.erase(0, saved);
}

} // namespace poker::foundation
