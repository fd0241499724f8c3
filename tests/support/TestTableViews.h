#pragma once

#include "game/PokerGameModel.h"
#include "kernel/Subject.h"
#include "table/GameEvent.h"

namespace poker {

// Stands in for the views of an open table: answers what waits for its pictures.
class TestTableViews : public Object {
public:
    enum class Answers { AT_ONCE, IN_TIME, LATE, TWICE, NEVER };

    explicit TestTableViews(const Ref<game::PokerGameModel>& table, Answers manner = Answers::AT_ONCE)
        : answers(manner), table_(table.get()) {
        using game::PokerGameEvent;
        table->listen(PokerGameEvent::PUT_BOARD_CARDS, this, &TestTableViews::onBoardCards);
        table->listen(PokerGameEvent::ADD_POT, this, &TestTableViews::onPot);
        table->listen(PokerGameEvent::UPDATE_POT, this, &TestTableViews::onPot);
        table->listen(PokerGameEvent::REWARD, this, &TestTableViews::onReward);
        table->listen(PokerGameEvent::AFTER_GAME, this, [this] { movements_.renew(); });
    }

    Answers answers;

private:
    void onBoardCards(bool isAnimated) {
        if (isAnimated)
            answerAfter(0.6, [this] { table_->raise(table::GameEvent::ON_PUT_BOARD_CARDS_COMPLETE); });
    }
    void onPot(const game::PotShowing& showing) { answerAfter(0.5, showing.onComplete); }
    void onReward(const game::RewardShowing& showing) {
        const bool isShowingCards = table_->isShowRewardCombinationCards();
        after(isShowingCards ? 2 : 0, [reward = showing.rewardModel] { reward->updatePlayersBalance(); });
        answerAfter(isShowingCards ? 3.5 : 1, showing.completeCallback);
    }

    template <class Answer>
    void answerAfter(double seconds, Answer answer) {
        if (answers == Answers::NEVER) return;
        after(answers == Answers::LATE ? seconds * 4 : seconds, answer);
        if (answers == Answers::TWICE) after(seconds, answer);
    }
    template <class Work>
    void after(double seconds, Work work) {
        if (answers == Answers::AT_ONCE) return work();
        Loop::current().after(seconds * 1000, movements_.bind([work] { work(); }));
    }

    Weak<game::PokerGameModel> table_;
    Subject movements_{this};
};

} // namespace poker
