#pragma once

#include "controls/View.h"
#include "kernel/Subject.h"
#include "mvc/Mediator.h"

namespace poker::game {

class PokerGameModel;

// How the tourney stands that is played at the open table.
class PanelTourneyInfoView final : public LayoutGroup {
public:
    PanelTourneyInfoView();

    void setTourneyBlinds(int minBlind, int maxBlind);
    // How many are still in, and how many win a prize.
    void setPlayersCount(int playersCount, int prizesCount);
    void setTourneyTime(const std::string& time) { time_->setText(time); }
    // The time is what is left of it, not what has passed.
    void setTourneyTimeLimit(bool isTimeLimit);

private:
    struct Row {
        Ref<Label> caption;
        Ref<Label> value;
    };
    Row addRow();

    Ref<Label> blinds_;
    Ref<Label> players_;
    Ref<Label> timeCaption_;
    Ref<Label> time_;
};

class PanelTourneyInfoViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    void onCreateGame(const Ref<PokerGameModel>& game);
    void showBlinds();
    void showPlayers();
    void showTime();

    Inject<PanelTourneyInfoView> view;
    Ref<PokerGameModel> game_;
    Subject gameEvents_{this};
};

} // namespace poker::game
