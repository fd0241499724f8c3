#pragma once

#include "display/Bitmap.h"
#include "notifications/Notification.h"

namespace poker::social {

// A picture of the table that the player has taken.
struct NotificationShareImage final : notifications::Notification {
    explicit NotificationShareImage(Bitmap taken) : picture(std::move(taken)) {}
    void onRemove() override { picture = {}; }
    Bitmap picture;
};

// Keeps pictures outside the game. A shared one leaves the inbox; if it fails, it can be shared again.
class ISharingManager {
public:
    virtual ~ISharingManager() = default;
    virtual void share(const Ref<NotificationShareImage>& picture) = 0;
};

} // namespace poker::social
