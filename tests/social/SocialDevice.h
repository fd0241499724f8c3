#pragma once

#include <gmock/gmock.h>

#include "foundation/properties/ApplicationProperties.h"
#include "social/SocialService.h"
#include "social/vk/VKExtension.h"
#include "support/HttpServer.h"
#include "support/Platform.h"
#include "support/TestPage.h"
#include "support/TestPlayer.h"

namespace poker::social {

// What a network's page passes in, of either network.
inline const HostingPage::Parameters NETWORK_PAGE{{"auth_key", "the-key"},
                                                  {"viewer_id", "5"},
                                                  {"access_token", "api"},
                                                  {"accessToken", "fb"},
                                                  {"userID", "6"}};

// A player's device on any platform, with networks that the test plays.
class SocialDevice : public TestPlayer {
public:
    explicit SocialDevice(Ref<HostingPage> page = {}) {
        HostingPage::current() = std::move(page);
        const auto properties = get<foundation::ApplicationProperties>();
        for (const char* key : {"vk.appid", "ok.appid", "ok.publicKey", "fb.appid", "google.iosKey",
                                "google.serverKey", "vk.groupId", "ok.groupId", "vk.version"})
            properties->setProperty(key, "7");
        for (const char* key : {"vk.scope", "ok.scope", "fb.permissions"})
            properties->setProperty(key, "friends,wall");
        for (const char* key : {"vk.oauthAddress", "vk.apiAddress", "vk.siteAddress", "ok.oauthAddress",
                                "ok.apiAddress", "ok.siteAddress", "fb.siteAddress", "fb.appsAddress",
                                "google.siteAddress", "googlePlayLink", "appleAppStoreLink"})
            properties->setProperty(key, network.url("/"));
        properties->setProperty("fb.apiAddress", network.url(""));
        properties->setProperty("fb.redirectURI", network.url("/blank.html"));
        properties->setProperty("socialTags", "#poker");
        network.answer = [this](const HttpServer::Request& request) {
            for (const auto& [path, body] : answers) {
                if (request.line.find(path) != std::string::npos) return HttpServer::reply(body);
            }
            return HttpServer::reply("", "404 Not Found");
        };
        for (const auto& name :
             {SocialEvent::ON_AUTH_COMPLETE, SocialEvent::ON_AUTH_ERROR, SocialEvent::ON_AUTH_CANCEL,
              SocialEvent::ON_AUTH_FROM_STORED_COMPLETE, SocialEvent::ON_AUTH_FROM_STORED_ERROR})
            service->listen(name, unowned([this](SocialEvent& event) { heard = event.type(); }));
    }
    ~SocialDevice() { HostingPage::current() = nullptr; }

    std::string signIn(const std::string& type) {
        heard.clear();
        service->auth(type);
        loop.settle();
        return heard;
    }
    std::string resume() {
        heard.clear();
        service->authFromStoredData();
        loop.settle();
        return heard;
    }
    // What a promise brings, or its error's message.
    template <class T>
    std::string outcome(Promise<T> promise) {
        std::string result;
        promise.then(unowned([&](const T& value) { result = "got " + textOf(value); }),
                     unowned([&](const Ref<Error>& error) { result = error->message(); }));
        EXPECT_TRUE(loop.waitFor([&] { return !result.empty(); }));
        return result;
    }

    HttpServer network;
    std::vector<std::pair<std::string, std::string>> answers; // by a part of the address
    Ref<SocialService> service = get<SocialService>();
    std::string heard;

private:
    static std::string textOf(bool value) { return value ? "true" : "false"; }
    static std::string textOf(const std::vector<Text>& ids) { return toJson(Json(ids)); }
    static std::string textOf(const player::UserSocialModel& profile) {
        return profile.userIdSocial + " " + profile.nickName + " " + profile.photoSmall;
    }
};

} // namespace poker::social
