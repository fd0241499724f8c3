#pragma once

#include "display/Image.h"
#include "kit/ProgressBar.h"
#include "kit/ToggleGroup.h"

// Buttons, toggles and bars with something particular about them.
namespace poker::controls {

// The check boxes of the settings.
using ExtendedCheck = Check;

// With a line and an arrow at its right end.
class PickerListButton : public Styled<PickerListButton, ToggleButton> {
public:
    PickerListButton();

protected:
    void draw() override;

private:
    Ref<Image> separator_;
    Ref<Image> arrow_;
};

// With a badge in its corner while there is something new.
class NotificationButton : public Styled<NotificationButton, Button> {
public:
    void setIconNotification(Ref<DisplayObject> badge) { setStyle(badge_, std::move(badge)); }
    bool isIconShow() const noexcept { return isBadgeShown_; }
    void setIconShow(bool isShown);

protected:
    void draw() override;

private:
    Style<Ref<DisplayObject>> badge_;
    bool isBadgeShown_ = false;
};

// A tab with a picture behind its text while it is selected.
class ToggleButtonWithShadowSkin : public Styled<ToggleButtonWithShadowSkin, ToggleButton> {
public:
    void setSelectedSkin(Ref<DisplayObject> skin) { setStyle(selectedSkin_, std::move(skin), SKIN); }

protected:
    void draw() override;

private:
    Style<Ref<DisplayObject>> selectedSkin_;
};

// A tab of a column: dim until it is selected, with a stripe at its left and one beneath.
class TabBarToggleButton : public Styled<TabBarToggleButton, ToggleButton> {
public:
    void setLeftDefaultStyleTexture(Ref<Texture> texture) { setStyle(left_, std::move(texture)); }
    void setLeftSelectedStyleTexture(Ref<Texture> texture) { setStyle(leftSelected_, std::move(texture)); }
    void setBottomStyleTexture(Ref<Texture> texture) { setStyle(bottom_, std::move(texture)); }
    // A badge over the tab; none takes it away.
    void setTabIcon(Ref<DisplayObject> icon);
    // The badge lives on: it belongs to the tab's item.
    void dispose() override;

protected:
    void draw() override;
    void fitIcon(DisplayObject& icon) override;

private:
    void drawStripes();

    Style<Ref<Texture>> left_;
    Style<Ref<Texture>> leftSelected_;
    Style<Ref<Texture>> bottom_;
    Ref<Image> leftStripe_;
    Ref<Image> bottomStripe_;
    Ref<DisplayObject> tabIcon_;
};

// Two buttons labelled on and off: a tap on the selected one selects the other.
class SelectToggleGroup final : public ToggleGroup {
public:
    // At least one of the two stays selected; which, the buttons say themselves.
    void setMultiSelectEnabled(bool isEnabled) noexcept { isMultiSelect_ = isEnabled; }
    ToggleButton* selectedItem() const;
    int selectedIndex() const;

protected:
    void onItemChange(ToggleButton& item) override;

private:
    void checkSelection() const;
    bool isMultiSelect_ = false;
};

// A bar whose round fill slides in under its left end and out under its right one.
class ExtendedProgressBar : public Styled<ExtendedProgressBar, ProgressBar> {
public:
    // The shape that the fill keeps within.
    void setMaskTexture(Ref<Texture> texture) { setStyle(maskTexture_, std::move(texture), SKIN); }

protected:
    void layOutFill(DisplayObject& fill) override;

private:
    Style<Ref<Texture>> maskTexture_;
};

} // namespace poker::controls
