#include "bonus/popups/DailyBonus.h"

#include "controls/View.h"
#include "foundation/format/NumberFormatter.h"
#include "kit/ReplaceChild.h"

namespace poker::bonus {

namespace {

Ref<TextRenderer> addText(Control& control) {
    const auto text = TextRenderer::defaultFactory()();
    control.addChild(text);
    return text;
}

void say(TextRenderer& renderer, const std::string& text, TextFormat format,
         Maybe<std::uint32_t> color = {}) {
    if (color) format.color = *color;
    renderer.setFontStyles(format);
    renderer.setText(text);
    renderer.validate();
}

} // namespace

void DayItem::setIcon(Ref<DisplayObject> icon) {
    if (icon_) icon_->removeFromParent();
    icon_ = std::move(icon);
    if (icon_) addChild(icon_);
    invalidate();
}

void DayItem::setPadding(double padding) {
    setStyle(paddingLeft_, padding);
    setStyle(paddingTop_, padding);
    setStyle(paddingRight_, padding);
    setStyle(paddingBottom_, padding);
}

void DayItem::initialize() {
    day_ = addText(*this);
    description_ = addText(*this);
}

void DayItem::draw() {
    say(*day_, dayText_, *dayFontStyles_, dayTextColor_);
    say(*description_, descriptionText_, *descriptionFontStyles_, descriptionTextColor_);
    const double paddings = *paddingTop_ + *paddingBottom_;
    const double rowHeight = needsHeight() ? day_->height() + paddings : explicitHeight();
    const double side = rowHeight - paddings;
    double x = *paddingLeft_;
    for (const Ref<TextRenderer>& text : {day_, description_}) {
        text->moveTo(x, (rowHeight - text->height()) / 2);
        x += text->width() + *gap_;
    }
    if (icon_) {
        icon_->setScale(1);
        icon_->setScale(side / std::min(icon_->width(), icon_->height()));
        icon_->moveTo(x, (rowHeight - icon_->height()) / 2);
        x += icon_->width() + *gap_;
    }
    saveMeasurements(x - *gap_ + *paddingRight_, rowHeight);
    replaceChild(*this, shownLine_, *lineSkin_, 0);
    if (!shownLine_) return;
    shownLine_->setWidth(width());
    shownLine_->moveTo(0, height() - shownLine_->height());
}

void DailyBonus::initialize() {
    for (Ref<TextRenderer>* text : {&header_, &main_, &description_})
        *text = addText(*this);
}

void DailyBonus::draw() {
    say(*header_, headerText_, *descriptionFontStyles_);
    say(*main_, foundation::NumberFormatter::format(amount_, 5), *mainFontStyles_);
    say(*description_, descriptionText_, *descriptionFontStyles_);
    saveMeasurements(std::max({header_->width(), main_->width(), description_->width()}) + 8 * *lineGap_,
                     main_->height() + (header_->height() + description_->height()) / 2);
    header_->moveTo((width() - header_->width()) / 2, -header_->height() / 2);
    main_->moveTo((width() - main_->width()) / 2, (height() - main_->height()) / 2);
    description_->moveTo((width() - description_->width()) / 2, height() - description_->height() / 2);
    if (!*lineTexture_) return;
    while (lines_.size() < 4) {
        lines_.push_back(make<Image>(*lineTexture_));
        addChild(lines_.back());
    }
    drawLines(*header_, 0);
    drawLines(*description_, 2);
}

void DailyBonus::drawLines(const TextRenderer& caption, std::size_t first) {
    const double y = caption.y() + caption.height() / 2;
    const double left = caption.x() - *lineGap_;
    const double right = caption.x() + caption.width() + *lineGap_;
    for (const auto& [from, to] : {std::pair{0.0, left}, {right, width()}}) {
        Image& line = *lines_[first++];
        line.setVisible(to > from);
        if (!line.visible()) continue;
        line.setColor(*lineColor_);
        line.setWidth(to - from);
        line.setHeight(*lineThickness_);
        line.moveTo(from, y);
    }
}

} // namespace poker::bonus
