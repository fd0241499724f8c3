#include "game/screen/GameSidePanelView.h"

#include "display/Animator.h"
#include "foundation/platform/SystemUtil.h"
#include "popup/CloseViewManager.h"

namespace poker::game {

namespace {
constexpr std::uint32_t GROUND = 0x444444;
constexpr int PLACES = 7; // for buttons; the last ones stay free
} // namespace

GameSidePanelView::GameSidePanelView() {
    setSize(StageSize::height / 4 + StageSize::sideIndent, StageSize::height);
    setLayout(Column{.horizontal = HorizontalAlign::CENTER});
    setBackgroundSkin(make<Quad>(1, 1, GROUND));
    exit_ = addButton("exit");
    leave_ = addButton("leave");
    away_ = addButton("away");
    rebuy_ = addButton("rebuy");
    raiseOnTap(*exit_, ON_BUTTON_EXIT_TRIGGERED);
    raiseOnTap(*leave_, ON_BUTTON_LEAVE_TRIGGERED);
    raiseOnTap(*away_, ON_BUTTON_AWAY_TRIGGERED);
    raiseOnTap(*rebuy_, ON_BUTTON_REBUY_TRIGGERED);
    raiseOnTap(*addButton("settings"), ON_BUTTON_SETTINGS_TRIGGERED);
    if (foundation::SystemUtil::isDesktopOS())
        raiseOnTap(*addButton("screenshot"), ON_BUTTON_SCREENSHOT_TRIGGERED);
}

Ref<Button> GameSidePanelView::addButton(const std::string& name) {
    if (numChildren() > 0) add(picture("horizontalLine"))->setHeight(1);
    return add(
        make<Button>(phrase("view.gameSidePanel." + name), "theme_style_name_button_game_sidepanel_" + name),
        {.height = StageSize::height / PLACES, .percentWidth = 100});
}

void GameSidePanelView::raiseOnTap(Button& button, const EventName<ControlEvent>& event) {
    button.listen(ControlEvent::TRIGGERED, this, [this, event] {
        if (!isOpen_) return;
        clearBlinkExitButtonTween();
        raise(event);
    });
}

void GameSidePanelView::onCloseDrawer() {
    isOpen_ = false;
    clearBlinkExitButtonTween();
}

void GameSidePanelView::delayedBlinkExitButton(double delay) {
    clearBlinkExitButtonTween();
    if (!highlight_) {
        highlight_ = make<Quad>(explicitWidth(), StageSize::height / PLACES);
        highlight_->setTouchable(false);
        highlight_->setAlpha(0);
        exit_->addChildAt(highlight_, 0);
    }
    popup::CloseViewManager::getInstance().mapScreen(
        *this, bind(this, [this](DisplayObject&) { raise(ON_BUTTON_EXIT_TRIGGERED); }));
    Animator::current().tween(*highlight_, 0.3).to(property::ALPHA, 0.7).delay(delay);
    Animator::current().tween(*highlight_, 0.2).to(property::ALPHA, 0.3).delay(delay + 0.3);
}

void GameSidePanelView::clearBlinkExitButtonTween() {
    if (!highlight_) return;
    Animator::current().cancelTweensOf(*highlight_);
    highlight_->setAlpha(0);
    popup::CloseViewManager::getInstance().unmapView(*this);
}

} // namespace poker::game
