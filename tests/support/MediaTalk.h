#pragma once

#include "MediaServer.h"
#include "foundation/properties/ApplicationProperties.h"
#include "foundation/scrambling/Scrambling.h"
#include "support/TestContext.h"
#include "video/ConnectionsBundle.h"

namespace poker {

// A media server, and a bundle of connections as the program's services have it. What happens is noted in
// words.
struct MediaTalk : TestContext {
    MediaTalk() {
        const auto properties = make<foundation::ApplicationProperties>();
        properties->setProperty("mediaSecret", foundation::scramble(server::MediaServer::SECRET));
        injector().map<foundation::ApplicationProperties>().toValue(properties);
        watch(*bundle);
    }

    // Asked before each step of the media server.
    void script(server::Script next) { scripts.push_back(std::move(next)); }

    Ref<video::VideoConnection> connection(const std::string& application = "live") {
        const auto made = injector().create<video::VideoConnection>(media->url(application));
        bundle->addConnection(made);
        return made;
    }
    // One that works.
    Ref<video::VideoConnection> connect(const std::string& application = "live") {
        const auto made = connection(application);
        made->connect();
        if (!loop.waitFor([&] { return made->hasSucceeded(); })) throw Error("The media server is silent");
        return made;
    }
    static video::StreamContract contract(const std::string& name, int index = 0) {
        return {.name = name, .guid = "guid of " + name, .index = index};
    }
    Ref<video::PlayStream> player(const std::string& name, int index = 0) {
        return injector().create<video::PlayStream>(contract(name, index));
    }
    Ref<video::PublishStream> publisher(const std::string& name, const Ref<Camera>& camera, int index = 0) {
        return injector().create<video::PublishStream>(contract(name, index), camera);
    }

    // Real lines and threads, while the clock runs in small steps.
    bool playUntil(const std::function<bool()>& condition, double atMost = 20'000, double step = 5) {
        loop.clock->patience = 1;
        for (const double end = loop.clock->time + atMost; !condition() && loop.clock->time < end;)
            loop.advance(step);
        loop.clock->patience = 0;
        return condition();
    }
    bool hasHappened(const std::string& what) const {
        return std::find(events.begin(), events.end(), what) != events.end();
    }

    void watch(video::ConnectionsBundle& watched) {
        const auto note = [this](const char* what) {
            return unowned(
                [this, what](video::VideoStream& s) { events.push_back(what + (" " + s.name())); });
        };
        video::StreamSignals& signals = watched.streamSignals();
        signals.added.add(note("added"));
        signals.start.add(note("start"));
        signals.play.add(note("play"));
        signals.stop.add(note("stop"));
        signals.publishStreamActive.add(
            unowned([this](video::PublishStream& s) { events.push_back("active " + s.name()); }));
        signals.removed.add(unowned([this](int index, const Text& name) {
            events.push_back("removed " + name + " " + std::to_string(index));
        }));
        signals.error.add(unowned([this](video::VideoStream& stream, const foundation::DataError& error) {
            events.push_back("error " + stream.name());
            errors.push_back(error.text());
        }));
        watched.connectionSuccess.add(unowned([this] { events.push_back("connected"); }));
        watched.connectionClosed.add(unowned([this] { events.push_back("closed"); }));
        watched.connectionFailed.add(unowned([this] { events.push_back("failed"); }));
    }

    std::vector<server::Script> scripts;
    Ref<server::MediaServer> media = make<server::MediaServer>(
        0, [this](const std::string& step) { return server::takeFrom(scripts, step); });
    std::vector<std::string> events;
    std::vector<std::string> errors;
    Ref<video::ConnectionsBundle> bundle = make<video::ConnectionsBundle>();
};

} // namespace poker
