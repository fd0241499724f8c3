/*
 * Declares the page of blocked players: the row, the list and the mediator between the list and
 * the chat service. The view holds its own collection of users, so a removal has to be made both
 * in the service and in the view.
 */
#pragma once

#include "chat/UserChatModel.h"
#include "mvc/Mediator.h"
#include "profile/window/ProfilePage.h"

namespace poker::chat {
class ChatBlackListService;
}

namespace poker::profile {

class BlackListItemRenderer final : public RowOf<BlackListItemRenderer, Ref<chat::UserChatModel>> {
public:
    // Carries the user, so the listener on the list needn't find out which row it came from.
    static constexpr EventName<ControlEvent, Ref<chat::UserChatModel>> REMOVE_FROM_BLACK_LIST{
        "remove_from_black_list"};

private:
    void initialize() override;
    void commitData() override;
    Ref<Label> name_;
};

// Whose messages the player doesn't want to see.
class BlackListView final : public ListPage {
public:
    BlackListView();
    void setModel(const std::vector<Ref<chat::UserChatModel>>& blackList);
    void removeUser(const Ref<chat::UserChatModel>& user);

private:
    // To be called after any change of users_, or the text for an empty list would not match the
    // rows.
    void checkEmpty() { checkEmptyContent(users_.get(), phrase("popups.userProfilePopup.blackList.empty")); }
    Ref<Items<Ref<chat::UserChatModel>>> users_ = make<Items<Ref<chat::UserChatModel>>>();
};

class BlackListViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    Inject<BlackListView> view;
    Inject<chat::ChatBlackListService> blackList;
    Inject<popup::Window<popup::ProfileOpening>> profiles;
};

} // namespace poker::profile
