#include "chat/view/ChatBoardUsersListPopupContent.h"

#include "chat/BoardChatUsersService.h"
#include "chat/ChatEvent.h"
#include "controls/LoadingBar.h"
#include "controls/View.h"
#include "player/user/UserService.h"

namespace poker::chat {

namespace {
constexpr const char* TEXT = "style_label_myriad_pro_semi_bold_small_safe";
constexpr double SIDE = 50; // of the stage's height, in percent
} // namespace

ChatBoardUsersListPopupContent::ChatBoardUsersListPopupContent() {
    setSize(SHP(SIDE), SHP(SIDE));
    setBackgroundSkin(scale9("Tooltip_background"));
    // The room at the right is for the scroll bar.
    list_ = add(make<controls::CustomList>(), {.left = 1, .right = DEFAULT_INDENT, .top = 1, .bottom = 1});
    list_->setScrollBars(ScrollBars::FIXED_FLOAT);
    list_->setArrangement({.gap = DEFAULT_INDENT,
                           .paddingTop = TINY_INDENT,
                           .paddingRight = TINY_INDENT,
                           .paddingBottom = TINY_INDENT,
                           .paddingLeft = TINY_INDENT});
    showRows<ChatUserListItemRenderer>(*list_, users_);
    loadingBar_ = add(make<controls::LoadingBar>(), {.center = 0, .middle = 0, .width = CONTROL_SIZE});
    error_ = add(make<Label>("", TEXT), {.left = DEFAULT_INDENT, .right = DEFAULT_INDENT, .middle = 0});
    error_->setWordWrap(true);
}

void ChatBoardUsersListPopupContent::setLoading(bool isLoading) {
    isLoading ? loadingBar_->show() : loadingBar_->hide();
}

void ChatBoardUsersListPopupContent::setErrorText(Words text) {
    error_->setText(std::move(text));
}

void ChatBoardUsersListPopupContent::setListModel(const std::vector<Ref<UserChatModel>>& users) {
    list_->scrollToBegin();
    users_->removeAll();
    for (const Ref<UserChatModel>& user : users)
        addUser(user);
}

void ChatBoardUsersListPopupContent::addUser(const Ref<UserChatModel>& user) {
    if (user->role != ChatRole::PLAYER_ROLE) return;
    const auto isSame = [&](const Ref<UserChatModel>& shown) {
        return shown->globalUserId() == user->globalUserId();
    };
    if (users_->indexOf(isSame) < 0) users_->add(user);
}

void ChatBoardUsersListPopupContent::removeUser(const Ref<UserChatModel>& user) {
    users_->removeFirst(
        [&](const Ref<UserChatModel>& shown) { return shown->globalUserId() == user->globalUserId(); });
}

void ChatBoardUsersListPopupContentMediator::initialize() {
    view->list().listen(ChatUserListItemRenderer::TAPPED, this,
                        &ChatBoardUsersListPopupContentMediator::choose);
    bus->listen(ChatEvent::ON_BOARD_USER_JOIN, this,
                [this](const Ref<UserChatModel>& user) { view->addUser(user); });
    bus->listen(ChatEvent::ON_BOARD_USER_LEAVE, this,
                [this](const Ref<UserChatModel>& user) { view->removeUser(user); });
    view->setErrorText("");
    view->setLoading(true);
    boardUsers->loadBoardUsers().then(bind(this,
                                           [this] {
                                               view->setLoading(false);
                                               view->setListModel(boardUsers->boardChatUsers());
                                           }),
                                      bind(this, [this] {
                                          view->setLoading(false);
                                          view->setErrorText(phrase("popups.loadError"));
                                      }));
}

void ChatBoardUsersListPopupContentMediator::choose(const Ref<UserChatModel>& user) {
    if (users->isApplicationGlobalUserId(user->globalUserId())) return;
    const player::UserBasicContract receiver{.globalUserId = user->globalUserId(),
                                             .nickName = user->nickName()};
    view->close();
    bus->raise(ChatEvent::SEND_MESSAGE_TO_RECEIVER, receiver);
}

} // namespace poker::chat
