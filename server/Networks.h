#pragma once

#include <optional>

#include "HttpServer.h"
#include "World.h"

namespace poker::server {

class GameServer;

// Stands in for VK, OK and Facebook: their pages to sign in on, and what they tell of those who have done so.
class Networks {
public:
    explicit Networks(GameServer& server) : server_(server) {}

    // None for an address that isn't theirs.
    std::optional<HttpResponse> answer(const HttpRequest& request);

    // What a network hands over after a sign-in. The same name is the same person.
    struct SignIn {
        std::string userId;
        std::string token;
        std::string secret; // signs what is asked with the token
    };
    SignIn signIn(const std::string& network, const std::string& name);
    // Whether the player has signed in with this key. Where there is no network, every key does.
    bool isKeyOf(const std::string& realm, const std::string& socialId, const std::string& key) const;

    // Who plays under this id in the player's network. None for a stranger.
    Player* playerOf(const Player& player, const std::string& socialId) const;
    // What a player is called in his network. Computer players are in each.
    static std::string idOf(const Player& player) {
        return player.face > 0 ? std::to_string(player.face) : player.socialId;
    }
    // "VK", "OK" or "FB"; empty if he has signed in without a network.
    static std::string typeOf(const Player& player);
    // All who have signed in with a network, or the one whose player it is.
    void putIntoGroup(const Player* player);

private:
    NetworkPerson& personByName(const std::string& network, const std::string& name);
    const NetworkPerson* personByKey(const std::string& network, const std::string& key) const;
    HttpResponse signInPage(const std::string& network, const HttpRequest& request);
    HttpResponse answerVK(const std::string& method, const HttpRequest& request) const;
    HttpResponse answerOK(const HttpRequest& request) const;
    HttpResponse answerFacebook(const std::string& path, const HttpRequest& request) const;
    Json::Array friendsOf(const NetworkPerson& person) const;

    GameServer& server_;
    std::map<std::string, std::string> sessions_; // cookies: "vk/Anna Smith"
};

} // namespace poker::server
