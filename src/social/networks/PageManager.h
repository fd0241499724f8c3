#pragma once

#include "display/GpuStage.h"
#include "social/api/OAuthConnector.h"
#include "social/networks/INetworkManager.h"

namespace poker::social {

// The player signs in on the network's own page, over the game.
class PageManager : public Object, public INetworkManager {
public:
    PageManager(Ref<Stage> stage, ImplicitGrant grant) : stage_(std::move(stage)), grant_(std::move(grant)) {}

    Promise<AuthSocialData> login() override;
    void logout() override { close(); }

protected:
    virtual void close() { page_ = nullptr; }

    Ref<Stage> stage_;
    Ref<OAuthConnector> page_; // while it is open

private:
    ImplicitGrant grant_;
};

// One page also has a cross beside it that closes it, and doesn't turn with the device.
class LocalOKManager final : public PageManager {
public:
    LocalOKManager(Ref<Stage> stage, ImplicitGrant grant, Ref<GpuStage> screen)
        : PageManager(std::move(stage), std::move(grant)), screen_(std::move(screen)) {}
    ~LocalOKManager() override { close(); }

    Promise<AuthSocialData> login() override;

private:
    void close() override;
    void placeCross();

    Ref<GpuStage> screen_;
    Ref<DisplayContainer> cross_;
};

} // namespace poker::social
