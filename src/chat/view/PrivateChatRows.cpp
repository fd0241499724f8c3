#include "chat/view/PrivateChatRows.h"

#include "chat/view/MessageComponent.h"
#include "player/user/UserService.h"

namespace poker::chat {

namespace {
constexpr double MARK = 5;
constexpr std::uint32_t RED = 0xFF0000;
} // namespace

PrivateChatUserListItemRenderer::PrivateChatUserListItemRenderer() {
    unread_ = add(make<Quad>(MARK, MARK, RED), {.right = 0, .top = 0});
}

void PrivateChatUserListItemRendererDataProvider::show() {
    row().setNickName(item()->nickName());
    shown_.listen(item()->unreadChanged, [this] { mark(); });
    mark();
}

PrivateChatViewListItemRenderer::PrivateChatViewListItemRenderer() {
    bubble_ = add(make<MessageComponent>(TINY_INDENT), {.left = 0, .right = 0, .top = 0});
}

void PrivateChatViewListItemRenderer::showMessage(bool isOwn) {
    bubble_->show(*item(), isOwn);
}

void PrivateChatViewListItemRenderer::clear() {
    bubble_->clear();
}

void PrivateChatViewListItemRenderer::draw() {
    if (owner()) bubble_->setMaxMessageWidth(owner()->width() - DEFAULT_INDENT);
    RowOf::draw();
}

void PrivateChatMessageRendererDataProvider::show() {
    const bool isOwn = users->isApplicationGlobalUserId(item()->sender().globalUserId);
    row().showMessage(isOwn);
    shown_.listen(item()->changed, [this, isOwn] { row().showMessage(isOwn); });
}

} // namespace poker::chat
