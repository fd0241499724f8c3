#pragma once

#include "chat/UserChatModel.h"
#include "chat/view/PlayerRow.h"
#include "controls/Lists.h"
#include "mvc/Mediator.h"
#include "popup/ExtendedPopupGroup.h"

namespace poker::controls {
class LoadingBar;
}
namespace poker::player {
class UserService;
}

namespace poker::chat {

class BoardChatUsersService;

class ChatUserListItemRenderer final : public RowOf<ChatUserListItemRenderer, Ref<UserChatModel>, PlayerRow> {
    void commitData() override { setNickName(item()->nickName()); }
};

// The players in the chat of the table, to write to one of them. Moderators don't show.
class ChatBoardUsersListPopupContent final : public popup::ExtendedPopupGroup {
public:
    ChatBoardUsersListPopupContent();

    controls::CustomList& list() const { return *list_; }
    void setLoading(bool isLoading);
    void setErrorText(Words text);

    void setListModel(const std::vector<Ref<UserChatModel>>& users);
    void addUser(const Ref<UserChatModel>& user);
    void removeUser(const Ref<UserChatModel>& user);

private:
    Ref<controls::CustomList> list_;
    Ref<Items<Ref<UserChatModel>>> users_ = make<Items<Ref<UserChatModel>>>();
    Ref<controls::LoadingBar> loadingBar_;
    Ref<Label> error_;
};

class ChatBoardUsersListPopupContentMediator final : public Mediator {
public:
    void initialize() override;
    void destroy() override { view->setListModel({}); }

private:
    void choose(const Ref<UserChatModel>& user);

    Inject<ChatBoardUsersListPopupContent> view;
    Inject<BoardChatUsersService> boardUsers;
    Inject<player::UserService> users;
};

} // namespace poker::chat
