#pragma once

#include "kit/LayoutGroup.h"
#include "kit/TextRenderer.h"

namespace poker {
class Image;
}

namespace poker::bonus {

// A day of the week of bonuses, and what it brings.
class DayItem final : public Styled<DayItem, Control> {
public:
    int number = 0;

    void setDayText(Words text) { setProperty(dayText_, std::move(text)); }
    void setDescriptionText(Words text) { setProperty(descriptionText_, std::move(text)); }
    const std::string& descriptionText() const { return descriptionText_; }
    void setDayTextColor(std::uint32_t color) { setProperty(dayTextColor_, color); }
    std::uint32_t dayTextColor() const noexcept { return dayTextColor_; }
    void setDescriptionTextColor(std::uint32_t color) { setProperty(descriptionTextColor_, color); }
    void setIcon(Ref<DisplayObject> icon);
    bool hasIcon() const noexcept { return static_cast<bool>(icon_); }

    void setLineSkin(Ref<DisplayObject> line) { setStyle(lineSkin_, std::move(line)); }
    void setDayFontStylesSet(const TextFormat& format) { setStyle(dayFontStyles_, format); }
    void setDescriptionFontStylesSet(const TextFormat& format) { setStyle(descriptionFontStyles_, format); }
    void setPadding(double padding);
    void setPaddingLeft(double padding) { setStyle(paddingLeft_, padding); }
    void setGap(double gap) { setStyle(gap_, gap); }

protected:
    void initialize() override;
    void draw() override;

private:
    Words dayText_;
    Words descriptionText_;
    std::uint32_t dayTextColor_ = 0xFFFFFF;
    std::uint32_t descriptionTextColor_ = 0xFFFFFF;
    Ref<DisplayObject> icon_;
    Style<Ref<DisplayObject>> lineSkin_;
    Style<TextFormat> dayFontStyles_;
    Style<TextFormat> descriptionFontStyles_;
    Style<double> paddingLeft_{0};
    Style<double> paddingTop_{0};
    Style<double> paddingRight_{0};
    Style<double> paddingBottom_{0};
    Style<double> gap_{0};
    Ref<TextRenderer> day_;
    Ref<TextRenderer> description_;
    Ref<DisplayObject> shownLine_;
};

// An amount in a frame of fine lines, which its heading and its caption interrupt.
class DailyBonus final : public Styled<DailyBonus, Control> {
public:
    void setHeaderText(Words text) { setProperty(headerText_, std::move(text)); }
    void setDailyBonusAmount(double amount) { setProperty(amount_, amount); }
    void setDailyDescriptionText(Words text) { setProperty(descriptionText_, std::move(text)); }

    void setMainFontStyles(const TextFormat& format) { setStyle(mainFontStyles_, format); }
    void setDescriptionFontStyles(const TextFormat& format) { setStyle(descriptionFontStyles_, format); }
    void setLineTexture(Ref<Texture> texture) { setStyle(lineTexture_, std::move(texture)); }
    void setLineColor(std::uint32_t color) { setStyle(lineColor_, color); }
    void setLineThickness(double thickness) { setStyle(lineThickness_, thickness); }
    void setLineGap(double gap) { setStyle(lineGap_, gap); }

protected:
    void initialize() override;
    void draw() override;

private:
    // The line at a caption's height, which leaves room for it.
    void drawLines(const TextRenderer& caption, std::size_t first);

    Words headerText_;
    Words descriptionText_;
    double amount_ = 0;
    Style<TextFormat> mainFontStyles_;
    Style<TextFormat> descriptionFontStyles_;
    Style<Ref<Texture>> lineTexture_;
    Style<std::uint32_t> lineColor_{0xFFFFFF};
    Style<double> lineThickness_{1};
    Style<double> lineGap_{0};
    Ref<TextRenderer> header_;
    Ref<TextRenderer> main_;
    Ref<TextRenderer> description_;
    std::vector<Ref<Image>> lines_;
};

} // namespace poker::bonus
