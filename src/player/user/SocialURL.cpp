#include "player/user/SocialURL.h"

#include "kernel/Error.h"

namespace poker::player {

Text composeSocialURL(const SocialAttributesContract& profile) {
    static constexpr std::pair<const char*, const char*> BASES[] = {
        {"FB", "https://www.facebook.com/app_scoped_user_id/"},
        {"VK", "http://vk.com/id"},
        {"OK", "http://ok.ru/profile/"},
        {"MIR", "http://my.mail.ru/mail/"},
        {"FS", "http://fotostrana.ru/user/"},
        {"GOOGLE_PLAY", "https://plus.google.com/"},
    };
    if (!profile.link.isNone()) return profile.link;
    if (profile.socialId.empty() || profile.socialType.empty()) return {};
    for (const auto& [type, base] : BASES) {
        if (profile.socialType == type) return base + profile.socialId;
    }
    throw Error("Unsupported social type: " + profile.socialType);
}

} // namespace poker::player
