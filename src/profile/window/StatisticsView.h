#pragma once

#include "controls/Lists.h"
#include "controls/View.h"
#include "kit/Rows.h"

namespace poker::profile {

struct Statistic {
    std::string name;
    Words label;
    Words info;
};

class StatisticsViewListItemRenderer final
    : public RowOf<StatisticsViewListItemRenderer, Statistic, controls::ExtendedLayoutGroupListItemRenderer> {
    void initialize() override;
    void commitData() override;
    Ref<Label> label_;
    Ref<Label> info_;
};

// How a player plays, line by line. What isn't known yet is a dash.
class StatisticsView final : public Styled<StatisticsView, LayoutGroup> {
public:
    StatisticsView();

    void addOrUpdateVipStatus(Words status);
    void removeVipStatus();
    void updateStatusGifts(Words name);
    void updatePopularity(double amount);
    void updateGamesPlayed(double count);
    void updateWinPercent(int percent);
    void updateBestCombo(Words comboName);
    void updateMaxWin(double amount);

private:
    void update(const char* name, Words info);

    Ref<Items<Statistic>> statistics_ = make<Items<Statistic>>();
};

} // namespace poker::profile
