#include "game/screen/Screenshot.h"

#include "display/Animator.h"
#include "display/GpuStage.h"
#include "display/Image.h"
#include "notifications/NotificationService.h"
#include "social/ISharingManager.h"

namespace poker::game {

void TakeScreenshotCommand::execute() {
    Bitmap picture = stage->toBitmap();
    if (screenshot->useSnapEffect) showSnapEffect(*stage);
    if (screenshot->useNotification)
        notifications->addNotification<social::NotificationShareImage>(std::move(picture));
}

void showSnapEffect(DisplayContainer& container) {
    const auto cover =
        make<Quad>(container.stage()->stageWidth(), container.stage()->stageHeight(), 0xFFFFFF);
    cover->setTouchable(false);
    cover->setAlpha(0);
    container.addChild(cover);
    Animator::current().tween(*cover, 0.2).to(property::ALPHA, 1);
    Animator::current()
        .tween(*cover, 0.3)
        .to(property::ALPHA, 0)
        .delay(0.2)
        .onComplete(bind(cover.get(), [flash = cover.get()] { flash->removeFromParent(); }));
}

} // namespace poker::game
