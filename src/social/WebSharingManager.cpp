#include "social/WebSharingManager.h"

#include "display/Png.h"
#include "kernel/Background.h"
#include "social/Posts.h"
#include "social/SocialService.h"
#include "social/WallPostEvent.h"

namespace poker::social {

void WebSharingManager::share(const Ref<NotificationShareImage>& picture) {
    if (!social->albums()) {
        if (!files_) files_ = injector->create<LocalSharingManager>();
        return files_->share(picture);
    }
    const auto onPacked = bind(this, [this, picture](const std::string& png) {
        bus->raise(WallPostEvent::SAVE_PHOTO, Photo{png, picture});
    });
    const auto onError = bind(this, [this, picture](const Ref<Error>& error) {
        logger->error("The picture is not shared: {0}", error->text());
        picture->setShareButtonEnabled(true);
    });
    inBackground<std::string>([bitmap = picture->picture] { return toPng(bitmap); }, onPacked, onError);
}

} // namespace poker::social
