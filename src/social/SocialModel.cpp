#include "social/SocialModel.h"

#include "foundation/device/Android.h"
#include "foundation/device/AndroidExtension.h"
#include "foundation/locale/LocaleProvider.h"
#include "foundation/platform/SystemUtil.h"

namespace poker::social {

using foundation::SystemUtil;

SocialModel::SocialModel() {
    // Two networks are at home where Russian is spoken, or was.
    foundation::LocaleProvider region;
    region.addLocale(*foundation::LocaleProvider::ofApplication()->getLocaleByCode("ru"));
    const bool isRussianSpoken = region.determinePreferredLocale() != nullptr;
    const bool hasFacebook =
        !SystemUtil::isAndroid() || foundation::AndroidExtension::sdkInt() >= foundation::Android::KITKAT;
    const std::pair<const char*, bool> candidates[] = {
        {"LOCAL", SystemUtil::isDesktop()},
        {"GUEST", SystemUtil::isMobile()},
        {"VK", isRussianSpoken},
        {"FB", hasFacebook},
        {"GOOGLE_PLAY", SystemUtil::isMobile()},
        {"OK", isRussianSpoken},
    };
    for (const auto& [name, isOffered] : candidates) {
        if (isOffered) types_.emplace_back(name);
    }
}

} // namespace poker::social
