#pragma once

#include "mvc/Injector.h"
#include "social/ISocial.h"
#include "social/google/GoogleIdentityExtension.h"

namespace poker::foundation {
class ApplicationProperties;
}

namespace poker::social {

// Google's codes.
struct GoogleSignInStatusCodes {
    static constexpr int SIGN_IN_REQUIRED = 4;
    static constexpr int INTERNAL_ERROR = 8;
    static constexpr int SIGN_IN_CANCELLED = 12501;
    static constexpr int CANCELLED_ON_IOS = -5;
};

// An account of Google on a phone. It has no friends, groups or posts.
class SocialGoogleMobile final : public Object, public ISocial {
public:
    // Throws an Error when the program isn't registered there.
    SocialGoogleMobile();

    std::string realm() const override { return "GOOGLE_PLAY"; }
    std::string socialNetType() const override { return "GOOGLE_PLAY"; }
    Promise<AuthSocialData> auth() override;
    Promise<> authFromStoredData(const AuthSocialData& data) override;
    bool isAuthorized(const AuthSocialData& data) const override;
    // New with each start: the old one may have run out.
    Text authKey(const AuthSocialData& data) const override { return user_ ? user_->idToken : data.token; }
    void logout() override;
    Promise<player::UserSocialModel> getMyUserModel() override;

private:
    void ask();
    void start(bool isSilent);
    void trySilently();
    void take(const GoogleUser& user);
    void fail(const std::string& message, int code);

    Inject<foundation::ApplicationProperties> properties;
    GoogleOptions options_;
    Ref<Deferred<AuthSocialData>> login_;
    Maybe<GoogleUser> user_;
    int service_ = 0;
};

} // namespace poker::social
