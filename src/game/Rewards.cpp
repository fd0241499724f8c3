#include "game/Rewards.h"

#include <algorithm>

namespace poker::game {

double RewardModel::wholeAmount() const {
    double sum = 0;
    for (const Ref<PotModel>& pot : pots_)
        sum += pot->amount;
    return sum;
}

void RewardModel::addPot(const Ref<PotModel>& pot) {
    if (currentPlace_ > -1 && currentPlace_ != pot->currentPlace) throw Error("Invalid pot place");
    if (std::find(pots_.begin(), pots_.end(), pot) != pots_.end()) throw Error("Pot already added");
    currentPlace_ = pot->currentPlace;
    pots_.push_back(pot);
}

void RewardModel::addWinner(const Ref<RewardPlayerModel>& winner) {
    const Text id = winner->pokerPlayerModel->globalUserId();
    const bool isHere = std::any_of(winners_.begin(), winners_.end(), [&](const auto& other) {
        return other->pokerPlayerModel->globalUserId() == id;
    });
    if (!isHere) winners_.push_back(winner);
}

void RewardModel::updatePlayersBalance() {
    for (const Ref<RewardPlayerModel>& winner : winners_) {
        PokerPlayerModel& player = *winner->pokerPlayerModel;
        player.setBalance(player.balance() + wholeAmount() / static_cast<double>(winners_.size()));
    }
}

Ref<RewardModel> RewardQueueModel::getRewardByPlace(int place) const {
    for (const Ref<RewardModel>& reward : rewards_) {
        if (reward->currentPlace() == place) return reward;
    }
    return {};
}

void RewardQueueModel::run(Callback<> onComplete) {
    onComplete_ = std::move(onComplete);
    const auto paid =
        std::find_if(rewards_.begin(), rewards_.end(), [](const auto& reward) { return reward->isActive(); });
    if (paid != rewards_.end()) rewards_.erase(rewards_.begin(), paid + 1);
    next();
}

void RewardQueueModel::next() {
    if (rewards_.empty()) return std::exchange(onComplete_, {})();
    const Ref<RewardModel> reward = rewards_.front();
    rewards_.erase(rewards_.begin());
    const int answered = ++shown_;
    if (!table_) return;
    table_->raise(PokerGameEvent::REWARD, RewardShowing{reward, bind(this, [this, answered] {
                                                            if (answered != shown_) return;
                                                            ++shown_;
                                                            next();
                                                        })});
}

void RewardQueueModel::clear() {
    rewards_.clear();
    onComplete_ = {};
    ++shown_;
}

} // namespace poker::game
