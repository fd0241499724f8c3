#include "profile/ExtendedAvatar.h"

namespace poker::profile {

void Footer::initialize() {
    nickNameText_ = TextRenderer::defaultFactory()();
    addChild(nickNameText_);
}

void Footer::draw() {
    nickNameText_->setText(nickName_);
    nickNameText_->setFontStyles(*nickNameFontStyles_);
    nickNameText_->validate();
    drawAround(*nickNameText_);
    centerText(*nickNameText_, *this, padding());
}

void ExtendedAvatar::clear() {
    Avatar::clear();
    setNickName("");
}

void ExtendedAvatar::setCustomFooterFactory(FooterFactory factory) {
    if (!setStyle(footerFactory_, std::move(factory)) || !footer_) return;
    footer_->dispose();
    footer_ = nullptr;
}

void ExtendedAvatar::layOutBands() {
    if (!footer_) footer_ = *footerFactory_ ? (*footerFactory_)() : defaultFooterFactory();
    if (!footerStyleName_->empty()) footer_->addStyleName(*footerStyleName_);
    refreshFooter(*footer_);
    const Rectangle area = innerArea();
    footer_->setWidth(area.width);
    if (!std::isnan(*footerHeight_)) footer_->setHeight(*footerHeight_);
    addChild(footer_);
    footer_->validate();
    footer_->moveTo(area.x, area.bottom() - footer_->height());
}

Rectangle ExtendedAvatar::pictureArea() const {
    Rectangle area = innerArea();
    area.height -= footer_->height();
    return area;
}

Rectangle ExtendedAvatar::maskArea() const {
    Rectangle area = innerArea();
    area.height = height();
    return area;
}

} // namespace poker::profile
