#pragma once

#include <map>

#include "kernel/Loop.h"
#include "rtmp/Wire.h"
#include "runtime/Socket.h"

namespace poker::rtmp {

class Connection;

// One stream on a connection, played or published. What is sent before the server has opened it follows then.
class Stream : public Object {
public:
    ~Stream() override;

    Signal<const Json&> status; // its "code" says what has happened
    Signal<const Json&> metaData;
    // Milliseconds of the publisher's clock, and the picture's bytes, which live as long as the call.
    Signal<std::uint32_t, std::string_view> video;

    void play(const Text& name);
    void publish(const Text& name);
    void sendData(const Json& values);
    void sendVideo(std::uint32_t time, std::string_view bytes);
    void close();

private:
    friend class Connection;
    explicit Stream(Connection& connection) : connection_(&connection) {}
    void open(std::uint32_t id);
    void send(MessageType type, std::uint32_t time, std::string body);
    void receive(const Message& message);

    Weak<Connection> connection_;
    std::uint32_t id_ = 0; // 0 until the server has given one
    bool isClosed_ = false;
    std::vector<Message> waiting_;
};

// A connection to a media server. Nothing here blocks.
class Connection : public Object {
public:
    // What the server says of the connection, and how it ends: "NetConnection.Connect.Success", ".Failed",
    // ".Rejected", ".Closed" and others stand in "code".
    Signal<const Json&> status;

    // "rtmp://host:port/application"; throws an Error for any other address.
    void connect(const Text& url);
    // Nobody hears of it any more.
    void close();
    bool isConnected() const noexcept { return isConnected_; }

    // Asks for something; it answers with a value, or with a status that says why not.
    void call(const std::string& method, const Json& argument, Callback<const Json&> onResult,
              Callback<const Json&> onStatus);
    Ref<Stream> openStream();

private:
    friend class Stream;
    struct Question {
        Callback<const Json&> onResult;
        Callback<const Json&> onStatus;
    };

    void greet();
    void receive(std::string_view bytes);
    void onMessage(const Message& message);
    void onCommand(const Message& message);
    void ask(const std::string& method, const std::vector<Json>& arguments, Question question);
    void send(const Message& message);
    void end(const std::string& code, const std::string& reason);

    std::string application_;
    std::string url_;
    Ref<Socket> socket_;
    Greeting greeting_;
    ChunkReader reader_;
    ChunkWriter writer_;
    bool isConnected_ = false;
    double numQuestions_ = 0;
    std::map<double, Question> questions_;
    std::map<std::uint32_t, Weak<Stream>> streams_;
};

} // namespace poker::rtmp
