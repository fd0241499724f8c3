#pragma once

#include "connection/messaging/RequestCommand.h"
#include "table/records/TourneyContracts.h"
#include "tourney/RegistrationListeners.h"
#include "tourney/TourneyEvent.h"

namespace poker::connection {
class GameProvider;
}
namespace poker::table {
class GameProviderService;
}

// What the player asks of the server about his sit-and-go.
namespace poker::tourney {

class SnGTourneyGameService;

// Ends without a word once the player withdraws.
class RegisterSnGCommand final : public connection::RequestCommand<table::RegisterTourneyContract> {
public:
    void execute() override;
    void executeInternal() override;
    void dispatchComplete(bool success, const Any& data = {}) override;

private:
    void onResult(const table::RegisterTourneyContract* answer) override;

    Inject<EventDispatcher> bus;
    Inject<table::GameProviderService> tables;
    Inject<SnGTourneyGameService> registration;
    InjectData<TourneyEvent::ON_SNG_REGISTER> asked;
    Text refusal_;
};

class DeregisterSnGCommand final : public connection::RequestCommand<> {
public:
    void execute() override { setLimit(3); }
    void executeInternal() override;
    void dispatchComplete(bool success, const Any& data = {}) override;

private:
    void onResult(const Json*) override { dispatchComplete(true); }
    void dispatchUnclear() override;

    Inject<table::GameProviderService> tables;
    InjectData<TourneyEvent::ON_SNG_DEREGISTER> asked;
    bool isUnclear_ = false; // an earlier try may have succeeded
};

// A player who logs out withdraws first. Once his registration is gone, for whatever reason, nobody waits.
class DeregisterTourneyAfterLogoutCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    void finish(bool isGone);

    Inject<EventDispatcher> bus;
    Inject<SnGTourneyGameService> registration;
    Inject<connection::GameProvider> provider;
};

// To his place at the closed tourney, before play begins.
class TakeSngPlaceCommand final : public connection::RequestCommand<> {
public:
    void execute() override { setLimit(connection::PATIENT_TRIES); }
    void executeInternal() override;

private:
    void onResult(const Json*) override { dispatchComplete(true); }

    Inject<table::GameProviderService> tables;
    Inject<SnGTourneyGameService> registration;
};

class HasRegistrationGuard final : public Object {
public:
    bool approve() const;

private:
    Inject<SnGTourneyGameService> registration;
};

} // namespace poker::tourney
