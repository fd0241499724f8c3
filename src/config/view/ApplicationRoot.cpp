#include "config/view/ApplicationRoot.h"

#include "assets/theme/PokerTheme.h"
#include "config/view/PreloaderView.h"
#include "display/GpuStage.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/events/GameEvent.h"
#include "foundation/locale/ILocaleUtil.h"
#include "lobby/LobbyView.h"

namespace poker::config {

using foundation::ApplicationEvent;

void NetworkErrorView::show(const std::string& text, bool isLoading) {
    if (!bar_) {
        bar_ = make<popup::LoadingBar>();
        bar_->setBarSize(24);
        cover_->setAlpha(0.85);
        label_->setStyleName(assets::PokerTheme::STATUS_LABEL);
        for (const Ref<DisplayObject>& part :
             {Ref<DisplayObject>(cover_), Ref<DisplayObject>(label_), Ref<DisplayObject>(bar_)})
            addChild(part);
    }
    label_->setText(text);
    isLoading ? bar_->show() : bar_->hide();
    invalidate(LAYOUT);
}

void NetworkErrorView::draw() {
    saveMeasurements(stage()->stageWidth(), stage()->stageHeight());
    cover_->setScaleX(width());
    cover_->setScaleY(height());
    label_->validate();
    label_->moveTo((width() - label_->width()) / 2, height() / 2 + 12);
    bar_->moveTo((width() - bar_->width()) / 2, height() / 2 - 24);
}

void ApplicationRoot::showScreen(const Ref<DisplayObject>& screen) {
    if (screen_) screen_->dispose();
    screen_ = screen;
    addChildAt(screen, 0);
}

void ApplicationRoot::showNetworkError(const std::string& text, bool isLoading) {
    if (!networkError_) networkError_ = make<NetworkErrorView>();
    addChild(networkError_);
    networkError_->show(text, isLoading);
}

void ApplicationRoot::hideNetworkError() {
    if (networkError_) networkError_->removeFromParent();
}

void ApplicationRootMediator::initialize() {
    bus->listen(ApplicationEvent::CREATE_PRELOADER, this, [this] {
        if (!dynamic_cast<PreloaderView*>(root->screen())) root->showScreen(make<PreloaderView>());
    });
    bus->listen(ApplicationEvent::CREATE_LOBBY, this, [this] { root->showScreen(make<lobby::LobbyView>()); });
    bus->listen(ApplicationEvent::SHOW_NETWORK_ERROR_VIEW, this, &ApplicationRootMediator::onNetworkError);
    bus->listen(ApplicationEvent::HIDE_NETWORK_ERROR_VIEW, this, [this] { root->hideNetworkError(); });
    // There is no open table to restore yet.
    bus->listen(foundation::GameEvent::RESTORE_GAME_AFTER_RECONNECT, this,
                [this] { root->hideNetworkError(); });
    bus->raise(ApplicationEvent::INIT_APPLICATION);
}

void ApplicationRootMediator::onNetworkError(ApplicationEvent& event) {
    const Json& data = event.data.get<Json>();
    root->showNetworkError(locale->getPhrase(data["localeTag"].text()), data["showLoading"].flag());
}

} // namespace poker::config
