#include "social/vk/SocialVK.h"

#include "foundation/text/StringUtil.h"
#include "kernel/Number.h"
#include "social/vk/VKResponseDataParser.h"

namespace poker::social {

using foundation::StringUtil;

SocialVK::SocialVK(Ref<INetworkManager> manager, Text appLink)
    : NetworkSocial(std::move(manager), make<VKResponseDataParser>()), appLink_(std::move(appLink)) {}

bool SocialVK::isAuthorized(const AuthSocialData& data) const {
    return StringUtil::isTextValid(data.userId);
}

Promise<Json> SocialVK::call(const std::string& method, std::vector<HttpField> parameters) const {
    parameters.push_back({"access_token", session().token});
    parameters.push_back({"v", setting("vk.version")});
    return get(setting("vk.apiAddress") + "method/" + method, std::move(parameters));
}

Promise<player::UserSocialModel> SocialVK::getMyUserModel() {
    const Text fields = "id,first_name,last_name,photo_50,photo_200_orig,sex,domain,bdate";
    return readProfile(call("users.get", {{"fields", fields}}), [](const Json& users) {
        if (users.items().empty()) throw Error("Error invalid user social model");
        const Json& user = users.items()[0];
        return player::UserSocialModel{.userIdSocial = user["id"].text(),
                                       .firstName = user["first_name"].text(),
                                       .lastName = user["last_name"].text(),
                                       .photoOriginal = user["photo_200_orig"].text(),
                                       .photoBig = user["photo_200_orig"].text(),
                                       .photoSmall = user["photo_50"].text(),
                                       .birthDate = user["bdate"].text(),
                                       .gender = toInt32(user["sex"].number())};
    });
}

Promise<std::vector<Text>> SocialVK::getMyFriends() {
    return readFriends(call("friends.getAppUsers"), nullptr, nullptr);
}

Promise<bool> SocialVK::groupIsMember(const Text& userId) {
    if (!StringUtil::isTextValid(groupId())) throw Error("Group id is invalid");
    return read(call("groups.isMember", {{"group_id", groupId()}, {"user_id", userId}}),
                "Group: ", [](const Json& answer) { return answer.number() == 1; });
}

WallPostBuilder& SocialVK::wallPostBuilder() {
    return builder_.init().setOwnerId(session().userId).setAppLink(appLink_);
}

Promise<Json> SocialVK::photosGetUploadServer(int albumId) {
    return call("photos.getUploadServer", {{"album_id", std::to_string(albumId)}});
}

Promise<Json> SocialVK::savePhotoToAlbum(const Json& data) {
    return call("photos.save", {{"album_id", data["aid"].text()},
                                {"server", data["server"].text()},
                                {"photos_list", data["photos_list"].text()},
                                {"hash", data["hash"].text()},
                                {"caption", data["caption"].text()}});
}

} // namespace poker::social
