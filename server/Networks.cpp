/*
 * Answers the HTTP requests under /vk/, /ok/ and /fb/: a sign-in page, profile pages and the calls
 * that ask about a person. A sign-in redirects the browser with a fresh token and stores only the
 * token's md5 with the person; later calls bring the token back, and personByKey finds the person
 * by that digest. People and their keys live in server_.world, which PlayerFile writes out, while
 * the cookie sessions are held in sessions_ alone. Refused calls are answered in each network's
 * own JSON form.
 */
#include "Networks.h"

#include <algorithm>
#include <cstring>

#include "GameServer.h"
#include "foundation/text/Md5.h"
#include "operations/Operations.h"
#include "runtime/WebAddress.h"

namespace poker::server {

using foundation::md5;

namespace {

// As the client's settings have them.
constexpr const char* APP_ID = "8674";
constexpr const char* PUBLIC_KEY = "LOCALPOKER";
constexpr const char* GROUP_ID = "1";
// In seconds, so a client is told expires_in=86400. What ends a key here is the number of later
// sign-ins, see signIn.
constexpr double LIFETIME = 24 * 3600;

// The folder is both the first part of the path and the value of NetworkPerson::network, so
// changing one orphans the people already saved.
struct Network {
    const char* folder;
    const char* caption;
    const char* colour;
    const char* signInPath;
    const char* landing; // where the page ends
    const char* profilePath;
    std::vector<std::string> realms;
};
// The paths are what follows the folder: "/vk/id1000001" leaves "id1000001", and without the
// profilePath "id" the person's id 1000001.
const Network NETWORKS[] = {
    {"vk", "VK", "#07f", "authorize", "blank.html", "id", {"VK", "VK_MOBILE"}},
    {"ok", "OK", "#e70", "oauth/authorize", "blank.html", "profile/", {"OK_MOBILE"}},
    {"fb",
     "Facebook",
     "#1877f2",
     "v2.8/dialog/oauth",
     "signed-in.html",
     "app_scoped_user_id/",
     {"FB", "FB_MOBILE"}},
};

// Null means that the realm belongs to no network. Otherwise the pointer leads into NETWORKS
// itself, so two results can be compared as pointers, as answer does.
const Network* networkOf(const std::string& realm) {
    for (const Network& network : NETWORKS) {
        if (std::ranges::count(network.realms, realm) > 0) return &network;
    }
    return nullptr;
}

// Whoever has the token can make it, as at the real ones.
std::string secretOf(const std::string& token) {
    // Nothing is stored for it: signIn hands it out, and answerOK works it out anew from the
    // access_token. Both must use this function, or no signature fits.
    return md5(token + "local-play");
}

HttpResponse json(const Json& body) {
    return {.contentType = "application/json", .body = toJson(body)};
}

// The content goes in as markup, just as it is given.
HttpResponse page(const Network& network, const std::string& content) {
    return {.contentType = "text/html; charset=utf-8",
            .body = std::string("<!doctype html><meta name=viewport content='width=device-width'><title>") +
                    network.caption +
                    "</title><style>body{font:18px sans-serif;margin:0;text-align:center;background:#f4f5f7}"
                    "h1{margin:0 0 1em;padding:.4em;color:#fff;background:" +
                    network.colour +
                    "}input,button{font:inherit;display:block;box-sizing:border-box;width:80%;max-width:20em;"
                    "margin:.6em auto;padding:.5em}</style><h1>" +
                    network.caption + "</h1>" + content};
}

// Without a space find gives npos, and the whole name is the first name.
std::string firstName(const NetworkPerson& person) {
    return person.name.substr(0, person.name.find(' '));
}
// All behind the first space: "Anna Maria Smith" gives "Maria Smith". A name of one word has no
// last name.
std::string lastName(const NetworkPerson& person) {
    const std::size_t space = person.name.find(' ');
    return space == std::string::npos ? "" : person.name.substr(space + 1);
}

} // namespace

// Falls through to an empty optional if the path fits nothing, which tells the caller that the
// address belongs to somebody else.
std::optional<HttpResponse> Networks::answer(const HttpRequest& request) {
    for (const Network& network : NETWORKS) {
        const std::string folder = std::string("/") + network.folder + "/";
        if (!request.path.starts_with(folder)) continue;
        const std::string path = request.path.substr(folder.size());
        if (path == network.signInPath) return signInPage(network.folder, request);
        // The token is behind the # of the address, which a browser doesn't send, so there is
        // nothing to do here. It has to be HttpResponse{}, as a bare {} would mean no answer at
        // all.
        if (path == network.landing) return HttpResponse{};
        if (path.starts_with(network.profilePath)) {
            const std::string id = path.substr(std::strlen(network.profilePath));
            for (const auto& [key, player] : server_.world.players) {
                // A computer player is found in each network by the number of his face, a person
                // only in the network his realm belongs to.
                const bool isThere = player->face > 0 || networkOf(player->realm) == &network;
                if (isThere && idOf(*player) == id) return pageOf(server_, *player);
            }
        }
        // Must come before the test for "me", which "method/users.get" would pass as well and so
        // end up in answerFacebook.
        if (path.starts_with("method/")) return answerVK(path.substr(std::strlen("method/")), request);
        if (path == "fb.do") return answerOK(request);
        if (path.starts_with("me")) return answerFacebook(path, request);
    }
    return {};
}

// Goes from the quickest way out to the slowest: a wrong application is turned away, a browser
// with a session is signed in without a page, then a sent form is dealt with, and whoever is left
// gets the form.
HttpResponse Networks::signInPage(const std::string& folder, const HttpRequest& request) {
    // The result is used without a check, so the folder must be one of NETWORKS. The comparison is
    // by text, since one side is a std::string.
    const Network& network = *std::ranges::find(NETWORKS, folder, &Network::folder);
    const std::string target = request.value("redirect_uri");
    const std::string landing = "/" + folder + "/" + network.landing;
    // The target is compared as a whole, so a token goes to no other address than the landing page
    // of this same network and port.
    const bool isAllowed = request.value("client_id") == APP_ID &&
                           request.value("response_type") == "token" &&
                           target == "http://127.0.0.1:" + std::to_string(server_.httpPort()) + landing;
    if (!isAllowed) return {.status = 400, .body = "The application is not known, or asks for too much.\n"};

    // The outcome goes behind the #, where the page's script can read it but no server gets it.
    // The state comes back so that the client can match the answer to its question.
    const auto leave = [&](const std::string& outcome) {
        const std::string state = formOf({{"state", request.value("state")}});
        return HttpResponse{.status = 302, .headers = {"Location: " + target + "#" + outcome + "&" + state}};
    };
    // Makes a new token each time, also for a browser that already has a session. VK wants the
    // user's id with it and OK the secret for signing; Facebook gets neither.
    const auto enter = [&](const std::string& name) {
        const SignIn signedIn = signIn(folder, name);
        std::string outcome =
            "access_token=" + signedIn.token + "&expires_in=" + std::to_string(static_cast<int>(LIFETIME));
        if (folder == "vk") outcome += "&user_id=" + signedIn.userId;
        if (folder == "ok") outcome += "&session_secret_key=" + signedIn.secret;
        return leave(outcome);
    };
    const auto cookie = request.cookies.find("session");
    // A missing cookie and an unknown one both end up as sessions_.end().
    const auto session = cookie == request.cookies.end() ? sessions_.end() : sessions_.find(cookie->second);
    // The folder in front keeps the networks apart: "vk/Anna Smith" counts for "vk" only, and
    // cutting off 2 + 1 characters leaves "Anna Smith".
    if (session != sessions_.end() && session->second.starts_with(folder + "/"))
        return enter(session->second.substr(folder.size() + 1));

    const std::string name = request.value("name");
    // Comes before the name is looked at, so a form that is filled in can be refused too.
    if (request.isPost && request.query.contains("refuse")) {
        return leave(
            "error=access_denied&error_reason=user_denied"
            "&error_description=User%20denied%20your%20request");
    }
    // Any password will do if it isn't empty; the name alone decides who it is.
    if (request.isPost && !name.empty() && !request.value("password").empty()) {
        const std::string id = randomName() + randomName();
        sessions_[id] = folder + "/" + name;
        HttpResponse response = enter(name);
        // The path limits the cookie to one network, so a browser can have a session with each of
        // them under the same cookie name.
        response.headers.push_back("Set-Cookie: session=" + id + "; Path=/" + folder + "/; HttpOnly");
        return response;
    }
    // Without an action the form is posted to the address it came from. So client_id, redirect_uri
    // and state come along again and pass the same checks.
    return page(network,
                "<form method=post><input name=name placeholder=Name autocomplete=off autofocus>"
                "<input name=password type=password placeholder=Password>"
                "<button>Sign in</button><button name=refuse value=1>Refuse</button></form>");
}

// Finds the person or makes him up, with friends. The reference points into a vector: another new
// person may move it, so don't keep it.
NetworkPerson& Networks::personByName(const std::string& network, const std::string& name) {
    std::vector<NetworkPerson>& people = server_.world.networkPeople;
    for (NetworkPerson& person : people) {
        if (person.network == network && person.name == name) return person;
    }
    constexpr int FIRST_ID = 1'000'001; // beyond the computer players
    // Counts through one list for all networks: the first person gets 1000001, the third 1000003,
    // whatever their networks. The ids stay unique as long as nobody is taken out of the list.
    NetworkPerson person{
        .network = network, .id = std::to_string(FIRST_ID + static_cast<int>(people.size())), .name = name};
    constexpr int FRIENDS = 10;
    for (int i = 0; i < FRIENDS; ++i) {
        Player& other = server_.tables->computers.meet();
        // PlayerFile::save leaves out computer players who aren't known, and the friend would be
        // gone after a restart.
        other.isKnown = true;
        other.isAsleep = i % 2 == 0; // may be invited
        person.friends.insert(other.globalUserId);
    }
    return people.emplace_back(std::move(person));
}

// The token itself leaves only through the result; what stays is its digest, so it can be
// recognized but not shown again.
Networks::SignIn Networks::signIn(const std::string& network, const std::string& name) {
    NetworkPerson& person = personByName(network, name);
    const std::string token = randomName() + randomName();
    constexpr std::size_t KEPT = 20; // sign-ins; the keys of older ones are no longer valid
    // The oldest is in front, so the 21st sign-in ends the first. The test is for equality, which
    // relies on the list growing by one at a time and only here.
    if (person.keys.size() == KEPT) person.keys.erase(person.keys.begin());
    person.keys.push_back(md5(token));
    server_.savePlayers();
    return {.userId = person.id, .token = token, .secret = secretOf(token)};
}

// Null for a key that was never given out in this network or has been pushed out by newer ones.
const NetworkPerson* Networks::personByKey(const std::string& network, const std::string& key) const {
    const std::string digest = md5(key);
    for (const NetworkPerson& person : server_.world.networkPeople) {
        if (person.network == network && std::ranges::count(person.keys, digest) > 0) return &person;
    }
    return nullptr;
}

bool Networks::isKeyOf(const std::string& realm, const std::string& socialId, const std::string& key) const {
    const Network* network = networkOf(realm);
    if (!network) return true;
    const NetworkPerson* person = personByKey(network->folder, key);
    // A valid key isn't enough, it must be that of the person with this very id.
    return person && person->id == socialId;
}

std::string Networks::typeOf(const Player& player) {
    // Cuts off what follows the underscore: "OK_MOBILE" gives "OK", and "FB" stays as it is.
    return networkOf(player.realm) ? player.realm.substr(0, player.realm.find('_')) : "";
}

Player* Networks::playerOf(const Player& player, const std::string& socialId) const {
    for (const auto& [key, other] : server_.world.players) {
        const bool isThere = other->face > 0 || other->realm == player.realm;
        if (isThere && idOf(*other) == socialId) return other.get();
    }
    return nullptr;
}

void Networks::putIntoGroup(const Player* player) {
    for (NetworkPerson& person : server_.world.networkPeople) {
        // The id alone is enough, as personByName numbers the people of all networks in one row.
        if (!player || person.id == player->socialId) person.isInGroup = true;
    }
}

Json::Array Networks::friendsOf(const NetworkPerson& person) const {
    Json::Array ids;
    for (const std::string& id : person.friends) {
        // Friends are stored by their global id but told by their id in the network. One whom the
        // world no longer has is left out.
        if (const Player* player = server_.world.playerByGlobalId(id)) ids.emplace_back(idOf(*player));
    }
    return ids;
}

HttpResponse Networks::answerVK(const std::string& method, const HttpRequest& request) const {
    const auto refuse = [](int code, const char* message) {
        return json(Json::object({{"error", Json::object({{"error_code", code}, {"error_msg", message}})}}));
    };
    const NetworkPerson* person = personByKey("vk", request.value("access_token"));
    if (!person) return refuse(5, "User authorization failed");
    if (request.value("v").empty()) return refuse(8, "Invalid request: v is required");
    if (method == "users.get") {
        // The id goes out as a number here, while answerOK and answerFacebook give it as text.
        // std::stoi needs the digits that personByName has made.
        return json(Json::object(
            {{"response", Json::array({Json::object(
                              {{"id", std::stoi(person->id)},
                               {"first_name", firstName(*person)},
                               {"last_name", lastName(*person)},
                               {"photo_50", server_.faceAddress(std::stoi(person->id), "small")},
                               {"photo_200_orig", server_.faceAddress(std::stoi(person->id), "big")},
                               {"sex", 0}})})}}));
    }
    if (method == "friends.getAppUsers") {
        Json::Array ids;
        for (const Json& id : friendsOf(*person))
            ids.emplace_back(id.number());
        return json(Json::object({{"response", ids}}));
    }
    if (method == "groups.isMember") {
        // Everybody can ask only about himself, and only about this one group.
        if (request.value("group_id") != GROUP_ID || request.value("user_id") != person->id)
            return refuse(100, "One of the parameters specified was missing or invalid");
        return json(Json::object({{"response", person->isInGroup ? 1 : 0}}));
    }
    return refuse(3, "Unknown method passed");
}

HttpResponse Networks::answerOK(const HttpRequest& request) const {
    const auto refuse = [](int code, const char* message) {
        return json(Json::object({{"error_code", code}, {"error_msg", message}}));
    };
    const std::string token = request.value("access_token");
    const NetworkPerson* person = personByKey("ok", token);
    if (!person) return refuse(102, "PARAM_SESSION_EXPIRED : Session expired");
    if (request.value("application_key") != PUBLIC_KEY)
        return refuse(101, "PARAM_API_KEY : Unknown application");
    std::string signedText;
    // The client must join the parameters in the same order, with nothing between them:
    // "application_key=LOCALPOKERmethod=users.getCurrentUser", then the secret, and of all that
    // the md5.
    for (const auto& [name, value] : request.query) {
        if (name != "access_token" && name != "sig") signedText += name + "=" + value;
    }
    if (request.value("sig") != md5(signedText + secretOf(token)))
        return refuse(104, "PARAM_SIGNATURE : Invalid signature");

    const std::string method = request.value("method");
    if (method == "users.getCurrentUser") {
        return json(Json::object({{"uid", person->id},
                                  {"first_name", firstName(*person)},
                                  {"last_name", lastName(*person)},
                                  {"pic_1", server_.faceAddress(std::stoi(person->id), "small")},
                                  {"pic_3", server_.faceAddress(std::stoi(person->id), "big")},
                                  {"pic_4", server_.faceAddress(std::stoi(person->id), "big")}}));
    }
    if (method == "friends.getAppUsers") return json(Json::object({{"uids", friendsOf(*person)}}));
    if (method == "group.getUserGroupsByIds") {
        if (request.value("group_id") != GROUP_ID || request.value("uids") != person->id)
            return refuse(100, "PARAM : Invalid parameter");
        // Not being a member is an empty list, not an error; answerVK says it with 0 instead.
        if (!person->isInGroup) return json(Json::array());
        return json(Json::array({Json::object({{"userId", person->id}, {"status", "ACTIVE"}})}));
    }
    return refuse(3, "METHOD : Unknown method");
}

// Gets each path that begins with "me", so anything but the two known ones has to be refused at
// the end.
HttpResponse Networks::answerFacebook(const std::string& path, const HttpRequest& request) const {
    const auto refuse = [](int code, const char* message) {
        return json(Json::object(
            {{"error", Json::object({{"message", message}, {"type", "OAuthException"}, {"code", code}})}}));
    };
    const NetworkPerson* person = personByKey("fb", request.value("access_token"));
    if (!person) return refuse(190, "Invalid OAuth access token.");
    if (path == "me") {
        const Json picture = Json::object({{"url", server_.faceAddress(std::stoi(person->id), "big")}});
        return json(Json::object({{"id", person->id},
                                  {"first_name", firstName(*person)},
                                  {"last_name", lastName(*person)},
                                  {"picture", Json::object({{"data", picture}})}}));
    }
    if (path == "me/friends") {
        Json::Array friends;
        for (const Json& id : friendsOf(*person))
            friends.push_back(Json::object({{"id", id}}));
        return json(Json::object({{"data", friends}}));
    }
    return refuse(2500, "Unknown path components");
}

} // namespace poker::server
