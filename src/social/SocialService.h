#pragma once

#include "foundation/storage/StorageManager.h"
#include "kernel/EventDispatcher.h"
#include "mvc/ILogger.h"
#include "mvc/Injector.h"
#include "player/friends/ISocialFriends.h"
#include "social/IPhotoAlbums.h"
#include "social/ISocial.h"
#include "social/ISocialService.h"
#include "social/SocialEvent.h"

namespace poker::social {

// Who plays. It keeps the sign-in on the device for the next start, and raises a SocialEvent with each
// outcome.
class SocialService final : public EventDispatcher, public ISocialService, public player::ISocialFriends {
public:
    // Asks the player's network anew.
    void auth(const std::string& socialNetType);
    // Nobody waits for the player's choice any more: his network's page closes.
    void cancelAuth();
    // Takes up the sign-in that the device keeps.
    void authFromStoredData();
    void logout();

    bool isAuthorized() const override;
    Text realm() const override { return adapter().realm(); }
    std::string socialNetType() const override { return adapter().socialNetType(); }
    Text userIdSocial() const override { return profile_ ? profile_->userIdSocial : Text(); }
    connection::AuthData authData() const override;

    // With a nickname that can be shown.
    Promise<player::UserSocialModel> getMyUserModel();
    const Maybe<player::UserSocialModel>& userSocialModel() const noexcept { return profile_; }

    Text groupId() const { return adapter().groupId(); }
    Promise<bool> groupIsMember(const Text& userId) { return adapter().groupIsMember(userId); }
    Promise<std::vector<Text>> getMyFriends() override { return adapter().getMyFriends(); }
    WallPostBuilder& wallPostBuilder() { return adapter().wallPostBuilder(); }
    Promise<> wallPost(const WallPost& post) { return adapter().wallPost(post); }
    void wallPostInviteFriend(const WallPost& post) { adapter().wallPostInviteFriend(post); }
    bool takesInvites() const { return adapter_ && adapter_->takesInvites(); }
    // None where the player's network has none.
    Ref<IPhotoAlbums> albums() const {
        return Ref<IPhotoAlbums>(dynamic_cast<IPhotoAlbums*>(adapter_.get()));
    }

    // 4 to 20 letters without blanks; who has none gets a number.
    static std::string nickNameFrom(const Text& name);

private:
    ISocial& adapter() const;
    void useAdapter(const std::string& socialNetType);
    void keep(const Json& data);
    void fail(const EventName<SocialEvent>& outcome, const Ref<Error>& error);

    Inject<Injector> injector;
    Inject<ILogger> logger;
    foundation::StorageManager storage_{"social"};
    Ref<ISocial> adapter_;
    bool isAsking_ = false; // the player, on his network's page
    Maybe<AuthSocialData> data_;
    Maybe<player::UserSocialModel> profile_;
};

} // namespace poker::social
