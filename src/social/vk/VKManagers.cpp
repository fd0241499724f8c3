#include "social/vk/VKManagers.h"

#include <cstring>

#include "foundation/errors/Errors.h"
#include "foundation/promises/Mapped.h"
#include "foundation/text/StringUtil.h"
#include "kernel/Number.h"
#include "runtime/HostingPage.h"
#include "social/api/ExternalApiRequest.h"
#include "social/networks/Inputs.h"
#include "social/vk/VKExtension.h"
#include "social/vk/VKResponseDataParser.h"

namespace poker::social {

using foundation::StringUtil;

namespace {

std::string textOf(const WallPost& post, const Text& tags) {
    return post.message + "\n" + post.appLink + "\n" + tags;
}

Ref<ExternalApiRequest> postOf(const WallPost& post) {
    need(post.ownerId, "ownerId");
    need(post.message, "message");
    std::string attachments;
    for (std::size_t i = 0; const Attachment* attachment = post.getAttachmentById(i); ++i)
        attachments += (i > 0 ? "," : "") + attachment->type + attachment->uri;
    return make<ExternalApiRequest>(
        "apiRequest",
        std::vector<Json>{"wall.post", Json::object({{"owner_id", toInt32(Json(post.ownerId).number())},
                                                     {"message", textOf(post, post.tags)},
                                                     {"attachments", attachments}})});
}

std::string photoOf(const WallPost& post) {
    return Attachment::TYPE_PHOTO + pictureOf(post);
}

VKExtension& phone() {
    return *VKExtension::instance();
}

} // namespace

Promise<AuthSocialData> WebVKManager::login() {
    return foundation::fulfilled<AuthSocialData>(
        AuthSocialData{.userId = need(HostingPage::parameter("viewer_id"), "viewer_id"),
                       .token = need(HostingPage::parameter("auth_key"), "auth_key")});
}

Text WebVKManager::accessToken(const AuthSocialData&) const {
    return HostingPage::parameter("access_token");
}

Promise<> WebVKManager::wallPost(const WallPost& post) {
    return postOf(post)->setResponseDataParser(make<VKWallPostResponseDataParser>()).executeWithPromise();
}

void WebVKManager::wallPostInviteFriend(const WallPost& post) {
    postOf(post)->execute();
}

Promise<Json> WebVKManager::showOrderBox(const Text& item) {
    return make<ExternalApiRequest>("showOrderBox",
                                    std::vector<Json>{Json::object({{"type", "item"}, {"item", item}})})
        ->setResponseDataParser(make<VKShowOrderBoxResponseDataParser>())
        .executeWithPromise();
}

Promise<Json> WebVKManager::showRequestBox(int userId, const Text& message, const Text& requestKey) {
    return make<ExternalApiRequest>("showRequestBox", std::vector<Json>{userId, message, requestKey})
        ->setResponseDataParser(make<VKResponseDataParser>())
        .executeWithPromise();
}

Promise<> MobileVKManager::init() {
    phone().initialize(appId_);
    return foundation::fulfilled();
}

Promise<AuthSocialData> MobileVKManager::login() {
    init();
    const List<Text> permissions = StringUtil::split(scope_, ',');
    return foundation::mapped(
        phone().authorize({permissions.begin(), permissions.end()}), unowned([](const VKAccessToken& token) {
            return AuthSocialData{
                .userId = token.userId, .token = token.token, .expiresInSeconds = token.expiresInSeconds};
        }),
        [](const Ref<Error>& error) {
            const bool isRefused = strcasestr(error->message().c_str(), "user denied access") != nullptr;
            return isRefused ? Ref<Error>(make<foundation::CancelError>()) : error;
        });
}

void MobileVKManager::logout() {
    phone().logout();
}

Promise<> MobileVKManager::wallPost(const WallPost& post) {
    const std::string photo = photoOf(post);
    return phone().share({.text = need(post.message, "message"),
                          .uploadedPhotos = {photo},
                          .linkTitle = "ZO Poker",
                          .link = need(post.appLink, "applink")});
}

void MobileVKManager::wallPostInviteFriend(const WallPost& post) {
    const std::string photo = photoOf(post);
    need(post.message, "message");
    need(post.appLink, "applink");
    phone().request("wall.post", Json::object({{"owner_id", post.ownerId},
                                               {"message", textOf(post, "#videopoker #poker")},
                                               {"attachments", Json::array({photo, post.appLink})}}));
}

} // namespace poker::social
