#include "video/VideoStream.h"

#include "video/LiveStream.h"
#include "video/StreamActiveChecker.h"
#include "video/StreamSignals.h"
#include "video/VideoConnection.h"

namespace poker::video {

using foundation::DataError;

namespace {
constexpr double PUBLISH_DELAY = 100; // milliseconds
} // namespace

VideoStream::VideoStream(StreamContract contract) : contract_(std::move(contract)) {}

VideoStream::~VideoStream() {
    if (live_) live_->close();
}

Ref<profile::IVideoSource> VideoStream::streamRawData() const {
    return live_;
}

void VideoStream::join(VideoConnection& connection, const Ref<StreamSignals>& signals) {
    connection_ = Weak<VideoConnection>(&connection);
    signals_ = signals;
}

void VideoStream::dispose() {
    release();
    isPlaying_ = isPlay_ = false;
    connection_ = nullptr;
    signals_ = nullptr;
}

bool VideoStream::canPlay() const {
    return !isPlaying_ && connection_ && connection_->hasSucceeded();
}

void VideoStream::begin() {
    release();
    live_ = make<LiveStream>(*connection_->netConnection());
    isPlaying_ = true;
}

void VideoStream::stop() {
    release();
    isPlay_ = false;
    if (std::exchange(isPlaying_, false) && signals_) signals_->stop.dispatch(*this);
}

void VideoStream::release() {
    if (live_) live_->close();
    live_ = nullptr;
}

void VideoStream::fail(const DataError& error) {
    if (logger) logger->warn("stream error. index: {0}, name: {1}, data: {2}", index(), name(), error.text());
    if (signals_) signals_->error.dispatch(*this, error);
}

void PlayStream::play() {
    if (!canPlay()) return;
    begin();
    live_->status.add(bind(this, &PlayStream::onStatus));
    live_->counted.add(bind(this, &PlayStream::onCounted));
    live_->metaData.add(bind(this, [this](const Json& info) {
        if (logger) logger->info("onMetaData, streamIndex{0}, name: {1}, info: {2}", index(), name(), info);
    }));
    live_->play(name());
    signals_->start.dispatch(*this);
}

void PlayStream::onStatus(const Json& info) {
    const Text code = info["code"].text();
    if (logger)
        logger->debug("netStatusHandler, streamIndex{0}, name: {1}, code: {2}", index(), name(), code);
    if (code == "NetStream.Play.StreamNotFound") fail(StreamNotFoundError());
}

void PlayStream::onCounted() {
    const bool isPlay = live_->decodedFrames() > 0;
    if (isPlay == isPlay_) return;
    isPlay_ = isPlay;
    if (logger) logger->warn(isPlay ? "decodedFrames play" : "decodedFrames error");
    isPlay ? signals_->play.dispatch(*this) : fail(DataError());
}

PublishStream::PublishStream(StreamContract contract, Ref<Camera> camera)
    : VideoStream(std::move(contract)), camera_(std::move(camera)), checker_(make<StreamActiveChecker>()) {
    if (!camera_) throw Error("Camera must be not null", -1);
    camera_->status.add(bind(this, &PublishStream::onCameraStatus));
}

PublishStream::~PublishStream() = default;

void PublishStream::play() {
    if (!connection_) throw Error("StreamConnection must be not null", -2);
    if (!canPlay()) return;
    begin();
    live_->status.add(bind(this, &PublishStream::onStatus));
    publishing_ = Loop::current().after(PUBLISH_DELAY, bind(this, &PublishStream::publish));
    signals_->start.dispatch(*this);
}

void PublishStream::publish() {
    live_->publish(name(), camera_,
                   Json::object({{"codec", "H264Avc"},
                                 {"profile", "baseline"},
                                 {"level", "3.1"},
                                 {"fps", Camera::FPS},
                                 {"bandwidth", Camera::BANDWIDTH / 8},
                                 {"height", Camera::HEIGHT},
                                 {"width", Camera::WIDTH},
                                 {"keyFrameInterval", Camera::KEY_FRAME_INTERVAL}}));
}

void PublishStream::release() {
    if (publishing_) publishing_->remove();
    publishing_ = nullptr;
    checker_->stop();
    VideoStream::release();
}

void PublishStream::stop() {
    if (isPlaying_) VideoStream::stop();
}

void PublishStream::onStatus(const Json& info) {
    if (logger)
        logger->debug("netStatusHandler, streamIndex{0}, name: {1}, code: {2}", index(), name(), info);
    const Text code = info["code"].text();
    if (code == "NetStream.Publish.Start") {
        const auto delivers = [this] {
            const double activity = camera_->activityLevel();
            if (logger)
                logger->debug("cameraCheckOnActive, decodedFrames {0}, activityLevel: {1}",
                              live_->decodedFrames(), activity);
            return live_->decodedFrames() > 0 && activity > -1;
        };
        checker_->start(3, delivers, bind(this, &PublishStream::onStartChecked));
    } else if (code == "NetStream.Publish.BadName") {
        lastError_ = make<StreamBadNameError>(info);
        fail(*lastError_);
    }
}

void PublishStream::onStartChecked(bool isActive) {
    if (!isActive) {
        if (const auto repeated = lastError_.as<CameraActivityProblemError>()) {
            ++repeated->errorCount;
        } else {
            lastError_ = make<CameraActivityProblemError>();
        }
        return fail(*lastError_);
    }
    isPlay_ = true;
    lastError_ = nullptr;
    checkedFrames_ = live_->decodedFrames();
    const auto lives = [this] {
        const std::uint32_t before = std::exchange(checkedFrames_, live_->decodedFrames());
        if (checkedFrames_ > before || camera_->activityLevel() > -1) return true;
        if (logger)
            logger->warn("cameraCheck, decodedFrames {0}, activityLevel: {1}", checkedFrames_,
                         camera_->activityLevel());
        return false;
    };
    checker_->start(4, lives, bind(this, &PublishStream::onLifeChecked));
    signals_->play.dispatch(*this);
}

void PublishStream::onLifeChecked(bool isActive) {
    if (isActive) return signals_->publishStreamActive.dispatch(*this);
    lastError_ = make<CameraActivityProblemError>();
    fail(*lastError_);
}

void PublishStream::onCameraStatus(const Text& code) {
    if (code != "Camera.Muted") {
        if (signals_) signals_->publishStreamActive.dispatch(*this);
    } else if (!lastError_) {
        lastError_ = make<CameraActivityProblemError>();
        fail(*lastError_);
    }
}

} // namespace poker::video
