#pragma once

#include <vector>

#include "foundation/text/StringUtil.h"
#include "game/PokerPlayerModel.h"
#include "kernel/Signal.h"

namespace poker::game {

// A line of the table's results: who has got how much.
struct ReportModel : Object {
    Text nickName;
    double rewardAmount = 0;
    Text comboNameTag; // the phrase that names the winning cards; empty when they weren't shown
};
// A player has left the tourney.
struct TourneyReportModel final : ReportModel {
    int place = 0;     // in which he finished
    Text lostNickName; // whom the player has knocked out
};

// The results since the table was opened.
class ResultService final : public Object {
public:
    const std::vector<Ref<ReportModel>>& reports() const noexcept { return reports_; }
    Signal<const Ref<ReportModel>&> oneReportSignal;
    void addReport(const Ref<ReportModel>& report) {
        reports_.push_back(report);
        oneReportSignal.dispatch(report);
    }
    // With the player's name: when it isn't known yet, the report waits for it.
    void addReport(const Ref<ReportModel>& report, const PokerPlayerModel& player) {
        report->nickName = player.nickName();
        if (foundation::StringUtil::isTextValid(report->nickName)) return addReport(report);
        const Ref<player::UserBaseModel> user = player.userModel();
        user->getAvatarModel().then(bind(this, [this, report, user] {
            report->nickName = user->nickName();
            addReport(report);
        }));
    }

private:
    std::vector<Ref<ReportModel>> reports_;
};

} // namespace poker::game
