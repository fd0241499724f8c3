#pragma once

#include "notifications/Notification.h"

namespace poker::player {

struct NotificationObtainCurrency final : notifications::Notification {};

} // namespace poker::player
