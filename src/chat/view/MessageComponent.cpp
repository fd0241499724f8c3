#include "chat/view/MessageComponent.h"

#include "chat/ChatMessageModel.h"
#include "chat/view/SmilesDataModel.h"
#include "foundation/time/TimeUtil.h"

namespace poker::chat {

using foundation::TimeUtil;

namespace {
constexpr double SMILE_SIZE = 20;
}

MessageComponent::MessageComponent(double padding) : padding_(padding) {
    lines_->setPadding(padding, padding, 2 * padding, padding);
    lines_->setGap(padding);
    lines_->setLastGap(0);
    setLayout(lines_);
    addChild(ground_);
    addChild(deletedGround_);
    nick_ = add(make<Label>("", controls::GroupLabel::TEXT_STYLE));
    message_ = add(make<controls::GroupLabel>(SmilesDataModel::instance()));
    message_->setSmileSize(SMILE_SIZE);
    time_ = add(make<Label>());
}

void MessageComponent::show(const ChatMessageModel& message, bool isOwn) {
    const HorizontalAlign align = isOwn ? HorizontalAlign::RIGHT : HorizontalAlign::LEFT;
    lines_->setHorizontalAlign(align);
    message_->setAlign(align);
    message_->setText(message.message());
    time_->setText(message.timestamp().empty()
                       ? ""
                       : TimeUtil::formatDateTimeStamp(TimeUtil::parseDateFromISO8601(message.timestamp())));
    ground_->setVisible(!message.isDeleted());
    deletedGround_->setVisible(message.isDeleted());
}

void MessageComponent::clear() {
    message_->setText("");
    time_->setText("");
}

bool MessageComponent::isPlaced(const DisplayObject& child) const {
    const bool isEmpty = &child == nick_ && nick_->text().empty();
    return !isEmpty && &child != ground_ && &child != deletedGround_ && LayoutGroup::isPlaced(child);
}

void MessageComponent::draw() {
    LayoutGroup::draw();
    const double wide = std::max({nick_->width(), message_->width(), time_->width()}) + 2 * padding_;
    const bool isRight = lines_->horizontalAlign() == HorizontalAlign::RIGHT;
    for (const Ref<DisplayObject>& ground : {ground_, deletedGround_}) {
        ground->setWidth(wide);
        ground->setHeight(height());
        ground->moveTo(isRight ? width() - wide : 0, 0);
    }
}

} // namespace poker::chat
