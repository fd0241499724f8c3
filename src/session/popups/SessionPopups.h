#pragma once

#include "connection/records/SessionContracts.h"
#include "mvc/EventCommandMap.h"
#include "popup/PopupMediator.h"
#include "popup/frame/BasePopupView.h"
#include "session/popups/ISessionPopups.h"

namespace poker::session {

// The server has stopped the game for the player. Only its button closes it.
class SessionPopupView : public popup::BasePopupView {
public:
    static constexpr EventName<ControlEvent> BUTTON_OK_TRIGGERED{"button_ok_triggered"};

protected:
    // Sizes are percents of the stage's height.
    SessionPopupView(double width, double height);
    Ref<Button> makeButton(Words label);
};

class PopupTechnicalWorksView final : public SessionPopupView {
public:
    PopupTechnicalWorksView();
};

class GameBanPopupView final : public SessionPopupView {
public:
    GameBanPopupView();
    connection::UserGameBannedContract data;
    // The key of the reason.
    void setBanReason(const Text& tag);
    void setBanEndDate(const Text& date);

private:
    Ref<Label> reason_;
    Ref<Label> end_;
};

// The same account has signed in elsewhere.
class PopupDestroySession final : public SessionPopupView {
public:
    PopupDestroySession();
};

template <class View>
class SessionPopupMediator : public popup::PopupMediator<View> {
protected:
    SessionPopupMediator() {
        this->view->listen(SessionPopupView::BUTTON_OK_TRIGGERED, this, [this] { this->onClose(); });
    }
};

class PopupTechnicalWorksViewMediator final : public SessionPopupMediator<PopupTechnicalWorksView> {
public:
    void initialize() override;
};

class GameBanPopupViewMediator final : public SessionPopupMediator<GameBanPopupView> {
public:
    void initialize() override;

private:
    void onClose() override;
};

class PopupDestroySessionMediator final : public SessionPopupMediator<PopupDestroySession> {
public:
    void initialize() override;

private:
    void onClose() override;
};

// Opens these windows when the server says so; during a start-up they wait for its end.
class SessionPopups final : public Object, public ISessionPopups {
public:
    void postConstruct();
    void showGameBan(const connection::UserGameBannedContract& ban) override;
    void showTechnicalWorks() override;

private:
    void whenReady(std::function<void()> show);

    Inject<EventDispatcher> bus;
    Inject<EventCommandMap> events;
    Inject<popup::PopupManager> popups;
    std::vector<std::function<void()>> waiting_;
    bool isReady_ = false;
    bool isMaintained_ = false; // the connection was lost after the notice
};

} // namespace poker::session
