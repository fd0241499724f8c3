#include "social/LocalSharingManager.h"

#include "display/Png.h"
#include "foundation/format/DateTimeFormatter.h"
#include "foundation/locale/ILocaleUtil.h"
#include "foundation/time/CurrentDateTimeUtil.h"
#include "kernel/Background.h"
#include "runtime/Files.h"
#include "runtime/Folders.h"

namespace poker::social {

using foundation::CurrentDateTimeUtil;
using foundation::DateTimeFormatter;

void LocalSharingManager::share(const Ref<NotificationShareImage>& picture) {
    if (picture_ && picture_ != picture) fail("Another picture is being saved");
    picture_ = picture;
    dialog_ = nullptr;
    const auto onPacked = bind(this, [this, picture](const std::string& png) {
        if (picture_ == picture) ask(png);
    });
    const auto onError = bind(this, [this, picture](const Ref<Error>& error) {
        if (picture_ == picture) fail(error->message());
    });
    inBackground<std::string>([bitmap = picture->picture] { return toPng(bitmap); }, onPacked, onError);
}

void LocalSharingManager::ask(const std::string& png) {
    png_ = png;
    const std::string time =
        DateTimeFormatter::patternFormat(CurrentDateTimeUtil::getServerDateTime(), "yyyy_dd_MM__HH_mm_ss");
    dialog_ = make<SaveDialog>(Folders::current().desktop / ("ZOPoker_" + time + ".png"),
                               bind(this, &LocalSharingManager::save));
}

void LocalSharingManager::save(const std::filesystem::path& file) {
    const bool isAsked = std::exchange(dialog_, nullptr)->hasWindow();
    if (file.empty()) return fail("Cancel error");
    try {
        writeFile(file, std::exchange(png_, {}), Readable::BY_ALL);
    } catch (const Error& error) {
        return fail(error.message());
    }
    logger->debug("saved: {0}", file.string());
    if (!isAsked)
        prompts->showPrompt(locale->getPhrase("prompt.pictureSaved", file.string()), popup::PromptIcon::INFO);
    notifications->removeNotification(std::exchange(picture_, nullptr));
}

// It can be shared again.
void LocalSharingManager::fail(const std::string& reason) {
    logger->warn("The picture is not saved: {0}", reason);
    png_.clear();
    std::exchange(picture_, nullptr)->setShareButtonEnabled(true);
}

} // namespace poker::social
