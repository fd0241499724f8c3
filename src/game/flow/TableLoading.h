#pragma once

#include "connection/messaging/RequestCommand.h"
#include "game/PokerGameModel.h"

// What is loaded of a table before it can be shown. Each fills the model that it is given.
namespace poker::game {
class PlayerActionService;
}
namespace poker::table {
class GameProviderService;
}

namespace poker::game {

class SubscribeOnGameCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    void finish(bool isSubscribed);

    Inject<ILogger> logger;
    Inject<EventDispatcher> bus;
    Inject<table::GameProviderService> tables;
    Inject<PokerGameModel> game;
};

// A table that is closed meanwhile takes nothing more.
template <class T>
class TableLoadingCommand : public connection::RequestCommand<T> {
public:
    void execute() override { this->setLimit(connection::PATIENT_TRIES); }
    void executeInternal() override {
        if (!game->isGameValid()) return this->dispatchComplete(false);
        ask(game->table().id());
    }

protected:
    virtual void ask(int tableId) = 0;
    virtual void fill(const T* answer) = 0;

    Inject<PokerGameModel> game;
    Inject<table::GameProviderService> tables;

private:
    void onResult(const T* answer) override {
        if (!game->isGameValid()) return this->dispatchComplete(false);
        fill(answer);
        this->dispatchComplete(game->isGameValid());
    }
};

class GetCurrentGameCommand final : public TableLoadingCommand<table::GameContractWrapper> {
    void ask(int tableId) override;
    void fill(const table::GameContractWrapper* answer) override;
    Any failure() const override;
};

class GetTablePlayersCommand final : public TableLoadingCommand<table::PokerPlayersContract> {
    void ask(int tableId) override;
    void fill(const table::PokerPlayersContract* answer) override;
};

class GetGamePotsCommand final : public TableLoadingCommand<table::PotsContractWrapper> {
    void ask(int tableId) override;
    void fill(const table::PotsContractWrapper* answer) override;
};

// The signed-in player's own record.
class GetMePlayerByGuidCommand final : public TableLoadingCommand<table::UpdatePokerPlayerContract> {
public:
    void execute() override;

private:
    void ask(int tableId) override;
    void fill(const table::UpdatePokerPlayerContract* answer) override;

    Inject<PlayerActionService> actions;
    Text globalUserId_;
};

} // namespace poker::game
