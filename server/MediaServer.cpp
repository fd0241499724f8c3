#include "MediaServer.h"

#include <algorithm>
#include <random>

#include "kernel/Background.h"
#include "rtmp/SecureToken.h"
#include "runtime/Socket.h"

namespace poker::server {

using rtmp::Message;
using rtmp::MessageType;

namespace {

constexpr std::size_t MOST_WAITING = 500'000; // bytes; then a slow line misses pictures
constexpr std::size_t MOST_UNREAD = 4 << 20;  // then nobody reads there

// Plain ASCII, a multiple of four long: clients disagree on how to send anything else.
std::string randomText() {
    static std::random_device random;
    std::string text(16, ' ');
    for (char& letter : text)
        letter = static_cast<char>('a' + random() % 26);
    return text;
}

Json statusOf(const char* code, const char* level = "status") {
    return Json::object({{"level", level}, {"code", code}, {"description", code}});
}

} // namespace

// A client. The server keeps it until either of them hangs up.
struct MediaServer::Line : Object {
    struct Played {
        std::string name;
        bool hasKey = false; // pictures before the first key frame are of no use
    };

    Line(MediaServer& owner, int descriptor)
        : server(owner), number(descriptor), socket(make<Socket>(descriptor)) {
        socket->received.add(bind(this, &Line::receive));
        socket->ended.add(bind(this, &Line::end));
    }

    void receive(std::string_view bytes) {
        try {
            for (const Message& message : session.receive(bytes)) {
                if (!socket) return;
                message.type == MessageType::COMMAND ? onCommand(message) : server.passOn(*this, message);
            }
        } catch (const rtmp::WireError& error) {
            std::fprintf(stderr, "[server] media: %s\n", error.what());
            return end();
        }
        flush();
    }

    void onCommand(const Message& message) {
        std::vector<Json> values = rtmp::readValues(message.body);
        values.resize(std::max<std::size_t>(values.size(), 4));
        const Text command = values[0].text();
        const double number = values[1].number();
        const std::string name = values[3].text();
        if (command == "connect") {
            server.steer("media/connect", *this,
                         [number](Line& line, bool isRefused) { line.answerConnect(number, isRefused); });
        } else if (command == "secureTokenResponse") {
            isTrusted = !challenge.empty() && name == challenge;
            server.steer("media/token", *this, [number](Line& line, bool isRefused) {
                line.isTrusted = line.isTrusted && !isRefused;
                line.tell("_result", number, nullptr, line.isTrusted);
            });
        } else if (!isTrusted) {
            tell("_error", number, nullptr, statusOf("NetConnection.Call.Prohibited", "error"));
        } else if (command == "createStream") {
            tell("_result", number, nullptr, ++numStreams);
        } else if (command == "publish") {
            server.steer("media/publish", *this, [stream = message.stream, name](Line& line, bool isRefused) {
                isRefused ? line.tellStatus(stream, "NetStream.Publish.BadName", "error")
                          : line.server.publish(line, stream, name);
            });
        } else if (command == "play") {
            server.steer("media/play", *this, [stream = message.stream, name](Line& line, bool isRefused) {
                isRefused ? line.tellStatus(stream, "NetStream.Play.StreamNotFound", "error")
                          : line.server.play(line, stream, name);
            });
        } else if (command == "deleteStream") {
            played.erase(static_cast<std::uint32_t>(values[3].number()));
            server.unpublish(*this, static_cast<std::uint32_t>(values[3].number()));
        } else if (number != 0) {
            tell("_error", number, nullptr, statusOf("NetConnection.Call.Failed", "error"));
        }
    }

    void answerConnect(double question, bool isRefused) {
        if (isRefused) {
            tell("_error", question, nullptr, statusOf("NetConnection.Connect.Rejected", "error"));
            return;
        }
        Json info = statusOf("NetConnection.Connect.Success");
        challenge = randomText();
        info.set("secureToken", rtmp::encipherToken(challenge, SECRET));
        tell("_result", question, Json::object({{"capabilities", 31}}), info);
    }

