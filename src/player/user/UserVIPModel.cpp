#include "player/user/UserVIPModel.h"

#include "foundation/time/CurrentDateTimeUtil.h"
#include "foundation/time/TimeUtil.h"

namespace poker::player {

void UserVIPModel::setVipModel(const UserVIPContract& record) {
    const double end = foundation::TimeUtil::parseDateFromISO8601(record.endDate);
    const double timeLeft = end - foundation::CurrentDateTimeUtil::getServerDateTime();
    endDate_ = record.endDate;
    rotateCount = record.rotateCount;
    availableProfileCount = record.availableProfileCount;
    isVIP.set(timeLeft > 0);
    expiry_ = nullptr;
    if (isVIP && timeLeft < LONGEST_WAIT) {
        expiry_ = make<Timer>(timeLeft, 1);
        expiry_->ticked.add(bind(this, [this] { isVIP.set(false); }));
        expiry_->start();
    }
}

} // namespace poker::player
