#pragma once

#include "foundation/commands/SequenceMacro.h"
#include "mvc/ILogger.h"

namespace poker::session {

// Once the player may play: to his table or to the lobby, and to what only makes sense there.
class LoadApplicationAfterInitCommand final : public foundation::SequenceMacro {
public:
    void prepare() override;
    void execute() override;

private:
    void onEnd();

    Inject<EventDispatcher> bus;
    Inject<ILogger> logger;
};

} // namespace poker::session
