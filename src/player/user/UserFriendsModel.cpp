#include "player/user/UserFriendsModel.h"

#include <algorithm>

#include "player/friends/FriendsLoading.h"

namespace poker::player {

UserFriendModel::UserFriendModel(Ref<UserBaseModel> user) : user_(std::move(user)) {
    onlineChangeSignal().add(bind(this, [this] { isInvited.set(false); }));
}

void UserFriendModel::changeTable(const UserTableModel& table) {
    if (table_ && table_->tableId == table.tableId) return;
    table_ = table;
    tableChangeSignal.dispatch();
}

Promise<> UserFriendsModel::getAllFriends(bool fromCache) {
    return all_.load(fromCache, [this](const Ref<Deferred<>>& load) {
        directCommandMap->run<GetAllFriendsCommand>(load);
    });
}

void UserFriendsModel::addSocialFriend(const Ref<UserFriendModel>& newFriend) {
    newFriend->isSocial = true;
    addPokerFriend(newFriend, true);
}

void UserFriendsModel::addPokerFriend(const Ref<UserFriendModel>& newFriend, bool confirmed) {
    newFriend->confirmed.set(confirmed);
    if (isUserFriend(newFriend->globalUserId()))
        throw Error("Friends already added: " + newFriend->globalUserId());
    friends_.push_back(newFriend);
    addedNewFriendSignal.dispatch(newFriend);
}

void UserFriendsModel::deleteFriend(const Ref<UserFriendModel>& oldFriend) {
    const Text id = oldFriend->globalUserId();
    if (std::erase_if(friends_, [&](const auto& other) { return other->globalUserId() == id; }) == 0)
        throw Error("User not found");
    onDeleteFriendSignal.dispatch(oldFriend);
}

Ref<UserFriendModel> UserFriendsModel::getFriendByGlobalUserId(const Text& globalUserId) const {
    for (const Ref<UserFriendModel>& one : friends_) {
        if (one->globalUserId() == globalUserId) return one;
    }
    return {};
}

bool UserFriendsModel::isUserSocialFriend(const Text& globalUserId) const {
    const Ref<UserFriendModel> found = getFriendByGlobalUserId(globalUserId);
    return found && found->isSocial;
}

bool UserFriendsModel::isSittingFriendAtTable(int tableId) const {
    return std::any_of(friends_.begin(), friends_.end(), [&](const auto& one) {
        return one->confirmed && one->isSittingOnTable() && one->table()->tableId == tableId;
    });
}

} // namespace poker::player
