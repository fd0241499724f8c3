/*
 * Declares the OK sign-in that goes through the phone's native extension; login() runs init() by
 * itself.
 */
#pragma once

#include "kernel/Subject.h"
#include "social/networks/INetworkManager.h"
#include "social/ok/OdnoklassnikiManager.h"

namespace poker::social {

class MobileOKManager final : public Object, public INetworkManager {
public:
    MobileOKManager(Text appId, Text publicKey, Text scope)
        : appId_(std::move(appId)), publicKey_(std::move(publicKey)), scope_(std::move(scope)) {}
    Promise<AuthSocialData> login() override;
    Promise<> init() override;
    void logout() override;

private:
    void enter();
    void onLogin(const Text& answer);

    Subject asking_{this};
    Ref<OdnoklassnikiManager> phone_ = OdnoklassnikiManager::getInstance();
    // Made anew by login() and empty before it, so enter() and onLogin() may run only after a
    // login() has begun.
    Ref<Deferred<AuthSocialData>> login_;
    Text appId_;
    Text publicKey_;
    Text scope_;
};

} // namespace poker::social
