#include "inbox/ReportsView.h"

#include "controls/View.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/format/NumberFormatter.h"
#include "foundation/locale/LocaleUtil.h"
#include "game/PokerGameModel.h"
#include "game/ResultService.h"

namespace poker::inbox {

using game::TourneyReportModel;

namespace {

constexpr double PIECE_GAP = 5;
constexpr double LINE_GAP = 2;
constexpr int DIGITS = 5;
constexpr std::size_t LONGEST_NAME = 20;
constexpr double CHIP_SIZE = 0.7; // of its texture
constexpr double SCROLL_SECONDS = 0.5;

using Piece = Ref<DisplayObject>;

Piece name(const Text& nickName) {
    return make<Label>(std::string(foundation::truncate(nickName, LONGEST_NAME)),
                       "style_label_myriad_pro_semi_bold_small_red_safe");
}
Piece amount(double value) {
    return make<Label>(foundation::NumberFormatter::format(value, DIGITS));
}
Piece chip() {
    const auto image = picture("chip_currency");
    return picture("chip_currency", CHIP_SIZE * image->width());
}

struct Line {
    const char* phrase;
    std::vector<Piece> pieces; // for the places of the phrase
};

Line lineOf(const ReportModel& report) {
    const double chips = report.rewardAmount;
    if (const auto* tourney = dynamic_cast<const TourneyReportModel*>(&report)) {
        if (!tourney->lostNickName.empty()) {
            return {"reports.tourney.kickOut",
                    {name(report.nickName), name(tourney->lostNickName), amount(chips), chip()}};
        }
        return {"reports.tourney.reward",
                {name(report.nickName), make<Label>(std::to_string(tourney->place)), amount(chips), chip()}};
    }
    if (report.comboNameTag.empty())
        return {"reports.regular.reward", {name(report.nickName), amount(chips), chip()}};
    return {"reports.regular.rewardWithCombination",
            {name(report.nickName), amount(chips), chip(), make<Label>(phrase(report.comboNameTag))}};
}

} // namespace

ReportsViewListItemRenderer::ReportsViewListItemRenderer() {
    setLayout(Flow{.gap = PIECE_GAP, .rowGap = LINE_GAP, .vertical = VerticalAlign::MIDDLE});
}

void ReportsViewListItemRenderer::commitData() {
    while (numChildren() > 0)
        childAt(0)->dispose();
    const auto [key, pieces] = lineOf(*item());
    std::vector<Any> places;
    for (std::size_t i = 0; i < pieces.size(); ++i)
        places.emplace_back("@" + std::to_string(i) + "@");
    const Text line = foundation::LocaleUtil::getInstance()->getPhrase(key, places);
    for (const Text& part : foundation::StringUtil::split(line, '@')) {
        const bool isPlace = part.size() == 1 && part[0] >= '0' && part[0] <= '3';
        const auto place = isPlace ? static_cast<std::size_t>(part[0] - '0') : pieces.size();
        if (place < pieces.size()) {
            addChild(pieces[place]);
        } else if (!isPlace && foundation::StringUtil::isTextValid(part)) {
            add(std::string(foundation::StringUtil::trim(part)));
        }
    }
}

ReportsView::ReportsView() {
    list_ = add(make<controls::CustomList>(), FILLING);
    list_->setArrangement({.gap = SMALL_INDENT});
    list_->setSelectable(false);
    showRows<ReportsViewListItemRenderer>(*list_, reports_);
}

void ReportsView::setReports(const std::vector<Ref<ReportModel>>& reports) {
    reports_->reset(reports);
    validate(); // it has no size before
    list_->scrollToEnd();
}

void ReportsView::addReport(const Ref<ReportModel>& report) {
    reports_->add(report);
    list_->scrollToEnd(SCROLL_SECONDS);
}

void ReportsViewMediator::initialize() {
    rememberedEvents->listen(foundation::ApplicationEvent::CREATE_GAME, this,
                             &ReportsViewMediator::onCreateGame);
}

void ReportsViewMediator::onCreateGame(const Ref<game::PokerGameModel>& game) {
    game_.renew();
    game_.listen(game->results().oneReportSignal,
                 [this](const Ref<ReportModel>& report) { view->addReport(report); });
    view->setReports(game->results().reports());
}

} // namespace poker::inbox
