#include "profile/window/StatisticsView.h"

#include "foundation/format/NumberFormatter.h"
#include "kernel/Number.h"

namespace poker::profile {

using foundation::NumberFormatter;

namespace {

constexpr const char* VIP_PAD = "vipPad"; // only VIP players have it
constexpr const char* STATUS_PAD = "statusPad";
constexpr const char* POPULARITY_PAD = "popularityPad";
constexpr const char* PLAY_COUNTER_PAD = "playCounterPad";
constexpr const char* WIN_PERCENT_PAD = "winPercentPad";
constexpr const char* COMBINATION_PAD = "combinationPad";
constexpr const char* MAX_WIN_PAD = "maxWinPad";

constexpr int GAMES_DIGITS = 15;
constexpr int WIN_DIGITS = 9;

Statistic statistic(const char* name, Words info) {
    return {name, phrase(std::string("popups.userProfilePopup.profile.statistic.") + name), std::move(info)};
}

} // namespace

void StatisticsViewListItemRenderer::initialize() {
    constexpr double PADDING = 3;
    setHeight(MEDIUM_INDENT);
    setLinePadding(PADDING);
    label_ = add("", {.left = PADDING, .middle = 0});
    info_ = add("", {.right = PADDING, .middle = 0});
}

void StatisticsViewListItemRenderer::commitData() {
    label_->setText(item().label);
    info_->setText(item().info);
}

StatisticsView::StatisticsView() {
    for (const char* name :
         {STATUS_PAD, POPULARITY_PAD, PLAY_COUNTER_PAD, WIN_PERCENT_PAD, COMBINATION_PAD, MAX_WIN_PAD}) {
        statistics_->add(statistic(name, "-"));
    }
    const auto list = add(make<controls::CustomList>(), FILLING);
    list->setSelectable(false);
    list->setScrollBars(ScrollBars::NONE);
    showRows<StatisticsViewListItemRenderer>(*list, statistics_);
}

void StatisticsView::addOrUpdateVipStatus(Words status) {
    if (statistics_->at(0).name == VIP_PAD) return update(VIP_PAD, std::move(status));
    statistics_->addAt(statistic(VIP_PAD, std::move(status)), 0);
}

void StatisticsView::removeVipStatus() {
    if (statistics_->at(0).name == VIP_PAD) statistics_->removeAt(0);
}

void StatisticsView::updateStatusGifts(Words name) {
    update(STATUS_PAD, std::move(name));
}
void StatisticsView::updatePopularity(double amount) {
    update(POPULARITY_PAD, numberText(amount));
}
void StatisticsView::updateGamesPlayed(double count) {
    update(PLAY_COUNTER_PAD, NumberFormatter::format(count, GAMES_DIGITS));
}
void StatisticsView::updateWinPercent(int percent) {
    update(WIN_PERCENT_PAD, std::to_string(percent) + "%");
}
void StatisticsView::updateBestCombo(Words comboName) {
    update(COMBINATION_PAD, std::move(comboName));
}
void StatisticsView::updateMaxWin(double amount) {
    update(MAX_WIN_PAD, NumberFormatter::format(amount, WIN_DIGITS));
}

void StatisticsView::update(const char* name, Words info) {
    statistics_->changeField(name, &Statistic::info, info);
}

} // namespace poker::profile
