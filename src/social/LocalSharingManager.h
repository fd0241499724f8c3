#pragma once

#include "mvc/ILogger.h"
#include "mvc/Injector.h"
#include "notifications/NotificationService.h"
#include "popup/IPromptManager.h"
#include "runtime/SaveDialog.h"
#include "social/ISharingManager.h"

namespace poker::foundation {
class ILocaleUtil;
}

namespace poker::social {

// On a desktop the player saves his pictures as PNG files, one at a time.
class LocalSharingManager final : public Object, public ISharingManager {
public:
    void share(const Ref<NotificationShareImage>& picture) override;

private:
    void ask(const std::string& png);
    void save(const std::filesystem::path& file);
    void fail(const std::string& reason);

    Inject<notifications::NotificationService> notifications;
    Inject<popup::IPromptManager> prompts;
    Inject<foundation::ILocaleUtil> locale;
    Inject<ILogger> logger;
    Ref<NotificationShareImage> picture_; // the latest
    std::string png_;
    Ref<SaveDialog> dialog_;
};

} // namespace poker::social
