#pragma once

#include "foundation/commands/SequenceMacro.h"

namespace poker::session {

// Once the player may play: to his table or to the lobby, and to what only makes sense there.
class LoadApplicationAfterInitCommand final : public foundation::SequenceMacro {
public:
    void prepare() override;
    void execute() override;

private:
    void onEnd();

    Inject<EventDispatcher> bus;
};

} // namespace poker::session
