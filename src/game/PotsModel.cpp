#include "game/PotsModel.h"

#include "foundation/text/StringUtil.h"
#include "mvc/Context.h"

namespace poker::game {

PotModel::PotModel(const table::PotContract& contract) : id_(contract.id) {
    update(contract);
}

void PotModel::update(const table::PotContract& contract) {
    if (!contract.playerIndexes.isNone() && contract.playerIndexes != playerIndexesText_) {
        playerIndexesText_ = contract.playerIndexes;
        playerIndexes_.clear();
        for (const Text& seat : foundation::StringUtil::split(playerIndexesText_, ','))
            playerIndexes_.push_back(toInt32(Any(seat).number()));
    }
    amount = contract.amount;
    isActive = contract.isActive;
    currentPlace = contract.currentPlace;
}

bool PotModel::compareWithContract(const table::PotContract& contract) const {
    return contract.id == id_ && contract.amount == amount && contract.isActive == isActive &&
           contract.currentPlace == currentPlace && contract.playerIndexes == playerIndexesText_;
}

double PotsModel::potsAmount() const {
    double sum = 0;
    for (const Ref<PotModel>& pot : pots_)
        sum += pot->amount;
    return sum;
}

Ref<PotModel> PotsModel::getPotById(double id) const {
    for (const Ref<PotModel>& pot : pots_) {
        if (pot->id() == id) return pot;
    }
    return {};
}

bool PotsModel::updateNeeded(const table::PotContract& contract) const {
    const Ref<PotModel> pot = getPotById(contract.id);
    return pot && !pot->compareWithContract(contract);
}

Ref<PotModel> PotsModel::addPot(const table::PotContract& contract) {
    if (hasPotById(contract.id)) throw Error("Pot already added");
    const auto pot = make<PotModel>(contract);
    pot->number = countPots();
    pots_.push_back(pot);
    logger->debug("add pot: {0}", contract);
    return pot;
}

void PotsModel::updatePotByContract(const table::PotContract& contract) {
    const Ref<PotModel> pot = getPotById(contract.id);
    if (!pot) throw Error("Pot model not found");
    pot->update(contract);
    logger->debug("update pot: {0}", contract);
}

void PotsModel::updatePotsByContract(const std::vector<table::PotContract>& contracts) {
    for (const table::PotContract& contract : contracts) {
        if (hasPotById(contract.id)) {
            updatePotByContract(contract);
        } else {
            // Not on the table yet: its chips come there with this new record.
            logger->debug("pot model not found: {0}", contract);
        }
    }
}

void PotsModel::removePotById(double id) {
    std::erase(pots_, getPotById(id));
}

void PotsModel::clear() {
    pots_.clear();
    cleared.dispatch();
}

void PutPotsModel::run(const Ref<PotList>& list, Callback<> onComplete) {
    const std::vector<table::PotContract>& contracts = list->pots;
    logger->debug("run, potContracts: {0}", contracts.size());
    auto first = contracts.end();
    while (first != contracts.begin() && !(first - 1)->isActive)
        --first;
    for (; first != contracts.end(); ++first) {
        if (!pots_->hasPotById(first->id)) pots_->addPot(*first);
    }
    table_->raise(PokerGameEvent::ADD_POTS);
    onComplete();
}

void PutPotsQueueModel::run(const Ref<PotList>& pots, Callback<> onComplete) {
    logger->debug("run, pots: {0}", pots->pots.size());
    list_ = pots;
    onComplete_ = std::move(onComplete);
    heldObjects->hold(*this, [](Object& queue) { static_cast<PutPotsQueueModel&>(queue).end(); });
    pots_->cleared.add(bind(this, &PutPotsQueueModel::end));
    next();
}

void PutPotsQueueModel::next() {
    while (list_ && !list_->pots.empty()) {
        const table::PotContract contract = list_->pots.front();
        list_->pots.erase(list_->pots.begin());
        if (!pots_->hasPotById(contract.id)) return show(PokerGameEvent::ADD_POT, pots_->addPot(contract));
        if (pots_->updateNeeded(contract)) {
            pots_->updatePotByContract(contract);
            return show(PokerGameEvent::UPDATE_POT, pots_->getPotById(contract.id));
        }
    }
    const Callback<> onComplete = onComplete_;
    end();
    onComplete();
}

void PutPotsQueueModel::show(const EventName<PokerGameEvent, PotShowing>& name, const Ref<PotModel>& pot) {
    const int answered = ++shown_;
    table_->raise(name, PotShowing{pot, bind(this, [this, answered] {
                                       if (answered != shown_ || !list_) return;
                                       ++shown_;
                                       next();
                                   })});
}

void PutPotsQueueModel::end() {
    const Ref<PutPotsQueueModel> self(this);
    heldObjects->release(*this);
    pots_->cleared.remove(bind(this, &PutPotsQueueModel::end));
    list_ = nullptr;
    onComplete_ = {};
}

} // namespace poker::game
