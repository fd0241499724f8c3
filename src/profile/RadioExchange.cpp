#include "profile/RadioExchange.h"

#include <algorithm>

namespace poker::profile {

void RadioExchange::draw() {
    Radio::draw();
    const double strip = std::min(height() / 7, width() / 4.5); // seven digits fit
    amount_->setHorizontalAlign(HorizontalAlign::CENTER);
    amount_->setTouchable(false);
    amount_->setText(text_);
    amount_->setFontStylesSize(0.65 * strip);
    amount_->setSize(width(), strip);
    amount_->setY(height() - strip);
    addChild(amount_);
    setPaddingBottom(strip); // the icon stands above it
    if (!*border_) return;
    if (!isSelected()) return (*border_)->removeFromParent();
    (*border_)->setWidth(width());
    (*border_)->setHeight(height());
    addChild(*border_);
}

} // namespace poker::profile
