#pragma once

#include "social/networks/INetworkManager.h"

namespace poker::social {

// VK's own page has the game in it, and passes in who plays.
class WebVKManager final : public Object, public INetworkManager {
public:
    Promise<AuthSocialData> login() override;
    Text accessToken(const AuthSocialData& data) const override;
    bool takesPosts() const override { return true; }
    Promise<> wallPost(const WallPost& post) override;
    void wallPostInviteFriend(const WallPost& post) override;

    // VK's dialogs: the number of the order, and an invitation.
    Promise<Json> showOrderBox(const Text& item);
    Promise<Json> showRequestBox(int userId, const Text& message, const Text& requestKey);
};

class MobileVKManager final : public Object, public INetworkManager {
public:
    MobileVKManager(Text appId, Text scope) : appId_(std::move(appId)), scope_(std::move(scope)) {}
    Promise<AuthSocialData> login() override;
    Promise<> init() override;
    void logout() override;
    bool takesPosts() const override { return true; }
    Promise<> wallPost(const WallPost& post) override;
    void wallPostInviteFriend(const WallPost& post) override;

private:
    Text appId_;
    Text scope_;
};

} // namespace poker::social