    void tell(const char* command, double question, const Json& object, const Json& value,
              std::uint32_t stream = 0) {
        session.write({.stream = stream, .body = rtmp::writeValues({command, question, object, value})});
    }
    void tellStatus(std::uint32_t stream, const char* code, const char* level = "status") {
        tell("onStatus", 0, nullptr, statusOf(code, level), stream);
    }
    void send(Message message, std::uint32_t stream) {
        if (message.body.empty()) return;
        message.stream = stream;
        session.write(message);
    }
    void flush() {
        if (!socket) return;
        socket->send(session.takeOutput());
        if (socket->backlog() > MOST_UNREAD) Loop::current().afterTurn(bind(this, &Line::end));
    }

    void end() {
        if (!socket) return;
        socket->close();
        socket = nullptr;
        const Ref<Line> self(this);
        server.lines_.erase(number);
        for (std::uint32_t stream = 1; stream <= static_cast<std::uint32_t>(numStreams); ++stream)
            server.unpublish(*this, stream);
    }

    MediaServer& server;
    int number;
    Ref<Socket> socket;
    rtmp::Session session{rtmp::Session::Side::SERVER};
    std::string challenge;
    bool isTrusted = false;
    int numStreams = 0;
    std::map<std::uint32_t, Played> played;    // by stream
    std::map<std::uint32_t, Message> metaData; // may come before a stream has its name
};

MediaServer::MediaServer(int port, std::function<Script(const std::string&)> script)
    : script_(std::move(script)),
      listener_(make<Listener>(
          port, bind(this, [this](int socket) { lines_[socket] = make<Line>(*this, socket); }))) {
    listener_->open();
    faceTimer_->ticked.add(bind(this, &MediaServer::moveFaces));
}

MediaServer::~MediaServer() {
    hangUp();
}

void MediaServer::hangUp() {
    for (const auto& [number, line] : std::map(lines_))
        line->end();
}

void MediaServer::release() {
    for (const auto& answer : std::exchange(held_, {}))
        answer();
}

void MediaServer::steer(const std::string& step, Line& line,
                        std::function<void(Line&, bool isRefused)> answer) {
    const Script script = script_ ? script_(step) : Script();
    if (script.isDropped) return;
    if (script.isCut) return line.end();
    const auto tell = [weak = Weak<Line>(&line), answer = std::move(answer), isRefused = script.isFailed] {
        const Ref<Line> asked = weak.lock();
        if (!asked || !asked->socket) return;
        answer(*asked, isRefused);
        asked->flush();
    };
    if (script.isHeld) {
        held_.push_back(tell);
    } else if (script.delay > 0) {
        Loop::current().after(script.delay, bind(this, tell));
    } else {
        tell();
    }
}

template <class Tell>
void MediaServer::tellPlayers(const std::string& name, const Tell& tell) {
    for (const auto& [number, line] : std::map(lines_)) {
        for (auto& [stream, played] : line->played) {
            if (played.name == name) tell(*line, stream, played);
        }
        line->flush();
    }
}

void MediaServer::publish(Line& line, std::uint32_t stream, const std::string& name) {
    if (isKnown && !isKnown(name)) return line.tellStatus(stream, "NetStream.Publish.BadName", "error");
    unpublish(line, stream);
    channels_[name] = {
        .publisher = &line, .stream = stream, .metaData = line.metaData[stream], .parameters = {}};
    line.tellStatus(stream, "NetStream.Publish.Start");
    tellPlayers(name, [&](Line& player, std::uint32_t number, Line::Played& played) {
        played.hasKey = false;
        player.tellStatus(number, "NetStream.Play.PublishNotify");
        player.send(line.metaData[stream], number);
    });
}

void MediaServer::unpublish(const Line& line, std::uint32_t stream) {
    const auto ended = std::ranges::find_if(channels_, [&](const auto& entry) {
        return entry.second.publisher == &line && entry.second.stream == stream;
    });
    if (ended == channels_.end()) return;
    tellPlayers(ended->first, [](Line& player, std::uint32_t number, Line::Played&) {
        player.tellStatus(number, "NetStream.Play.UnpublishNotify");
    });
    channels_.erase(ended);
}

void MediaServer::play(Line& line, std::uint32_t stream, const std::string& name) {
    if (isKnown && !isKnown(name)) return line.tellStatus(stream, "NetStream.Play.StreamNotFound", "error");
    line.tellStatus(stream, "NetStream.Play.Start");
    line.played[stream] = {.name = name};
    const auto channel = channels_.find(name);
    if (channel == channels_.end()) return;
    line.send(channel->second.metaData, stream);
    line.send(channel->second.parameters, stream);
}

void MediaServer::passOn(Line& line, const Message& message) {
    if (!line.isTrusted) return;
    if (message.type == MessageType::DATA) {
        std::vector<Json> values = rtmp::readValues(message.body);
        if (values.size() < 3 || values[0].text() != "@setDataFrame") return;
        line.metaData[message.stream] = {.type = MessageType::DATA,
                                         .body = rtmp::writeValues({values[1], values[2]})};
    }
    for (auto& [name, channel] : channels_) {
        if (channel.publisher != &line || channel.stream != message.stream) continue;
        if (message.type == MessageType::DATA) channel.metaData = line.metaData[message.stream];
        const auto video = message.type == MessageType::VIDEO ? rtmp::readVideo(message.body) : std::nullopt;
        if (!video) return;
        if (video->isParameters) channel.parameters = message;
        return show(name, message);
    }
}

void MediaServer::show(const std::string& name, const Message& message) {
    const bool isSeen = std::ranges::any_of(lines_, [&](const auto& line) {
        return std::ranges::any_of(line.second->played,
                                   [&](const auto& one) { return one.second.name == name; });
    });
    if (!isSeen || (script_ && script_("media/video").isDropped)) return;
    const auto video = rtmp::readVideo(message.body);
    tellPlayers(name, [&](Line& player, std::uint32_t number, Line::Played& played) {
        const bool isSlow = player.socket->backlog() > MOST_WAITING;
        if (!video->isParameters) played.hasKey = !isSlow && (played.hasKey || video->isKey);
        if (video->isParameters || played.hasKey) player.send(message, number);
    });
}

void MediaServer::showFace(const std::string& name, const std::string& photoFile) {
    if (photoFile.empty()) {
        if (faces_.erase(name) == 0) return;
        channels_.erase(name);
        return tellPlayers(name, [](Line& player, std::uint32_t number, Line::Played&) {
            player.tellStatus(number, "NetStream.Play.UnpublishNotify");
        });
    }
    faces_[name] = {};
    if (const auto made = clips_.find(photoFile); made != clips_.end()) return startFace(name, made->second);
    inBackground<std::shared_ptr<const FaceClip>>(
        [photoFile] { return std::make_shared<const FaceClip>(filmFace(photoFile)); },
        bind(this, [this, name, photoFile](const std::shared_ptr<const FaceClip>& clip) {
            clips_[photoFile] = clip;
            startFace(name, clip);
        }));
}

void MediaServer::startFace(const std::string& name, const std::shared_ptr<const FaceClip>& clip) {
    const auto face = faces_.find(name);
    if (face == faces_.end() || clip->frames.empty()) return;
    face->second.clip = clip;
    const Message parameters{.type = MessageType::VIDEO,
                             .body = rtmp::writeVideo({true, true, clip->parameters})};
    channels_[name].parameters = parameters;
    show(name, parameters);
    if (!faceTimer_->isRunning()) faceTimer_->start();
}

void MediaServer::moveFaces() {
    if (faces_.empty()) return faceTimer_->stop();
    if (lines_.empty()) return;
    const auto time = static_cast<std::uint32_t>(Loop::current().time());
    for (auto& [name, face] : faces_) {
        if (!face.clip) continue;
        const EncodedFrame& frame = face.clip->frames[face.next++ % face.clip->frames.size()];
        if (frame.units.empty()) continue;
        show(name, {.type = MessageType::VIDEO,
                    .time = time,
                    .body = rtmp::writeVideo({frame.isKey, false, frame.units})});
    }
}

} // namespace poker::server
