#pragma once

#include "game/flow/TableFlow.h"

namespace poker::foundation {
class ILocaleUtil;
}
namespace poker::player {
class UserApplicationModel;
}
namespace poker::popup {
class IPromptManager;
}

namespace poker::game {

// With what the player went into a lost connection. It may be lost again before he is told what is gone.
struct Belongings final : Object {
    bool isKept = false;  // until he has been told
    double chips = 0;     // in his pocket
    bool hasSeat = false; // at a cash table
};

// After the start: to the table where the server has the player. Without one the lobby follows.
class RestoreGameCommand final : public TableFlow {
public:
    void prepare() override;

private:
    void onEnd(bool isSuccessful, const Any& data) override;

    Inject<Belongings> before;
    Ref<PokerGameModel> game_;
};

// Builds the open table anew; its player keeps his seat.
class RestoreCurrentGameCommand final : public TableFlow {
public:
    void prepare() override;
    void execute() override;

private:
    void onEnd(bool isSuccessful, const Any& data) override;

    Ref<PokerGameModel> game_;
};

// After a lost connection: back to the open table, or to the lobby when it can't be found any more. The
// player is told what he has lost meanwhile.
class RestoreGameAfterReconnectCommand final : public TableFlow {
public:
    void prepare() override;

private:
    void unblock() override;
    void onEnd(bool isSuccessful, const Any& data) override;
    void tellLosses() const;

    Inject<Belongings> before;
    Inject<player::UserApplicationModel> user;
    Inject<popup::IPromptManager> prompts;
    Inject<foundation::ILocaleUtil> locale;
    Ref<PokerGameModel> lost_;
};

// A running tourney may move its player: he follows to the table that the server names. The payload
// "failedTableId" is one where he has just not come in: it isn't tried again.
class CheckCurrentGameAndReplace final : public foundation::SequenceMacro {
public:
    void prepare() override;

private:
    void onFound(bool isSuccessful, const Any& data);

    Inject<ILogger> logger;
    Inject<EventDispatcher> bus;
    Inject<CurrentGame> current;
    Inject<player::UserApplicationModel> user;
    InjectValue<int, OPTIONAL> failedTableId{"failedTableId"};
};

} // namespace poker::game
