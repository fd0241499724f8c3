/*
 * Asks OK's REST interface for the player's profile, his friends in the game and his membership of
 * the group. These requests go through call(), which adds the common fields and the signature; the
 * lambdas then pick the values out of the answers. The constructor hands NetworkSocial the parser
 * that tells a good answer from an error.
 */
#include "social/ok/SocialOdnoklassniki.h"

#include <algorithm>

#include "foundation/text/Md5.h"
#include "foundation/text/StringUtil.h"
#include "kernel/Number.h"

namespace poker::social {

using foundation::StringUtil;

// The answer comes as a Json holding text, which is parsed here once more. OK reports its errors
// in the body, so a readable answer may still be a failure: {"error_code": 5} throws
// "OKResponseDataParser 5". The number goes through toInt32 because std::to_string would write a
// double as "5.000000".
Json OKResponseDataParser::parse(const Json& answer) const {
    const std::string text = answer.text();
    Json data;
    try {
        data = parseJson(text);
    } catch (const Error& error) {
        throw Error("OKResponseDataParser " + error.message() + ", data: " + text);
    }
    if (data.isNone()) throw Error("OKResponseDataParser, data: " + text);
    if (data.has("error_code"))
        throw Error("OKResponseDataParser " + std::to_string(toInt32(data["error_code"].number())));
    return data;
}

SocialOdnoklassniki::SocialOdnoklassniki(Ref<INetworkManager> manager)
    : NetworkSocial(std::move(manager), make<OKResponseDataParser>()) {}

// Both are needed: the token goes along with a request, and the secret key signs it.
bool SocialOdnoklassniki::isAuthorized(const AuthSocialData& data) const {
    return StringUtil::isTextValid(data.token) && StringUtil::isTextValid(data.sessionSecretKey);
}

// The secret key only signs: it is never sent.
Promise<Json> SocialOdnoklassniki::call(const char* method, std::vector<HttpField> parameters) const {
    parameters.insert(parameters.end(),
                      {{"application_key", setting("ok.publicKey")}, {"method", method}, {"format", "json"}});
    // OK expects the signature over the fields sorted by name and joined without separators, so
    // the common fields must be in before the sort. For friends.getAppUsers and a public key K the
    // text is "application_key=Kformat=jsonmethod=friends.getAppUsers", followed by the secret
    // key.
    std::ranges::sort(parameters, {}, &HttpField::name);
    std::string signedText;
    for (const HttpField& field : parameters)
        signedText += field.name + "=" + field.value;
    // The signature and the token are added after the hashing, as neither is part of the signed
    // text.
    parameters.push_back({"sig", foundation::md5(signedText + session().sessionSecretKey)});
    parameters.push_back({"access_token", session().token});
    return get(setting("ok.apiAddress") + "fb.do", std::move(parameters));
}

Promise<player::UserSocialModel> SocialOdnoklassniki::getMyUserModel() {
    const Text fields = "UID,FIRST_NAME,LAST_NAME,GENDER,PIC_1,PIC_3,PIC_4,BIRTHDAY";
    // The lambda takes its own copy of this address, since the answer comes after the method has
    // returned. The player 7 gets the link "profile/7" on the site.
    const std::string pages = setting("ok.siteAddress") + "profile/";
    return readProfile(call("users.getCurrentUser", {{"fields", fields}}), [pages](const Json& user) {
        return player::UserSocialModel{.userIdSocial = user["uid"].text(),
                                       .firstName = user["first_name"].text(),
                                       .lastName = user["last_name"].text(),
                                       .photoOriginal = user["pic_4"].text(),
                                       .photoBig = user["pic_3"].text(),
                                       .photoSmall = user["pic_1"].text(),
                                       .birthDate = user["birthday"].text(),
                                       .gender = genderOf(user),
                                       .link = pages + user["uid"].text()};
    });
}

Promise<std::vector<Text>> SocialOdnoklassniki::getMyFriends() {
    return readFriends(call("friends.getAppUsers"), "uids", nullptr);
}

Promise<bool> SocialOdnoklassniki::groupIsMember(const Text& userId) {
    if (!StringUtil::isTextValid(groupId())) throw Error("Group id is invalid");
    return read(call("group.getUserGroupsByIds", {{"group_id", groupId()}, {"uids", userId}}),
                "Group: ", [](const Json& groups) {
                    // One user is asked about, so the first entry is enough; an empty list means
                    // that he is not in the group. A status other than the three below counts as
                    // no membership too.
                    if (groups.items().empty()) return false;
                    const Text status = groups.items()[0]["status"].text();
                    return status == "ACTIVE" || status == "ADMIN" || status == "MODERATOR";
                });
}

} // namespace poker::social
