#pragma once

#include "foundation/commands/AsyncCommand.h"
#include "mvc/ILogger.h"

namespace poker::lobby {
class OpenLobby;
}
namespace poker::popup {
class PopupManager;
}

namespace poker::bonus {

class BonusService;
class MiniGamesPictures;

// Offers the day's bonus in the lobby once it can be collected.
class ShowDailyBonusCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    void onConfig();
    void show();

    Inject<ILogger> logger;
    Inject<BonusService> bonuses;
    Inject<MiniGamesPictures> pictures;
    Inject<lobby::OpenLobby> lobby;
    Inject<popup::PopupManager, LATE> popups; // a session without a screen has none
    Ref<Object> loaded_;
};

} // namespace poker::bonus
