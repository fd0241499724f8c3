#pragma once

#include "social/LocalSharingManager.h"

namespace poker::social {

class SocialService;

// On a network's page pictures go to the player's album there, if it has albums.
class WebSharingManager final : public Object, public ISharingManager {
public:
    void share(const Ref<NotificationShareImage>& picture) override;

private:
    Inject<Injector> injector;
    Inject<SocialService> social;
    Inject<EventDispatcher> bus;
    Inject<ILogger> logger;
    Ref<LocalSharingManager> files_;
};

} // namespace poker::social
