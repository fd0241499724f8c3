#pragma once

#include "controls/View.h"

namespace poker::controls {
class NotificationButton;
class PanEvent;
class PanGestureSlider;
} // namespace poker::controls

namespace poker::game {

class GameRoom;

class GameViewEvent final : public DisplayEvent {
public:
    using DisplayEvent::DisplayEvent;
    static constexpr EventName<GameViewEvent> LEFT_DRAWER_TOGGLE{"left_drawer_toggle"};
    static constexpr EventName<GameViewEvent> LEFT_DRAWER_TOGGLE_WITH_BACK_BUTTON{
        "left_drawer_toggle_with_back_button"};
    static constexpr EventName<GameViewEvent> PAN_GESTURE_LEFT_DIRECTION{"pan_gesture_left_direction"};
    static constexpr EventName<GameViewEvent> PAN_GESTURE_RIGHT_DIRECTION{"pan_gesture_right_direction"};
    static constexpr EventName<GameViewEvent> COMPLETE{"complete"}; // the next room has slid in
    static constexpr EventName<GameViewEvent> ON_BUTTON_NOTIFICATION_TRIGGERED{
        "on_button_notification_triggered"};
};

// The screen of an open table. A swipe asks for another one.
class GameView final : public StageGroup {
public:
    GameView();
    ~GameView() override;

    // Makes a new room in place of the last one.
    void openRoom();
    // The next table's room slides in, showing its felt alone. Swipes are off from then on. The open table's
    // room waits beside the screen.
    void slideToNextRoom(bool isFromRight);
    // Shows the open table's room again, if no other table has opened.
    void bringRoomBack();
    // Also removes a room that slides in.
    void destroyCurrentRoom();
    const Ref<GameRoom>& room() const noexcept { return room_; }

    void setNewNotificationIcon(bool isShown);

    void enabledPanGestures();
    void disabledPanGestures();

protected:
    void draw() override;

private:
    void onPan(const controls::PanEvent& event);
    void onPanEnd(const controls::PanEvent& event);
    void showHint(bool isLeft);
    void removeHint();

    Ref<GameRoom> room_;
    Ref<GameRoom> next_; // from a swipe to its end
    Ref<controls::PanGestureSlider> pan_;
    Ref<Button> hint_;
    Ref<controls::NotificationButton> notifications_;
};

} // namespace poker::game
