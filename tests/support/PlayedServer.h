#pragma once

#include "connection/messaging/Provider.h"
#include "support/TestContext.h"

namespace poker {

// The server behind one provider, played by the test.
//
//     PlayedServer<GameProvider> server{test};
//     EXPECT_EQ(server.asked, "getTableBlindes {}");
//     server.answer(R"({"tableBlindes":[50]})");
template <class P>
class PlayedServer : public Object, public connection::IProviderClient {
public:
    explicit PlayedServer(TestContext& test) {
        provider->clientFactory = [this] { return Ref<connection::IProviderClient>(this); };
        test.injector().map<P>().toValue(provider);
    }
    ~PlayedServer() override { provider->clientFactory = {}; }

    // The newest question, and how many there were.
    std::string asked;
    int questions = 0;
    std::vector<std::string> topics; // that are subscribed

    // To the newest question.
    void answer(std::string_view body, const char* status = "ok") {
        provider->onMessage({.headers = Json::object({{"status", status}}), .correlationId = question_}, body,
                            {});
    }
    void push(int key, std::string_view body, const Text& topic = {}) {
        provider->onMessage({.headers = Json::object({{"method_name", key}})}, body, topic);
    }

    Ref<P> provider = make<P>();

private:
    void send(const Ref<connection::Request>& request) override {
        asked = request->headers().getHeaders()["method_name"].text() + " " + toJson(request->message());
        question_ = request->correlationID();
        ++questions;
    }
    void subscribe(const Ref<connection::TopicOperation>& topic) override {
        topics.push_back(topic->destination());
        topic->onComplete();
    }
    void unSubscribe(const Ref<connection::TopicOperation>& topic) override {
        std::erase(topics, topic->destination());
    }
    void close() override {}
    bool isConnected() const override { return true; }
    connection::SendHeaders sendHeaders() const override { return {}; }

    std::string question_;
};

} // namespace poker
