#pragma once

#include "mvc/ILogger.h"
#include "mvc/Injector.h"
#include "social/networks/INetworkManager.h"

namespace poker::social {

// Facebook's own page has the game in it, and passes in who plays.
class WebFacebookManager final : public Object, public INetworkManager {
public:
    Promise<AuthSocialData> login() override;
    bool takesPosts() const override { return true; }
    Promise<> wallPost(const WallPost& post) override;

    // Facebook's dialog for an order. What it gives is signed, and not for logs.
    Promise<Json> showPay(const Text& product);
};

class MobileFacebookManager final : public Object, public INetworkManager {
public:
    MobileFacebookManager(Text appId, Text permissions)
        : appId_(std::move(appId)), permissions_(std::move(permissions)) {}
    Promise<AuthSocialData> login() override;
    Promise<> init() override;
    void logout() override;
    bool takesPosts() const override { return true; }
    Promise<> wallPost(const WallPost& post) override;

private:
    Inject<ILogger> logger;
    Text appId_;
    Text permissions_;
};

} // namespace poker::social
