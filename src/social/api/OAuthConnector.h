#pragma once

#include <map>

#include "kernel/Promise.h"
#include "runtime/HttpClient.h"
#include "runtime/WebView.h"

namespace poker {
class KeyEvent;
}

namespace poker::social {

// What the player is asked for on a network's page.
struct ImplicitGrant {
    std::string authEndpoint; // the address of that page
    std::string clientId;
    std::string redirectUri;
    std::string scope;
    std::vector<HttpField> parameters; // what else the network wants to know
    std::string refusal;               // stands in the address when the player has refused; may be empty
};

// What the network gives. It holds keys: never for logs.
struct TokenResponse {
    std::map<std::string, std::string> parameters;
    // None when the network doesn't give it.
    Text value(const std::string& name) const {
        const auto found = parameters.find(name);
        return found == parameters.end() ? Text() : Text(found->second);
    }
};

// One sign-in on a network's own page, over the game. The page closes with each outcome, and when nobody
// refers to the connector any more.
//
//     page_ = make<OAuthConnector>(stage);
//     page_->getAccessToken(grant).then(…);
class OAuthConnector final : public Object {
public:
    explicit OAuthConnector(Ref<Stage> stage);
    ~OAuthConnector() override;

    // It fails with a CancelError when the player refuses, or leaves the page by Escape, Back or Ctrl and B;
    // else with an Error "MESSAGE, code: CODE" of the network, or one that says why there is no page.
    Promise<TokenResponse> getAccessToken(const ImplicitGrant& grant);
    // The player leaves the page in another way.
    void cancel();

    // Where the page lies on a stage of this size.
    static WebView::Frame frameOn(double width, double height);

private:
    void onLocation(const std::string& address);
    void onKey(KeyEvent& event);
    void place();
    void close();
    void fail(const Ref<Error>& error);

    Ref<Stage> stage_;
    Ref<WebView> view_;
    ImplicitGrant grant_;
    std::string state_; // comes back with the answer to this sign-in, and with no other
    Ref<Deferred<TokenResponse>> outcome_ = make<Deferred<TokenResponse>>();
};

} // namespace poker::social
