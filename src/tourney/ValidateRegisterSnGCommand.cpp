#include "tourney/ValidateRegisterSnGCommand.h"

#include "connection/messaging/RequestCommand.h"
#include "game/flow/RestoreGame.h"
#include "player/user/UserApplicationModel.h"
#include "table/TableFactory.h"
#include "table/TableService.h"
#include "tourney/SnGTourneyGameService.h"
#include "tourney/TourneyService.h"

namespace poker::tourney {

namespace {

class ValidateRegisterSnGByRoomCommand final
    : public connection::RequestCommand<table::TourneyValidateContract> {
public:
    void execute() override { setLimit(3); }
    void executeInternal() override {
        tourneys->validateRegistrationSnG(user->globalUserId(), responder(), 5);
    }

private:
    void onResult(const table::TourneyValidateContract* answer) override {
        if (!answer) return dispatchFail();
        found->tourneyContract = *answer;
        dispatchComplete(true);
    }

    Inject<TourneyService> tourneys;
    Inject<player::UserApplicationModel> user;
    Inject<ValidateSnGTourneyModel> found;
};

class RestoreSnGTableCommand final : public connection::RequestCommand<table::TableContractWrapper> {
public:
    void execute() override { setLimit(3); }
    void executeInternal() override {
        tables->getTableById(found->tourneyContract->gameTableId, responder(), 3);
    }

private:
    void onResult(const table::TableContractWrapper* answer) override {
        if (!answer || !answer->table) return dispatchFail();
        found->tourneyTableModel = factory->getTableByContract(*answer->table).as<table::TourneyTableModel>();
        dispatchComplete(true);
    }

    Inject<table::TableService> tables;
    Inject<table::TableFactory> factory;
    Inject<ValidateSnGTourneyModel> found;
};

} // namespace

void ValidateRegisterSnGCommand::prepare() {
    found_ = make<ValidateSnGTourneyModel>();
    setAtomic(false);
    add<ValidateRegisterSnGByRoomCommand>().withPayloads(found_);
    add<RestoreSnGTableCommand>().withPayloads(found_).withGuards(
        [found = found_] { return found->tourneyContract && !found->tourneyContract->guid.empty(); });
}

void ValidateRegisterSnGCommand::execute() {
    before_ = registrations->registration();
    registerCompleteCallback(bind(this, &ValidateRegisterSnGCommand::onEnd));
}

void ValidateRegisterSnGCommand::onEnd() {
    // The player has registered, or withdrawn, since the server was asked.
    if (registrations->registration() != before_) return logger->debug("The answer is out of date");
    logger->debug("registered: {0}", static_cast<bool>(found_->tourneyTableModel));
    if (found_->tourneyTableModel) {
        registrations->validateCompleteWithTourney(*found_);
    } else {
        registrations->validateCompleteWithOutTourney();
    }
}

void RenewRegistrationCommand::prepare() {
    add<ValidateRegisterSnGCommand>();
    add<game::CheckCurrentGameAndReplace>().withGuards([this] { return registrations->isTourneyClosed(); });
}

} // namespace poker::tourney
