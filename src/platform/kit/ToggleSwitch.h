#pragma once

#include "display/Animator.h"
#include "kit/ToggleButton.h"

namespace poker {

// A switch whose thumb slides between off and on. Raises "change".
class ToggleSwitch : public Styled<ToggleSwitch, Control> {
public:
    static constexpr const char* THUMB = "toggle-switch-thumb"; // style names of the parts
    static constexpr const char* ON_TRACK = "toggle-switch-on-track";
    static constexpr const char* OFF_TRACK = "toggle-switch-off-track";

    ToggleSwitch();
    bool isSelected() const noexcept { return isSelected_; }
    void setSelected(bool isSelected);
    void setLabels(Words on, Words off);
    void setOnFontStyles(const TextFormat& format) { setStyle(onFont_, format); }
    void setOffFontStyles(const TextFormat& format) { setStyle(offFont_, format); }

protected:
    void initialize() override;
    void draw() override;

private:
    void onTouch(TouchEvent& event);
    void place(double share);

    bool isSelected_ = false;
    double share_ = 0; // 1: the thumb is at its on end
    Point start_;
    bool isDragged_ = false;
    Style<TextFormat> onFont_;
    Style<TextFormat> offFont_;
    Words onText_;
    Words offText_;
    Ref<Button> onTrack_ = make<Button>();
    Ref<Button> offTrack_ = make<Button>();
    Ref<Button> thumb_ = make<Button>();
    Ref<TextRenderer> onLabel_;
    Ref<TextRenderer> offLabel_;
    Ref<Tween> motion_;
};

} // namespace poker
