#pragma once

#include "game/popups/PopupBuyInView.h"
#include "kernel/Loop.h"
#include "popup/PopupMediator.h"
#include "popup/Windows.h"

namespace poker::foundation {
class SettingsManager;
}
namespace poker::player {
class UserApplicationModel;
}
namespace poker::popup {
class IPromptManager;
}
namespace poker::video {
class CameraRequest;
class CameraService;
} // namespace poker::video

namespace poker::game {

class CurrentGame;
class PokerGameModel;

// Raises "on_buy_in" once for each showing, unless something else closes the popup.
class PopupBuyInViewMediator final : public popup::PopupMediator<PopupBuyInView> {
public:
    static constexpr int BUY_IN_SECONDS_TIME = 15;

    void initialize() override;

private:
    void onClose() override;
    void answer(double amount);
    void offerAmounts();
    void updateChips();
    void updateActionButton();
    void onAction();
    void startCountdown();
    void showSecondsLeft();
    void onExpiry();
    double chips() const;

    Inject<CurrentGame> current;
    Inject<player::UserApplicationModel> user;
    Inject<foundation::SettingsManager> settings;
    Inject<video::CameraService> camera;
    Inject<video::CameraRequest> cameraRequest;
    Inject<popup::Window<popup::MarketOpening>> market;
    Inject<popup::IPromptManager> prompts;
    Ref<PokerGameModel> game_;
    Ref<Timer> timer_ = make<Timer>(1000, BUY_IN_SECONDS_TIME);
};

} // namespace poker::game
