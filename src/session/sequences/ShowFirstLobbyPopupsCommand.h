#pragma once

#include "foundation/commands/SequenceMacro.h"

namespace poker::foundation {
class SettingsManager;
}

namespace poker::session {

// What opens by itself once the player has come to the lobby, each window above the one before.
class ShowFirstLobbyPopupsCommand final : public foundation::SequenceMacro {
public:
    void prepare() override;
    void execute() override;

private:
    void onEnd();

    Inject<foundation::SettingsManager> settings;
};

} // namespace poker::session
