#pragma once

#include "foundation/time/CurrentDateTimeUtil.h"
#include "kernel/Text.h"

namespace poker::player {

// Until when, and why, the signed-in player may not sit at web-cam tables.
class BanVideoModel {
public:
    void set(double tillDate, Text reasonTag) {
        tillDate_ = tillDate;
        banReasonTag_ = std::move(reasonTag);
    }
    void cancel() { *this = {}; }

    Maybe<double> tillDate() const { return tillDate_; }
    const Text& banReasonTag() const { return banReasonTag_; }
    bool bannedForVideoBoard() const {
        return tillDate_ && *tillDate_ > foundation::CurrentDateTimeUtil::getServerDateTime();
    }

private:
    Maybe<double> tillDate_;
    Text banReasonTag_; // the phrase "view.chat.reasonsViolation." + tag
};

} // namespace poker::player
