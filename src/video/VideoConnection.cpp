#include "video/VideoConnection.h"

#include <algorithm>

#include "foundation/scrambling/Scrambling.h"
#include "kernel/Loop.h"
#include "rtmp/Connection.h"
#include "rtmp/SecureToken.h"

namespace poker::video {

namespace {

// Each byte is a character.
std::string toUtf8(std::string_view bytes) {
    std::string text;
    for (const char byte : bytes) {
        const auto code = static_cast<std::uint8_t>(byte);
        if (code < 128) {
            text += byte;
        } else {
            text += static_cast<char>(0xC0 | code >> 6);
            text += static_cast<char>(0x80 | (code & 63));
        }
    }
    return text;
}

template <class Matches>
Ref<VideoStream> firstOf(const std::vector<Ref<VideoStream>>& streams, const Matches& matches) {
    const auto found = std::ranges::find_if(streams, matches);
    return found == streams.end() ? nullptr : *found;
}

} // namespace

VideoConnection::~VideoConnection() {
    for (const Ref<VideoStream>& stream : streams_)
        stream->dispose();
    closeNetConnection();
}

bool VideoConnection::connected() const {
    return net_ && net_->isConnected();
}

const Ref<rtmp::Connection>& VideoConnection::netConnection() const {
    if (!net_) throw Error("Net connection must be non null");
    return net_;
}

void VideoConnection::connect() {
    try {
        stopStreams();
        closeNetConnection();
        net_ = make<rtmp::Connection>();
        net_->status.add(bind(this, &VideoConnection::onStatus));
        timeOut_ = Loop::current().after(TIME_OUT, bind(this, [this] {
                                             stopStreams();
                                             closeNetConnection();
                                             fail(make<Error>("No success within 10 seconds"));
                                         }));
        net_->connect(url_);
    } catch (...) {
        const Ref<Error> error = currentError();
        logger->error("connect error: {0}", error);
        closeNetConnection();
        fail(error);
    }
}

Promise<> VideoConnection::connectWithPromise() {
    if (connecting_) return connecting_->promise();
    const auto deferred = make<Deferred<>>();
    connecting_ = deferred;
    connect();
    return deferred->promise();
}

void VideoConnection::close() {
    stopStreams();
    closeNetConnection();
    connecting_ = nullptr;
}

void VideoConnection::closeNetConnection() {
    endTimeOut();
    hasSucceeded_ = false;
    if (!net_) return;
    net_->status.removeAll();
    net_->close();
    net_ = nullptr;
}

void VideoConnection::endTimeOut() {
    if (timeOut_) timeOut_->remove();
    timeOut_ = nullptr;
}

void VideoConnection::onStatus(const Json& info) {
    const Text code = info["code"].text();
    logger->info("on connection status: {0}, code: {1}, info: {2}", url_, code, info);
    if (code == "NetConnection.Connect.Success") return answerToken(info);
    const bool isClosed = code == "NetConnection.Connect.Closed";
    if (!isClosed && code != "NetConnection.Connect.NetworkChange" &&
        code != "NetConnection.Connect.Failed" && code != "NetConnection.Connect.InvalidApp" &&
        code != "NetConnection.Connect.AppShutdown" && code != "NetConnection.Connect.Rejected")
        throw Error("Invalid status code: " + code);
    stopStreams();
    closeNetConnection();
    const auto reason = make<Error>(code);
    if (!isClosed) return fail(reason);
    const Ref<Deferred<>> waiting = std::exchange(connecting_, nullptr);
    closed.dispatch();
    if (waiting) waiting->reject(reason);
}

void VideoConnection::answerToken(const Json& info) {
    const Json& token = info["secureToken"];
    if (!token.isText()) {
        logger->error("secureToken is invalid: {0}", info);
        return fail(make<Error>("Invalid secure token"));
    }
    const Text secret = foundation::initialize(properties->getProperty("mediaSecret").text()); // unscrambled
    if (secret.isNone()) throw Error("Shared data is invalid, see the setting \"mediaSecret\"");
    net_->call("secureTokenResponse", {toUtf8(rtmp::decipherToken(token.text(), secret))},
               bind(this,
                    [this](const Json& answer) {
                        if (answer == Json(true)) return succeed();
                        logger->error("secureTokenResponse: {0}", answer);
                        fail(make<Error>("Secure token response error"));
                    }),
               bind(this, [this](const Json& status) {
                   logger->error("secureTokenResponseStatus: {0}", status);
                   fail(make<Error>("Secure token response status"));
               }));
}

void VideoConnection::succeed() {
    logger->info("secureTokenResponse: {0}", true);
    endTimeOut();
    hasSucceeded_ = true;
    const Ref<Deferred<>> waiting = std::exchange(connecting_, nullptr);
    succeeded.dispatch();
    if (waiting) waiting->resolve();
}

void VideoConnection::fail(const Ref<Error>& error) {
    endTimeOut();
    const Ref<Deferred<>> waiting = std::exchange(connecting_, nullptr);
    failed.dispatch(error);
    if (waiting) waiting->reject(error);
}

std::size_t VideoConnection::playingStreamsCount() const {
    return static_cast<std::size_t>(
        std::ranges::count_if(streams_, [](const auto& stream) { return stream->isPlaying(); }));
}

Ref<VideoStream> VideoConnection::getStreamByIndex(int index) const {
    return firstOf(streams_, [&](const auto& stream) { return stream->index() == index; });
}

Ref<VideoStream> VideoConnection::getStreamByName(const Text& name) const {
    return firstOf(streams_, [&](const auto& stream) { return stream->name() == name; });
}

Ref<VideoStream> VideoConnection::getStreamByGUID(const Text& guid) const {
    return firstOf(streams_, [&](const auto& stream) { return stream->guid() == guid; });
}

bool VideoConnection::hasPublishStream() const {
    return static_cast<bool>(firstOf(
        streams_, [](const auto& stream) { return static_cast<bool>(stream.template as<PublishStream>()); }));
}

void VideoConnection::addStream(const Ref<VideoStream>& stream) {
    if (getStreamByName(stream->name()))
        throw Error("Stream already added: " + std::to_string(stream->index()));
    logger->info("add stream: {0}, name: {1}", stream->index(), stream->name());
    stream->join(*this, signals_);
    streams_.push_back(stream);
    signals_->added.dispatch(*stream);
}

void VideoConnection::removeStream(const Ref<VideoStream>& stream) {
    const Ref<VideoStream> removed = stream; // copied: the argument may be an element of the list
    if (std::erase(streams_, removed) == 0)
        throw Error("Stream for remove not found, index " + std::to_string(removed->index()));
    removed->dispose();
    logger->info("removeStream stream: {0}, name: {1}", removed->index(), removed->name());
    signals_->removed.dispatch(removed->index(), removed->name());
}

void VideoConnection::removeStreams() {
    while (!streams_.empty())
        removeStream(streams_.back());
}

void VideoConnection::playStreams() {
    for (const Ref<VideoStream>& stream : std::vector(streams_)) {
        if (hasSucceeded_ && !stream->isPlaying() && (!guards_ || guards_->streamPlayGuard(*stream)))
            stream->play();
    }
}

void VideoConnection::stopStreams(bool withPublish) {
    for (const Ref<VideoStream>& stream : std::vector(streams_)) {
        if (withPublish || !stream.as<PublishStream>()) stream->stop();
    }
}

void VideoConnection::dispose() {
    removeStreams();
    close();
    succeeded.removeAll();
    closed.removeAll();
    failed.removeAll();
    signals_ = nullptr;
}

} // namespace poker::video
