#include "chat/UserChatModel.h"

#include "foundation/locale/ILocaleUtil.h"
#include "foundation/time/TimeUtil.h"

namespace poker::chat {

using foundation::TimeUtil;

void UserChatModel::setBanData(const Text& banDate, const Text& banReasonTag, const Text& banReason) {
    banDate_ = banDate;
    banReasonTag_ = banReasonTag;
    banReason_ = banReason;
}

Maybe<double> UserChatModel::endBanDate() const {
    if (!isBanned()) return {};
    return TimeUtil::parseDateFromISO8601(banDate_);
}

std::string UserChatModel::endBanDateString() const {
    return isBanned() ? TimeUtil::formatDateFromISO8601(banDate_, "short", "short") : "";
}

Text UserChatModel::banReason() const {
    if (banReasonTag_.empty()) return banReason_;
    return locale->getPhrase("view.chat.reasonsViolation." + banReasonTag_);
}

} // namespace poker::chat
