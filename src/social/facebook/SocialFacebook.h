#pragma once

#include "social/networks/NetworkSocial.h"

namespace poker::social {

class SocialFacebook final : public NetworkSocial {
public:
    explicit SocialFacebook(Ref<INetworkManager> manager);

    std::string socialNetType() const override { return "FB"; }
    bool isAuthorized(const AuthSocialData& data) const override;
    Promise<player::UserSocialModel> getMyUserModel() override;
    // The first hundred.
    Promise<std::vector<Text>> getMyFriends() override;
    WallPostBuilder& wallPostBuilder() override;
    // The game's server sends them.
    bool takesInvites() const override { return true; }

private:
    Promise<Json> ask(const char* path, std::vector<HttpField> parameters) const;

    WallPostBuilder builder_;
};

} // namespace poker::social
