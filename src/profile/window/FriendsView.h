#pragma once

#include "kernel/Subject.h"
#include "mvc/Mediator.h"
#include "player/user/UserFriendsModel.h"
#include "profile/window/ProfilePage.h"

namespace poker::controls {
class LoadingBar;
}
namespace poker::player {
class AvatarsLoader;
class UserApplicationModel;
} // namespace poker::player
namespace poker::popup {
class IPromptManager;
}

namespace poker::profile {

using Friends = std::vector<Ref<player::UserFriendModel>>;

// The player's friends. On devices a pull beyond the last one brings more.
class FriendsView final : public ListPage {
public:
    static constexpr const char* CAPTION = "friends.caption";
    // With the number of those that show.
    static constexpr EventName<ControlEvent, int> ON_LOAD_PULL_DATA{"load_pull_data"};

    FriendsView();
    void setFriends(const Friends& friends) { friends_->reset(friends); }
    void addFriends(const Friends& friends);
    void addNew(const Ref<player::UserFriendModel>& newFriend);
    void remove(const Ref<player::UserFriendModel>& oldFriend);

    void enabledBottomPullView();
    void showBottomPullView();
    void hideBottomPullView();

private:
    void onRemovedFromStage() override;
    void onPull(double share);
    void checkEmpty() { checkEmptyContent(friends_.get(), phrase("popups.userProfilePopup.friends.empty")); }

    Ref<Items<Ref<player::UserFriendModel>>> friends_ = make<Items<Ref<player::UserFriendModel>>>();
    Ref<controls::LoadingBar> pulled_;
};

class FriendsViewMediator final : public Mediator {
public:
    static constexpr int FRIENDS_PART_COUNT = 20;
    static constexpr int FRIENDS_PART_COUNT_WEB = 40;

    void initialize() override;

private:
    using Ids = std::vector<Text>;

    void onFriends();
    void onFailed();
    // Only the newest request counts.
    void load(int offset, int count, std::function<void(const Ids& page)> onPage,
              std::function<void(const Ref<Error>& error)> onFailure);
    void addPage(const Ids& page);
    void loadNext(int shown);
    // In a browser all show at once, and get their faces one page after another.
    void loadFacesLater(int offset);

    Inject<FriendsView> view;
    Inject<Injector> injector;
    Inject<player::UserApplicationModel> me;
    Inject<popup::IPromptManager> prompts;
    Friends friends_; // all of them, as they show
    Ref<player::AvatarsLoader> faces_;
    Subject page_{this};
};

} // namespace poker::profile
