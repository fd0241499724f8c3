#include "social/SocialService.h"

#include "foundation/errors/Errors.h"
#include "foundation/platform/EnvironmentUtil.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/text/StringUtil.h"
#include "foundation/utils/Random.h"
#include "runtime/Capabilities.h"
#include "runtime/ItemStore.h"
#include "social/networks/SocialImplFactory.h"

namespace poker::social {

using foundation::StringUtil;

namespace {

// Each edition has its own.
std::string storedItem() {
    return "ZOPAuthData_" +
           std::string(StringUtil::replaceAll(Capabilities::current().applicationID, ".", ""));
}

// Signs out. If the network fails, the player has left all the same.
void leave(const Ref<ISocial>& network, ILogger& logger) {
    try {
        if (network) network->logout();
    } catch (...) {
        logger.error("sign-out: {0}", currentError()->text());
    }
}

constexpr std::size_t SHORTEST_NAME = 4;
constexpr std::size_t LONGEST_NAME = 20;

} // namespace

ISocial& SocialService::adapter() const {
    if (!adapter_) throw Error("Social must be non null");
    return *adapter_;
}

void SocialService::useAdapter(const std::string& socialNetType) {
    if (adapter_ && adapter_->socialNetType() == socialNetType) return;
    adapter_ = nullptr; // also when there is no other
    adapter_ = SocialImplFactory::getSocialInstanceByNetType(socialNetType, *injector);
}

// A web page has nowhere to hide keys, and passes them in at each start.
void SocialService::keep(const Json& data) {
    if (foundation::SystemUtil::webLaunch()) return;
    try {
        const auto store = foundation::openStore("social");
        data.isNone() ? store->removeItem(storedItem()) : store->setItem(storedItem(), toJson(data));
    } catch (...) {
        logger->error("The store fails with the sign-in: {0}", currentError()->text());
    }
}

void SocialService::fail(const EventName<SocialEvent>& outcome, const Ref<Error>& error) {
    logger->warn("sign-in: {0}", error->text());
    raise(outcome);
}

void SocialService::auth(const std::string& socialNetType) {
    logger->info("auth, type: {0}", socialNetType);
    endSubscriptions(); // what an earlier sign-in still waits for
    const auto onError = [this](const Ref<Error>& error) {
        isAsking_ = false;
        const bool isCancelled = dynamic_cast<const foundation::CancelError*>(error.get()) != nullptr;
        fail(isCancelled ? SocialEvent::ON_AUTH_CANCEL : SocialEvent::ON_AUTH_ERROR, error);
    };
    try {
        useAdapter(socialNetType);
        isAsking_ = true;
        adapter_->auth().then(bind(this,
                                   [this](const AuthSocialData& data) {
                                       isAsking_ = false;
                                       data_ = data;
                                       data_->socialNetType = adapter_->socialNetType();
                                       keep(asJson(*data_));
                                       raise(SocialEvent::ON_AUTH_COMPLETE);
                                   }),
                              bind(this, onError));
    } catch (...) {
        onError(currentError());
    }
}

void SocialService::cancelAuth() {
    if (!std::exchange(isAsking_, false)) return;
    endSubscriptions();
    leave(std::exchange(adapter_, nullptr), *logger);
}

void SocialService::authFromStoredData() {
    endSubscriptions();
    data_.reset();
    if (!foundation::SystemUtil::webLaunch()) data_ = storage_.getValue<AuthSocialData>(storedItem());
    if (!data_ || data_->socialNetType.isNone()) {
        data_.reset();
        return raise(SocialEvent::ON_AUTH_FROM_STORED_ERROR);
    }
    const auto onError = [this](const Ref<Error>& error) {
        data_.reset();
        fail(SocialEvent::ON_AUTH_FROM_STORED_ERROR, error);
    };
    const auto onRefusal = [this, onError](const Ref<Error>& error) {
        keep({});
        onError(error);
    };
    try {
        useAdapter(data_->socialNetType);
    } catch (...) { // another version may know that network
        return onError(currentError());
    }
    try {
        adapter_->authFromStoredData(*data_).then(
            bind(this, [this] { raise(SocialEvent::ON_AUTH_FROM_STORED_COMPLETE); }), bind(this, onRefusal));
    } catch (...) {
        onRefusal(currentError());
    }
}

void SocialService::logout() {
    endSubscriptions();
    isAsking_ = false;
    keep({});
    data_.reset();
    profile_.reset();
    leave(std::exchange(adapter_, nullptr), *logger);
}

bool SocialService::isAuthorized() const {
    return adapter_ && data_ && data_->socialNetType == adapter_->socialNetType() &&
           adapter_->isAuthorized(*data_);
}

connection::AuthData SocialService::authData() const {
    connection::AuthData auth{.realm = realm(), .version = foundation::EnvironmentUtil::gameVersionCode()};
    if (data_) {
        auth.socialId = data_->userId;
        auth.authKey = adapter().authKey(*data_);
        auth.sessionKey = data_->sessionSecretKey;
    }
    return auth;
}

std::string SocialService::nickNameFrom(const Text& name) {
    const std::string letters = StringUtil::trimWhitespace(name);
    if (StringUtil::length(letters) < SHORTEST_NAME)
        return "Gamer" + std::to_string(foundation::Random::getInt(100, 1000));
    return std::string(StringUtil::start(letters, LONGEST_NAME));
}

Promise<player::UserSocialModel> SocialService::getMyUserModel() {
    Promise<player::UserSocialModel> profile = adapter().getMyUserModel();
    profile.then(bind(this, [this](const player::UserSocialModel& model) {
        profile_ = model;
        profile_->socialNetType = adapter_->socialNetType();
        profile_->locale = Capabilities::current().language;
        profile_->nickName = nickNameFrom(model.nickName);
        if (data_) data_->userId = model.userIdSocial;
    }));
    return profile;
}

} // namespace poker::social
