#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "Broker.h"
#include "HttpServer.h"
#include "MediaServer.h"
#include "Networks.h"
#include "PlayerFile.h"
#include "World.h"

namespace poker::server {

class Cameras;
class Chat;
class Friendships;
class GameServer;

// What an operation sees of its request. It returns the body of the answer; what it throws makes the answer
// an error.
struct Call {
    GameServer& server;
    const Request& request;
    Player* player; // whose session it is; none before the sign-in
};
using Operation = Json (*)(const Call& call);

// One row for each operation that the server knows.
struct OperationRow {
    const char* destination;
    const char* method;
    Operation run;
};

// Answers the client in the place of the real game server.
class GameServer : public Object {
public:
    struct Settings {
        BrokerAddress broker;
        int httpPort = 8674;
        int mediaPort = 0;          // any free one: clients are told
        std::string picturesFolder; // served below /assets/
        std::string playersFile;    // outlives the server; none: everybody is forgotten
        TableSettings tables;
    };
    explicit GameServer(Settings settings);
    ~GameServer() override;
    // What has changed, for the next start.
    void savePlayers();

    World world;
    const Ref<Tables> tables;
    const Ref<Friendships> friendships;
    Networks networks{*this};
    const Ref<Chat> chat;
    Ref<Cameras> cameras;
    std::vector<std::string> complaints; // PNG pictures of players' cameras

    // Tells one player, or everybody who has bound the topic. The provider's header in
    // src/connection/providers has the key.
    void push(const Player& player, const std::string& provider, int key, const Json& body);
    // Now and, unless it has certainly arrived, once more when he comes back.
    void notify(Player& player, const std::string& provider, int key, const Json& body);
    // All that he may not have heard.
    void tellNews(Player& player);
    void pushToTopic(const std::string& topic, const std::string& provider, int key, const Json& body);

    // An order of the control line: docs/server.md has them all.
    HttpResponse control(const HttpRequest& request);
    // For tests and the control line.
    void play(Script script) { scripts_.push_back(std::move(script)); }
    void clearScripts() { scripts_.clear(); }
    void release();
    Broker& broker() { return *broker_; }
    MediaServer& media() { return *media_; }
    int httpPort() const { return http_->port(); }
    // How many pictures are on their way.
    std::size_t numDownloads() const { return http_->numConnections(); }
    // Each operation, and each picture's path, as it is asked for.
    Signal<const std::string&> asked;
    // How often each was asked for.
    std::map<std::string, int> requests;

    // Of a computer player: "big" or "small". None for every fifth.
    Text photoOf(const Player& player, const char* size) const;
    // From 1; the faces repeat.
    std::string faceAddress(int number, const char* size) const;
    // What his camera films; empty for people.
    std::string photoFileOf(const Player& player) const;

    static const std::vector<OperationRow>& operations();

private:
    Player* playerOf(const Request& request); // whose session it is
    void onRequest(const Request& request);
    void tell(const Player& player, News& news);
    void forgetHeard(Player& player, const std::string& queue);
    void answer(const Request& request, const Script& script);
    void send(const Request& request, const std::string& status, const Json& body);
    // Also counts what was asked for.
    Script takeScript(const std::string& name);
    HttpResponse onHttp(const HttpRequest& request);
    HttpResponse picture(const std::string& path);
    // As the next script for this path wants it.
    HttpResponse played(const std::string& path, HttpResponse response);
    void obey(const HttpRequest& request);
    void giveChips(const std::string& player, double amount);

    Settings settings_;
    PlayerFile file_;
    Ref<Timer> saving_ = make<Timer>(2000);
    Ref<Broker> broker_;
    Ref<HttpServer> http_;
    Ref<MediaServer> media_;
    int numFaces_ = 0;
    std::vector<Script> scripts_;
    std::vector<std::pair<Request, Script>> held_;
};

} // namespace poker::server
