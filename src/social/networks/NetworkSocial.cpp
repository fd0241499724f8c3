#include "social/networks/NetworkSocial.h"

#include "foundation/errors/Errors.h"
#include "foundation/logging/Redaction.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/text/StringUtil.h"

namespace poker::social {

using foundation::StringUtil;

Promise<> INetworkManager::wallPost(const WallPost&) {
    throw foundation::EnvironmentError("Method not implemented");
}
void INetworkManager::wallPostInviteFriend(const WallPost&) {
    throw foundation::EnvironmentError("Method not implemented");
}

std::string NetworkSocial::realm() const {
    return socialNetType() + (foundation::SystemUtil::isAppRuntime() ? "_MOBILE" : "");
}

Promise<AuthSocialData> NetworkSocial::auth() {
    return foundation::mapped(manager_->login(), bind(this, [this](const AuthSocialData& data) {
                                  open(data);
                                  return data;
                              }));
}

Promise<> NetworkSocial::authFromStoredData(const AuthSocialData& data) {
    open(data);
    return manager_->init();
}

// Nothing can be asked without a token, and the game's server refuses it.
void NetworkSocial::open(const AuthSocialData& data) {
    const Text token = manager_->accessToken(data);
    if (!isAuthorized(data) || !StringUtil::isTextValid(token)) throw Error("Invalid auth data");
    session_ = data;
    session_.token = token;
    for (const Text& secret : {data.token, data.sessionSecretKey, session_.token}) {
        if (!secret.empty()) foundation::hideInLogs("network", secret);
    }
    requests_ = make<APIManager>(http);
}

void NetworkSocial::logout() {
    requests_ = nullptr;
    session_ = {};
    manager_->logout();
}

const AuthSocialData& NetworkSocial::session() const {
    if (!requests_) throw Error("Api not connect. Please open session.");
    return session_;
}

Promise<Json> NetworkSocial::get(const std::string& address, std::vector<HttpField> fields) const {
    const auto request = requests_->appendRequest(make<URLApiRequest>(address, "GET", std::move(fields)));
    request->setResponseDataParser(parser_);
    return request->executeWithPromise();
}

player::UserSocialModel NetworkSocial::complete(player::UserSocialModel profile) {
    constexpr std::size_t SHORTEST_NAME = 4;
    if (profile.firstName.isNone()) throw Error("Error invalid user social model");
    if (!StringUtil::isTextValid(profile.userIdSocial)) throw Error("Invalid user social model");
    profile.nickName = StringUtil::length(profile.firstName) < SHORTEST_NAME
                           ? Text(profile.firstName + " " + profile.lastName)
                           : profile.firstName;
    return profile;
}

int NetworkSocial::genderOf(const Json& user) {
    const Text gender = user["gender"].text();
    return gender == "female" ? 1 : gender == "male" ? 2 : 0;
}

Promise<std::vector<Text>> NetworkSocial::readFriends(Promise<Json> answer, const char* list,
                                                      const char* id) {
    return read(std::move(answer), "Get friends error: ", [=](const Json& data) {
        std::vector<Text> ids;
        for (const Json& one : (list ? data[list] : data).items()) {
            if (!one.isNone()) ids.push_back((id ? one[id] : one).text());
        }
        return ids;
    });
}

} // namespace poker::social
