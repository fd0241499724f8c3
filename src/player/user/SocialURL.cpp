#include "player/user/SocialURL.h"

#include "foundation/properties/ApplicationProperties.h"
#include "kernel/Error.h"

namespace poker::player {

Text composeSocialURL(const SocialAttributesContract& profile,
                      const foundation::ApplicationProperties& properties) {
    static constexpr struct {
        const char* type;
        const char* site;
        const char* path;
    } PAGES[] = {
        {"FB", "fb.siteAddress", "app_scoped_user_id/"},
        {"VK", "vk.siteAddress", "id"},
        {"OK", "ok.siteAddress", "profile/"},
        {"MIR", "mir.siteAddress", "mail/"},
        {"FS", "fs.siteAddress", "user/"},
        {"GOOGLE_PLAY", "google.siteAddress", ""},
    };
    if (!profile.link.isNone()) return profile.link;
    if (profile.socialId.empty() || profile.socialType.empty()) return {};
    for (const auto& [type, site, path] : PAGES) {
        if (profile.socialType == type) return properties.getProperty(site).text() + path + profile.socialId;
    }
    throw Error("Unsupported social type: " + profile.socialType);
}

} // namespace poker::player
