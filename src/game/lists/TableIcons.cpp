#include "game/lists/TableIcons.h"

#include "assets/AssetUtil.h"
#include "controls/View.h"

namespace poker::game {

void IconWinningPlaceIcon::setPlace(int place) {
    setProperty(place_, place);
}

void IconWinningPlaceIcon::initialize() {
    label_ = make<Label>();
}

void IconWinningPlaceIcon::draw() {
    ImageControl::draw();
    label_->setText(std::to_string(place_));
    addChild(label_); // over the picture
    label_->validate();
    label_->moveTo((width() - label_->width()) / 2, (height() - label_->height()) / 2);
}

IconsGroup::IconsGroup(double iconSize) : iconSize_(iconSize) {
    setLayout(Row{.gap = TINY_INDENT, .horizontal = HorizontalAlign::CENTER});
}

Ref<controls::ImageControl> IconsGroup::makeIcon(Ref<controls::ImageControl> icon, const std::string& picture,
                                                 Words toolTip) const {
    icon->setTexture(assets::AssetUtil::getInstance()->getTexture(picture));
    icon->setSize(iconSize_, iconSize_);
    icon->setToolTip(std::move(toolTip));
    return icon;
}

} // namespace poker::game
