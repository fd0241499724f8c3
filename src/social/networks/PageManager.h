#pragma once

#include "display/GpuStage.h"
#include "social/api/OAuthConnector.h"
#include "social/networks/INetworkManager.h"

namespace poker::social {

// The player signs in on the network's own page, over the game. A cross beside it closes it, and
// meanwhile nothing turns with the device.
class PageManager final : public Object, public INetworkManager {
public:
    PageManager(Ref<Stage> stage, Ref<GpuStage> screen, ImplicitGrant grant)
        : stage_(std::move(stage)), screen_(std::move(screen)), grant_(std::move(grant)) {}
    ~PageManager() override { close(); }

    Promise<AuthSocialData> login() override;
    void logout() override { close(); }

private:
    void addCross();
    void placeCross();
    void close();

    Ref<Stage> stage_;
    Ref<GpuStage> screen_;
    ImplicitGrant grant_;
    // While it is open.
    Ref<OAuthConnector> page_;
    Ref<DisplayContainer> cross_;
};

} // namespace poker::social
