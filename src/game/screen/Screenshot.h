#pragma once

#include "foundation/events/ApplicationEvent.h"
#include "mvc/Command.h"

namespace poker {
class DisplayContainer;
class GpuStage;
} // namespace poker
namespace poker::notifications {
class NotificationService;
}

namespace poker::game {

// How a picture of the screen is taken.
struct Screenshot {
    bool useSnapEffect = false;
    bool useNotification = false; // it goes into the player's inbox
};

class TakeScreenshotCommand final : public Command {
public:
    void execute() override;

private:
    InjectData<foundation::ApplicationEvent::TAKE_SCREENSHOT> screenshot;
    Inject<GpuStage> stage;
    Inject<notifications::NotificationService> notifications;
};

// A short white flash over everything.
void showSnapEffect(DisplayContainer& container);

} // namespace poker::game
