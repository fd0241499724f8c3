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
    inBackground<std::string>([bitmap = picture->picture] { return toPng(bitmap); },
                              bind(this, [this, picture](const std::string& png) {
                                  bus->raise(WallPostEvent::SAVE_PHOTO, Photo{png, picture});
                              }));
}

} // namespace poker::social
