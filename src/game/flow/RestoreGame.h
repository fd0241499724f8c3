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

class Interruption;

// To the table where the server has the player. If he sits nowhere, the open one is built anew.
class RestoreTableCommand final : public TableFlow {
public:
    void prepare() override;
    void execute() override;

private:
    void onEnd(bool isSuccessful, const Any& data) override;

    Ref<PokerGameModel> game_;
};

// After each start and each reconnect. Without a table the start goes on to the lobby, and whoever can't get
// back to his own is taken there. He is told what he has lost meanwhile.
class RestoreGameCommand final : public TableFlow {
public:
    void prepare() override;

private:
    void unblock() override;
    void onEnd(bool isSuccessful, const Any& data) override;
    void tellLosses() const;

    Inject<Interruption> interruption;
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
