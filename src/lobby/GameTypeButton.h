#pragma once

#include "display/Glow.h"
#include "kit/Button.h"

namespace poker::lobby {

// Moves in front of a game-type button's picture.
class ButtonView : public Styled<ButtonView, Control> {
public:
    virtual void start() = 0;
};

// Beats like a heart, twice and with a pause, for as long as it lives. Under a window it rests.
class PlayNowButtonView final : public Styled<PlayNowButtonView, ButtonView> {
public:
    explicit PlayNowButtonView(double size) { setSize(size, size); }
    void start() override;

protected:
    void initialize() override;
    void draw() override { saveMeasurements(explicitWidth(), explicitHeight()); }

private:
    static constexpr std::uint32_t COLOR = 0xFF0000;
    Ref<DisplayObject> outer_;
    Ref<DisplayObject> inner_;
};

// One of the large ways into a game: a picture in its own light, a text, and a slanted stroke at the right.
class GameTypeButton final : public Styled<GameTypeButton, Button> {
public:
    using ButtonViewFactory = std::function<Ref<ButtonView>()>;

    void setPicture(const Ref<DisplayObject>& picture);
    void setIconFilter(std::uint32_t color, double blur);
    void setSlashImage(Ref<DisplayObject> image) { setStyle(slash_, std::move(image)); }
    void setButtonViewFactory(ButtonViewFactory factory) {
        setStyle(viewFactory_, std::move(factory), BUTTON_VIEW);
    }
    void setButtonViewOffset(double x, double y) { setStyle(viewOffset_, Point{x, y}); }
    void setEnabled(bool isEnabled) override;

protected:
    void draw() override;

private:
    static constexpr std::uint32_t BUTTON_VIEW = OWN;
    static constexpr double SLASH_ANGLE = 0.25;
    void shine();
    void drawSlash(std::size_t index);
    void drawView(std::size_t index);

    std::uint32_t lightColor_ = 0xFFFF00;
    double lightWidth_ = 1;
    Ref<Glow> light_ = make<Glow>(lightColor_, lightWidth_);
    Style<Ref<DisplayObject>> slash_;
    Style<ButtonViewFactory> viewFactory_;
    Style<Point> viewOffset_;
    Ref<ButtonView> view_;
};

} // namespace poker::lobby
