#pragma once

#include "foundation/commands/SequenceMacro.h"
#include "game/flow/CurrentGame.h"
#include "game/flow/TableEntryLock.h"
#include "mvc/DirectCommandMap.h"
#include "mvc/ILogger.h"

namespace poker::popup {
class CloseViewManager;
}
namespace poker::connection {
class ConnectionService;
}
namespace poker::tourney {
class SnGTourneyGameService;
}

namespace poker::game {

// A way to a table, or away from it. What it blocks meanwhile is free again after any end, also after that of
// the session.
class TableFlow : public foundation::SequenceMacro {
public:
    ~TableFlow() override;
    void cancel() override;

protected:
    bool begin() override;
    // Nobody enters or leaves a table until the end.
    void closeEntry();
    // Nobody sees or touches the screen until the end.
    void cover();
    // The server may have the player at his tourney's table, or move him there meanwhile: he follows, but not
    // to the table where he has just not come in. The one that he watches may have ended: then he leaves.
    void followTourney(int failedTableId = 0);
    void returnToLobby(int failedTableId = 0);
    // What else it has blocked is free again.
    virtual void unblock() {}
    virtual void onEnd(bool isSuccessful, const Any& data) = 0;

    Inject<ILogger> logger;
    Inject<EventDispatcher> bus;
    Inject<DirectCommandMap> commands;
    Inject<CurrentGame> current;
    Inject<connection::ConnectionService> connection;
    Inject<tourney::SnGTourneyGameService> registration;

private:
    void release();
    void openEntry();

    Inject<TableEntryLock> entry;
    Inject<popup::CloseViewManager, OPTIONAL> backKey;
    bool isClosingEntry_ = false;
    bool isCovering_ = false;
};

} // namespace poker::game
