/*
 * Signs in through the phone's OK extension and turns its events into promises. login() runs
 * init() first, and enter() asks for the login once that has resolved; onLogin() then reads the
 * keys from the answer. The listeners hang on asking_, which init() and logout() renew before they
 * call the phone.
 */
#include "social/ok/MobileOKManager.h"

#include "foundation/errors/Errors.h"

namespace poker::social {

Promise<> MobileOKManager::init() {
    const auto outcome = make<Deferred<>>();
    asking_.renew();
    // The listeners are in place before the phone is called, so an answer that comes at once is
    // not missed; enter() keeps the same order.
    asking_.listen(*phone_, OdnoklassnikiEvent::INIT_SUCCESS, [outcome] { outcome->resolve(); });
    asking_.listen(*phone_, OdnoklassnikiEvent::INIT_ERROR,
                   [outcome] { outcome->reject(make<Error>("Init failed")); });
    phone_->init(appId_, publicKey_);
    return outcome->promise();
}

Promise<AuthSocialData> MobileOKManager::login() {
    login_ = make<Deferred<AuthSocialData>>();
    init().then(bind(this, &MobileOKManager::enter),
                bind(this, [this](const Ref<Error>& error) { login_->reject(error); }));
    return login_->promise();
}

void MobileOKManager::enter() {
    asking_.listen(*phone_, OdnoklassnikiEvent::ON_LOGIN_SUCCESS, &MobileOKManager::onLogin);
    asking_.listen(*phone_, OdnoklassnikiEvent::ON_LOGIN_ERROR,
                   [this] { login_->reject(make<Error>("Login error")); });
    asking_.listen(*phone_, OdnoklassnikiEvent::ON_LOGIN_CANCELED,
                   [this] { login_->reject(make<foundation::CancelError>()); });
    phone_->login(scope_, OKAuthType::ANY);
}

void MobileOKManager::onLogin(const Text& answer) {
    try {
        const Json data = parseJson(answer);
        // An answer without "expires_in" gives -1, which can't be mistaken for a real number of
        // seconds.
        login_->resolve(
            AuthSocialData{.sessionSecretKey = data["session_secret_key"].text(),
                           .token = data["access_token"].text(),
                           .expiresInSeconds = data.has("expires_in") ? data["expires_in"].number() : -1});
    } catch (const Error& error) { // its text may quote the keys
        login_->reject(make<Error>("Invalid data", error.errorID()));
    }
}

void MobileOKManager::logout() {
    asking_.renew();
    phone_->logout();
}

} // namespace poker::social
