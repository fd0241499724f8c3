#include "social/facebook/SocialFacebook.h"

#include "foundation/text/StringUtil.h"
#include "social/facebook/FacebookResponseDataParser.h"

namespace poker::social {

SocialFacebook::SocialFacebook(Ref<INetworkManager> manager)
    : NetworkSocial(std::move(manager), make<FacebookResponseDataParser>()) {}

// Its page doesn't tell who has signed in: the profile does.
bool SocialFacebook::isAuthorized(const AuthSocialData& data) const {
    return foundation::StringUtil::isTextValid(data.token);
}

Promise<Json> SocialFacebook::ask(const char* path, std::vector<HttpField> parameters) const {
    parameters.push_back({"access_token", session().token});
    return get(setting("fb.apiAddress") + path, std::move(parameters));
}

Promise<player::UserSocialModel> SocialFacebook::getMyUserModel() {
    const Text fields = "id,first_name,last_name,gender,link,picture.width(100),birthday,currency,email";
    return readProfile(ask("/me", {{"fields", fields}}), [](const Json& user) {
        const Json& picture = user["picture"]["data"];
        if (!picture.isObject()) throw Error("Error invalid user social model");
        const Text photo = picture["url"].text();
        return player::UserSocialModel{.userIdSocial = user["id"].text(),
                                       .firstName = user["first_name"].text(),
                                       .lastName = user["last_name"].text(),
                                       .photoOriginal = photo,
                                       .photoBig = photo,
                                       .photoSmall = photo,
                                       .birthDate = user["birthday"].text(),
                                       .gender = genderOf(user),
                                       .link = user["link"].text(),
                                       .email = user["email"].text(),
                                       .userCurrency = user["currency"]["user_currency"].text()};
    });
}

Promise<std::vector<Text>> SocialFacebook::getMyFriends() {
    return readFriends(ask("/me/friends", {{"fields", "id"}, {"limit", "100"}}), "data", "id");
}

WallPostBuilder& SocialFacebook::wallPostBuilder() {
    return builder_.init().setAppLink(setting("fb.appsAddress") + setting("fb.appid"));
}

} // namespace poker::social
