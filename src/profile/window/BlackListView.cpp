/*
 * Lists the players whose chat messages are blocked, with a button on each row to lift the block.
 * A tap on the row opens the profile, while the button raises its own event with the user. The
 * mediator answers that event by changing the service's list first and then the one on the screen.
 */
#include "profile/window/BlackListView.h"

#include "chat/ChatBlackListService.h"
#include "foundation/text/StringUtil.h"

namespace poker::profile {

using chat::UserChatModel;

void BlackListItemRenderer::initialize() {
    constexpr const char* REMOVE = "popups.userProfilePopup.blackList.removeButton";
    setBackgroundSkin(tiles());
    setHeight(LARGE_INDENT);
    name_ = add(make<Label>("", "style_label_myriad_pro_semi_bold_small_safe"),
                {.left = DEFAULT_INDENT, .middle = 0});
    const auto remove = add(make<Button>(phrase(REMOVE), "theme_style_name_button_action_red"),
                            {.right = TINY_INDENT, .top = TINY_INDENT, .bottom = TINY_INDENT});
    remove->listen(ControlEvent::TRIGGERED, this, [this](ControlEvent& event) {
        event.stopPropagation(); // it is no tap on the row
        raiseBubbling(REMOVE_FROM_BLACK_LIST, item());
    });
}

void BlackListItemRenderer::commitData() {
    // Longer names are cut so that they don't run under the button at the right.
    constexpr std::size_t NAME_LENGTH = 20;
    name_->setText(std::string(foundation::truncate(item()->nickName(), NAME_LENGTH)));
}

BlackListView::BlackListView() {
    list().setArrangement({.gap = SMALL_INDENT});
    showRows<BlackListItemRenderer>(list(), users_);
}

void BlackListView::setModel(const std::vector<Ref<UserChatModel>>& blackList) {
    users_->reset(blackList);
    // Checked after the reset, as it looks at the users that are now in the collection.
    checkEmpty();
}

void BlackListView::removeUser(const Ref<UserChatModel>& user) {
    // Users are compared by reference, so this must be given the same object that setModel() got;
    // an unknown one changes nothing.
    if (users_->removeFirst([&](const auto& shown) { return shown == user; })) checkEmpty();
}

void BlackListViewMediator::initialize() {
    view->list().listen(BlackListItemRenderer::TAPPED, this, [this](const Ref<UserChatModel>& tapped) {
        profiles->open({.user = tapped->userModel()});
    });
    view->list().listen(BlackListItemRenderer::REMOVE_FROM_BLACK_LIST, this,
                        [this](const Ref<UserChatModel>& user) {
                            // The argument may refer to the row's own item, which goes away with
                            // the removal; this copy keeps the user alive through both calls.
                            const Ref<UserChatModel> removed = user;
                            blackList->removeUserFromBlackList(removed);
                            view->removeUser(removed);
                        });
    view->setModel(blackList->chatBlackList());
}

} // namespace poker::profile
