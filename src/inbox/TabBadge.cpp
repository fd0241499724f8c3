#include "inbox/TabBadge.h"

namespace poker::inbox {

namespace {
constexpr double SIZES[] = {15, 18, 20}; // for one digit, two, and more
}

IconNotification::IconNotification()
    : ground_(picture("icon_new_notifications")),
      label_(make<Label>("", "style_label_myriad_pro_semi_bold_small")) {
    setTouchable(false);
    addChild(ground_);
    addChild(label_);
    setLabelText("");
}

void IconNotification::setLabelText(const std::string& text) {
    const double size = SIZES[std::clamp<std::size_t>(text.size(), 1, 3) - 1];
    ground_->setWidth(size);
    ground_->setHeight(size);
    setSize(size, size);
    label_->setText(text);
    label_->validate();
    label_->moveTo((size - label_->width()) / 2, (size - label_->height()) / 2);
}

} // namespace poker::inbox
