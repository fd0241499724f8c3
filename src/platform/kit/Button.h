#pragma once

#include "display/Touch.h"
#include "kernel/Loop.h"
#include "kit/ButtonState.h"
#include "kit/IconPosition.h"
#include "kit/Layout.h"
#include "kit/TextRenderer.h"

namespace poker {

// Raises "triggered" when it is tapped. Skin, icon and font can differ in each state.
class Button : public Styled<Button, Control> {
public:
    Button();
    explicit Button(Words label, const std::string& style = "");

    const std::string& label() const { return label_; }
    void setLabel(Words label);
    // Without it the button shows no text at all.
    void setHasLabel(bool hasLabel) { setStyle(hasLabel_, hasLabel, TEXT_RENDERER); }
    void setLabelRendererFactory(TextRenderer::Factory factory) {
        setStyle(labelFactory_, std::move(factory), TEXT_RENDERER);
    }
    void setFontStyles(const TextFormat& format, ButtonState state = ButtonState::ANY) {
        setStyle(fonts_.at(state), Maybe<TextFormat>(format));
    }
    TextFormat fontStyles(ButtonState state = ButtonState::ANY) const;
    void setSkin(Ref<DisplayObject> skin, ButtonState state = ButtonState::ANY);
    void setIcon(Ref<DisplayObject> icon, ButtonState state = ButtonState::ANY) {
        setStyle(icons_.at(state), std::move(icon), SKIN);
    }
    const Ref<DisplayObject>& icon(ButtonState state = ButtonState::ANY) { return icons_.at(state).value; }

    void setIconPosition(IconPosition position) { setStyle(iconPosition_, position); }
    void setGap(double gap) { setStyle(gap_, gap); }
    void setPadding(double padding) { setPadding(padding, padding, padding, padding); }
    void setPadding(double top, double right, double bottom, double left);
    void setPaddingTop(double padding) { setStyle(paddingTop_, padding); }
    void setPaddingBottom(double padding) { setStyle(paddingBottom_, padding); }
    double paddingTop() const { return *paddingTop_; }
    void setHorizontalAlign(HorizontalAlign align) { setStyle(horizontalAlign_, align); }
    void setVerticalAlign(VerticalAlign align) { setStyle(verticalAlign_, align); }
    void setLabelOffset(double x, double y) { setStyle(labelOffset_, Point{x, y}); }
    void setWordWrap(bool isWrapped) { setStyle(isWrapped_, isWrapped); }
    void setScaleWhenDown(double scale) { setStyle(scaleWhenDown_, scale, STATE); }
    void setScaleWhenHovering(double scale) { setStyle(scaleWhenHovering_, scale, STATE); }
    // Held so long, the button raises "longPress" instead of "triggered".
    void setLongPress(double seconds) noexcept { longPressSeconds_ = seconds; }
    // A double tap counts once. Buttons that cost the player something need that.
    void setCountsOnce() noexcept { countsOnce_ = true; }
    // Raises "triggered" while it is disabled too, so that its owner can tell why it is.
    void setEnabledTriggered(bool isTriggered) noexcept { isEnabledTriggered_ = isTriggered; }

    ButtonState state() const noexcept { return state_; }
    TextRenderer* labelRenderer() const { return labelRenderer_.get(); }

    void render(Painter& painter) override;

protected:
    void draw() override;
    void onRemovedFromStage() override;
    // What a tap does.
    virtual void trigger();
    virtual ButtonState currentState() const;
    // Icons keep their size unless a button gives them another here, before it measures itself.
    virtual void fitIcon(DisplayObject& /*icon*/) {}
    DisplayObject* shownSkin() const { return shownSkin_.get(); }
    DisplayObject* shownIcon() const { return shownIcon_.get(); }
    IconPosition iconPosition() const { return *iconPosition_; }
    Point labelOffset() const { return *labelOffset_; }
    double paddingRight() const { return *paddingRight_; }
    double paddingLeft() const { return *paddingLeft_; }
    double paddingBottom() const { return *paddingBottom_; }

private:
    void onTouch(TouchEvent& event);
    bool isTappable() const { return isEnabled() || isEnabledTriggered_; }
    void refreshState();
    void show(Ref<DisplayObject>& shown, const Ref<DisplayObject>& wanted, std::size_t index);
    void layOut();

    Words label_;
    Style<bool> hasLabel_{true};
    Style<TextRenderer::Factory> labelFactory_;
    StateStyle<Maybe<TextFormat>> fonts_;
    struct Skin {
        Ref<DisplayObject> object;
        Point size; // with which it came: the button is at least so large
        friend bool operator==(const Skin& a, const Skin& b) { return a.object == b.object; }
    };
    StateStyle<Skin> skins_;
    StateStyle<Ref<DisplayObject>> icons_;
    Style<IconPosition> iconPosition_{IconPosition::LEFT};
    Style<double> gap_{0};
    Style<double> paddingTop_{0};
    Style<double> paddingRight_{0};
    Style<double> paddingBottom_{0};
    Style<double> paddingLeft_{0};
    Style<HorizontalAlign> horizontalAlign_{HorizontalAlign::CENTER};
    Style<VerticalAlign> verticalAlign_{VerticalAlign::MIDDLE};
    Style<Point> labelOffset_;
    Style<bool> isWrapped_{false};
    Style<double> scaleWhenDown_{1};
    Style<double> scaleWhenHovering_{1};

    ButtonState state_ = ButtonState::UP;
    bool isPressed_ = false;
    bool isHovered_ = false;
    bool isTap_ = false;
    bool isEnabledTriggered_ = false;
    bool countsOnce_ = false;
    double longPressSeconds_ = NAN;
    Ref<Registration> longPress_;
    Ref<TextRenderer> labelRenderer_;
    Ref<DisplayObject> shownSkin_;
    Ref<DisplayObject> shownIcon_;
    Point skinSize_;
};

} // namespace poker
