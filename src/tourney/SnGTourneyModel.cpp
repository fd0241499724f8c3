#include "tourney/SnGTourneyModel.h"

#include <cmath>

#include "foundation/time/TimeUtil.h"

namespace poker::tourney {

void SnGTourneyModel::setTourneyStartedDate(double createDate) {
    if (std::isnan(createDate)) throw Error("The date when the registration closed is missing");
    startDate_ = createDate + foundation::TimeUtil::getMillisecondsFromMinutes(WAITING_PERIOD_MINUTES);
    clock_->setStartDateTime(foundation::CurrentDateTimeUtil::getServerDateTime());
    clock_->setEndDateTime(startDate_);
    clock_->start();
}

} // namespace poker::tourney
