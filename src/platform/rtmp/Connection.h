#pragma once

#include <map>

#include "rtmp/Session.h"
#include "runtime/Socket.h"

namespace poker::rtmp {

class Connection;

// One stream on a connection, played or published. What is sent before the server has opened it follows then.
class Stream : public Object {
public:
    explicit Stream(Connection& connection) : connection_(&connection) {}
    ~Stream() override;

    Signal<const Json&> status; // its "code" says what has happened
    Signal<const Json&> metaData;
    Signal<const VideoData&> video; // the bytes live as long as the call

    void play(const Text& name);
    void publish(const Text& name);
    // A handler's name, and what it is given.
    void sendData(const std::vector<Json>& values);
    // The time is in milliseconds.
    void sendVideo(std::uint32_t time, const VideoData& video);
    // Nobody hears of it any more.
    void close();

private:
    friend class Connection;
    void open(std::uint32_t id);
    void command(const std::string& name, const std::vector<Json>& arguments);
    void send(Message message);
    void receive(const Message& message);

    Weak<Connection> connection_;
    std::uint32_t id_ = 0; // none until the server has given one
    std::vector<Message> waiting_;
};

// A connection to a media server. Nothing here blocks.
class Connection : public Object {
public:
    // What the server says of the connection, and how it ends: "code" is "NetConnection.Connect.Success",
    // ".Failed", ".Rejected", ".Closed" and others.
    Signal<const Json&> status;

    // To "rtmp://host:port/application"; throws an Error for any other address.
    void connect(const Text& url);
    // Nobody hears of it any more.
    void close();
    bool isConnected() const noexcept { return isConnected_; }
    // Bytes that the line hasn't taken yet.
    std::size_t backlog() const { return socket_ ? socket_->backlog() : 0; }

    // The server answers with a value, or with a status that says why not.
    void call(const std::string& method, const std::vector<Json>& arguments, Callback<const Json&> onResult,
              Callback<const Json&> onStatus = {});
    Ref<Stream> openStream();

private:
    friend class Stream;
    struct Question {
        Callback<const Json&> onResult;
        Callback<const Json&> onStatus;
    };

    void receive(std::string_view bytes);
    void onMessage(const Message& message);
    void onConnectAnswer(const Json& info);
    void send(const Message& message);
    void end(const std::string& code, const Text& reason);

    Ref<Socket> socket_;
    Session session_{Session::Side::CLIENT};
    std::string connectCommand_; // sent after the greetings
    bool isConnected_ = false;
    double questionCount_ = 0;
    std::map<double, Question> questions_;
    std::map<std::uint32_t, Weak<Stream>> streams_;
};

} // namespace poker::rtmp
