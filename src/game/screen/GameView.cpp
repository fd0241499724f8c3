#include "game/screen/GameView.h"

#include <algorithm>
#include <cmath>

#include "controls/Buttons.h"
#include "controls/PanGestureSlider.h"
#include "display/Animator.h"
#include "game/screen/GameRoom.h"

namespace poker::game {

using controls::PanEvent;
using controls::PanGestureSlider;
using Side = controls::PanGestureRelativePosition;

namespace {
constexpr double INDENT = 5;
constexpr double SLIDE_SECONDS = 1;
constexpr std::size_t ABOVE_THE_GROUND = 2;
} // namespace

GameView::GameView()
    : pan_(make<PanGestureSlider>(*this)),
      hint_(make<Button>(phrase("view.quickPagingTables"), "theme_style_name_quick_paging_tables")) {
    add(picture("gameBg_tile"), FILLING)->setTiled(true);
    add(picture("gameBg_light"), FILLING);
    const auto corner = add(Row{.gap = INDENT}, {.left = StageSize::sideIndent + INDENT, .top = 0});
    const auto menu = corner->add(make<Button>("", "theme_style_name_open_top_panel"));
    menu->listen(ControlEvent::TRIGGERED, this, [this] { raise(GameViewEvent::LEFT_DRAWER_TOGGLE); });
    corner->add(picture("top_line"), {.height = 60});
    const auto news = add(Row{.gap = 2 * INDENT}, {.right = StageSize::sideIndent + INDENT, .top = 0});
    news->add(picture("top_line"), {.height = 60});
    notifications_ = news->add(make<controls::NotificationButton>());
    notifications_->listen(ControlEvent::TRIGGERED, this,
                           [this] { raise(GameViewEvent::ON_BUTTON_NOTIFICATION_TRIGGERED); });

    hint_->setTouchable(false);
    pan_->setEnabled(false);
    pan_->setDirection(PanGestureSlider::Direction::HORIZONTAL);
    pan_->customHitTest = [this](Point place) { return room_ && !room_->isKeyAt(place); };
    pan_->listen(PanEvent::CHANGED, this, &GameView::onPan);
    pan_->listen(PanEvent::ENDED, this, &GameView::onPanEnd);
}

GameView::~GameView() = default;

void GameView::draw() {
    StageGroup::draw();
    if (!isInvalid(SIZE)) return;
    pan_->setSlop(0.2 * width());
    pan_->slideBounds = {0, 0, width(), height()};
}

void GameView::setNewNotificationIcon(bool isShown) {
    notifications_->setIconShow(isShown);
}

void GameView::openRoom() {
    destroyCurrentRoom();
    room_ = make<GameRoom>();
    addChild(room_);
    room_->showGame();
}

void GameView::destroyCurrentRoom() {
    disabledPanGestures();
    if (const Ref<GameRoom> old = std::exchange(room_, nullptr)) old->dispose();
    if (const Ref<GameRoom> next = std::exchange(next_, nullptr)) next->dispose();
}

void GameView::slideToNextRoom(bool isFromRight) {
    if (!room_ || next_) return;
    disabledPanGestures();
    next_ = make<GameRoom>();
    addChildAt(next_, ABOVE_THE_GROUND);
    next_->showTable();
    const double way = isFromRight ? -StageSize::width : StageSize::width;
    next_->setX(-way);
    Animator::current().tween(*room_, SLIDE_SECONDS).to(property::X, way).ease(ease::linear);
    Animator::current()
        .tween(*next_, SLIDE_SECONDS)
        .to(property::X, 0)
        .ease(ease::linear)
        .onComplete(bind(this, [this] { raise(GameViewEvent::COMPLETE); }));
}

void GameView::bringRoomBack() {
    const Ref<GameRoom> next = std::exchange(next_, nullptr);
    if (!next) return;
    next->dispose();
    Animator::current().cancelTweensOf(*room_);
    room_->setX(0);
}

void GameView::enabledPanGestures() {
    if (!room_ || next_) return;
    pan_->setTargetSlide(room_);
    pan_->setEnabled(true);
}

void GameView::disabledPanGestures() {
    pan_->setEnabled(false);
    pan_->setTargetSlide(nullptr);
    removeHint();
}

void GameView::onPan(const PanEvent& event) {
    Animator::current().cancelTweensOf(*room_); // it may still be on its way back
    if (event.side == Side::NONE) return removeHint();
    showHint(event.side == Side::RIGHT);
}

void GameView::onPanEnd(const PanEvent& event) {
    removeHint();
    if (event.side == Side::RIGHT) return raise(GameViewEvent::PAN_GESTURE_RIGHT_DIRECTION);
    if (event.side == Side::LEFT) return raise(GameViewEvent::PAN_GESTURE_LEFT_DIRECTION);
    // It may lie further away than the stage is wide: the window was wider just now.
    const double way = std::min(1.0, std::abs(room_->x()) / StageSize::width);
    Animator::current().tween(*room_, way * SLIDE_SECONDS).to(property::X, 0).ease(ease::linear);
}

void GameView::showHint(bool isLeft) {
    if (hint_->parent()) return;
    addChild(hint_);
    hint_->setWidth(0.17 * StageSize::width);
    hint_->validate();
    hint_->setPivot(hint_->width() / 2, hint_->height() / 2);
    const double middle = INDENT + hint_->width() / 2;
    hint_->moveTo(isLeft ? middle : StageSize::width - middle, StageSize::height / 2);
    Animator::current().tween(*hint_, 0.2).fromTo(property::SCALE, 0.8, 1).ease(ease::backOut);
}

void GameView::removeHint() {
    Animator::current().cancelTweensOf(*hint_);
    hint_->setScale(1);
    hint_->removeFromParent();
}

} // namespace poker::game
