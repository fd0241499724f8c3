#pragma once

#include "social/IPhotoAlbums.h"
#include "social/networks/NetworkSocial.h"

namespace poker::social {

class SocialVK final : public NetworkSocial, public IPhotoAlbums {
public:
    // Posts lead to the link.
    SocialVK(Ref<INetworkManager> manager, Text appLink);

    std::string socialNetType() const override { return "VK"; }
    bool isAuthorized(const AuthSocialData& data) const override;
    Promise<player::UserSocialModel> getMyUserModel() override;
    Text groupId() const override { return setting("vk.groupId"); }
    Promise<bool> groupIsMember(const Text& userId) override;
    Promise<std::vector<Text>> getMyFriends() override;
    WallPostBuilder& wallPostBuilder() override;
    bool takesInvites() const override { return manager().takesPosts(); }

    Promise<Json> getAlbums() override { return call("photos.getAlbums"); }
    Promise<Json> createAlbum(const Text& name) override {
        return call("photos.createAlbum", {{"title", name}});
    }
    Promise<Json> photosGetUploadServer(int albumId) override;
    Promise<Json> savePhotoToAlbum(const Json& data) override;

private:
    Promise<Json> call(const std::string& method, std::vector<HttpField> parameters = {}) const;

    Text appLink_;
    WallPostBuilder builder_;
};

} // namespace poker::social
