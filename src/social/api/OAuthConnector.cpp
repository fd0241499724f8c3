#include "social/api/OAuthConnector.h"

#include <random>

#include "foundation/errors/Errors.h"
#include "runtime/InputEvents.h"
#include "runtime/Stage.h"

namespace poker::social {

namespace {

constexpr int BEFORE_THE_GAME = 2000; // whose windows, lines and texts hear keys, too

std::string secretNumber() {
    std::random_device random;
    std::string digits;
    for (int i = 0; i < 4; ++i)
        digits += std::to_string(random());
    return digits;
}

} // namespace

OAuthConnector::OAuthConnector(Ref<Stage> stage) : stage_(std::move(stage)) {}

OAuthConnector::~OAuthConnector() = default;

Promise<TokenResponse> OAuthConnector::getAccessToken(const ImplicitGrant& grant) {
    grant_ = grant;
    state_ = secretNumber();
    std::vector<HttpField> query{{"response_type", "token"},
                                 {"client_id", grant.clientId},
                                 {"redirect_uri", grant.redirectUri},
                                 {"scope", grant.scope.empty() ? Text() : Text(grant.scope)}};
    query.insert(query.end(), grant.parameters.begin(), grant.parameters.end());
    query.push_back({"state", state_});
    try {
        view_ = WebView::create(*stage_);
        view_->locationChanging.add(bind(this, &OAuthConnector::onLocation));
        view_->failed.add(bind(this, &OAuthConnector::fail));
        stage_->listen(KeyEvent::KEY_DOWN, this, &OAuthConnector::onKey, BEFORE_THE_GAME);
        stage_->listen(StageEvent::RESIZE, this, &OAuthConnector::place);
        place();
        view_->load(withQuery(grant.authEndpoint, query));
    } catch (...) {
        fail(currentError());
    }
    return outcome_->promise();
}

void OAuthConnector::cancel() {
    fail(make<foundation::CancelError>());
}

void OAuthConnector::onLocation(const std::string& address) {
    if (!grant_.refusal.empty() && address.find(grant_.refusal) != std::string::npos) return cancel();
    if (!address.starts_with(grant_.redirectUri)) return;
    TokenResponse response{parametersOf(address)};
    const Text code = response.value("error");
    const Text message = response.value("error_description");
    if (!code.isNone() || !message.isNone()) return fail(make<Error>(message + ", code: " + code));
    if (response.value("state") != state_)
        return fail(make<Error>("The network has answered another sign-in"));
    close();
    outcome_->resolve(std::move(response));
}

void OAuthConnector::onKey(KeyEvent& event) {
    if (event.key != Key::BACK && !(event.key == Key::B && event.hasControl)) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    cancel();
}

WebView::Frame OAuthConnector::frameOn(double width, double height) {
    return {width * 0.1, height * 0.075, width * 0.8, height * 0.85};
}

void OAuthConnector::place() {
    view_->setViewPort(frameOn(stage_->width(), stage_->height()));
}

void OAuthConnector::close() {
    endSubscriptions();
    view_ = nullptr;
}

void OAuthConnector::fail(const Ref<Error>& error) {
    close();
    outcome_->reject(error);
}

} // namespace poker::social
