#pragma once

#include "kit/Button.h"
#include "kit/LayoutGroup.h"

namespace poker::popup {

// The player has pressed a button of a popup's header.
class HeaderEvent : public DisplayEvent {
public:
    using DisplayEvent::DisplayEvent;
    static constexpr EventName<HeaderEvent> CLOSE{"close"};
    static constexpr EventName<HeaderEvent> HELP_TRIGGERED{"help_triggered"};
};

// The title of a popup, with its exit button on the right and a help button on the left.
class HeaderPanel final : public Styled<HeaderPanel, LayoutGroup> {
public:
    using ButtonFactory = std::function<Ref<Button>()>;

    void setTitle(Words title) { setProperty(title_, std::move(title), DATA); }
    void setButtonExitEnabled(bool isEnabled) { setProperty(isExitEnabled_, isEnabled, BUTTONS); }
    void setButtonExitVisible(bool isVisible) { setProperty(isExitVisible_, isVisible, BUTTONS); }
    // The help button is made when it is first wanted.
    void setButtonHelpAvailable(bool isAvailable) { setProperty(isHelpAvailable_, isAvailable, BUTTONS); }

    void setButtonFactory(ButtonFactory factory) { setStyle(exitFactory_, std::move(factory), FACTORY); }
    void setButtonHelpFactory(ButtonFactory factory) { setStyle(helpFactory_, std::move(factory), FACTORY); }
    void setFontStyles(const TextFormat& format) { setStyle(fontStyles_, format); }
    // Over the whole header, under everything else.
    void setGradientSkin(Ref<DisplayObject> skin) { setStyle(gradient_, std::move(skin), SKIN); }

protected:
    void draw() override;

private:
    static constexpr std::uint32_t FACTORY = OWN;
    static constexpr std::uint32_t BUTTONS = OWN << 1;
    void drawTitle();
    void drawButtons();

    Words title_;
    bool isExitEnabled_ = true;
    bool isExitVisible_ = true;
    bool isHelpAvailable_ = false;
    Style<ButtonFactory> exitFactory_;
    Style<ButtonFactory> helpFactory_;
    Style<TextFormat> fontStyles_;
    Style<Ref<DisplayObject>> gradient_;
    Ref<TextRenderer> renderer_;
    Ref<Button> exit_;
    Ref<Button> help_;
};

} // namespace poker::popup
