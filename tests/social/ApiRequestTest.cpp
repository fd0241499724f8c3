#include <gtest/gtest.h>

#include "social/api/ExternalApiRequest.h"
#include "social/api/URLApiRequest.h"
#include "social/facebook/FacebookResponseDataParser.h"
#include "social/vk/VKResponseDataParser.h"
#include "support/HttpServer.h"
#include "support/TestLoop.h"
#include "support/TestPage.h"

using namespace poker;
using namespace poker::social;

namespace {

struct Numbers final : Object, IResponseDataParser {
    Json parse(const Json& answer) const override {
        const Json value = answer.isText() ? parseJson(answer.text()) : answer;
        if (!value.isNumber()) throw Error("no number");
        return value;
    }
};

struct ApiRequest : testing::Test {
    ~ApiRequest() override { HostingPage::current() = nullptr; }

    void hear(Promise<Json> promise) {
        promise.then(unowned([this](const Json& result) { heard.push_back(toJson(result)); }),
                     unowned([this](const Ref<Error>& error) { heard.push_back(error->message()); }));
    }
    std::string answerTo(IApiRequest& request) {
        heard.clear();
        hear(request.executeWithPromise());
        EXPECT_TRUE(test.waitFor([this] { return !heard.empty(); }));
        return heard.empty() ? "" : heard[0];
    }

    TestLoop test;
    std::vector<std::string> heard;
};

TEST_F(ApiRequest, ofAWebAddressAnswersOnceAndEndsWithItsManager) {
    HttpServer server;
    auto manager = make<APIManager>(make<HttpClient>());
    const auto ask = [&](const char* method) {
        return manager->appendRequest(
            make<URLApiRequest>(server.url("/me"), method, std::vector<HttpField>{{"a", "b&c"}, {"d", {}}}));
    };
    server.answer = [](const HttpServer::Request&) { return HttpServer::reply("7"); };
    EXPECT_EQ(answerTo(*ask("GET")), "\"7\"");
    EXPECT_EQ(server.requests[0].line, "GET /me?a=b%26c HTTP/1.1");
    EXPECT_EQ(answerTo(ask("POST")->setResponseDataParser(make<Numbers>())), "7");
    EXPECT_EQ(server.requests[1].body, "a=b%26c");
    server.answer = [](const HttpServer::Request&) { return HttpServer::reply("{}"); };
    EXPECT_EQ(answerTo(ask("GET")->setResponseDataParser(make<Numbers>())), "no number");
    server.answer = [](const HttpServer::Request&) { return HttpServer::reply("", "503 Busy"); };
    EXPECT_EQ(answerTo(*ask("GET")),
              "data: 503, text: GET " + server.url("/me") + " failed: HTTP status 503");

    server.answer = [](const HttpServer::Request&) { return std::string(); };
    auto open = ask("GET");
    heard.clear();
    hear(open->executeWithPromise());
    EXPECT_THROW(open->execute(), Error);
    EXPECT_TRUE(test.waitFor([&] { return server.requests.size() == 5; }));
    EXPECT_EQ(server.connections.size(), 1);
    open = nullptr;
    manager = nullptr;
    EXPECT_TRUE(test.waitFor([&] { return server.connections.empty(); })) << "nobody waits any more";
    EXPECT_TRUE(heard.empty());
}

// Answers within the call, as a page may.
struct HastyPage final : HostingPage {
    Json call(std::string_view, const std::vector<Json>& arguments) override {
        onCall("callback" + std::string(arguments.back().text()), 5);
        return {};
    }
};

TEST_F(ApiRequest, ofThePageIsAnsweredThroughACallback) {
    EXPECT_THROW(make<ExternalApiRequest>("callFBUI")->execute(), Error);
    const auto page = make<TestPage>();
    HostingPage::current() = page;
    test.advance(977);
    make<ExternalApiRequest>("callFBUI", std::vector<Json>{"share"})->execute();
    hear(make<ExternalApiRequest>("callFBUI", std::vector<Json>{"share"})->executeWithPromise());
    hear(make<ExternalApiRequest>("getNumber")->setResponseDataParser(make<Numbers>()).executeWithPromise());
    EXPECT_EQ(page->calls, (std::vector<std::string>{"callFBUI [\"share\"]", "callFBUI [\"share\",977]",
                                                     "getNumber [978]"}));
    page->onCall("callback978", "x");
    page->onCall("callback977", Json::object({{"post_id", 3}}));
    page->onCall("callback977", "again");
    test.settle();
    ASSERT_EQ(heard.size(), 2);
    EXPECT_EQ(heard[1], R"({"post_id":3})");

    HostingPage::current() = make<HastyPage>();
    EXPECT_EQ(answerTo(*make<ExternalApiRequest>("getNumber")), "5");
}

template <class Parser>
std::string read(const char* answer) {
    try {
        return toJson(make<Parser>()->parse(parseJson(answer)));
    } catch (const Error& error) {
        return error.text() + " " + std::to_string(error.errorID());
    }
}

TEST(ADialogOfThePage, EndsWithAnOrderACancelOrAnError) {
    const struct {
        std::string (*read)(const char*);
        const char* answer;
        const char* end;
    } dialogs[] = {
        {read<VKShowOrderBoxResponseDataParser>, R"({"eventName":"onOrderSuccess","data":"12"})", "12"},
        {read<VKShowOrderBoxResponseDataParser>, R"({"eventName":"onOrderSuccess"})",
         "Error: Invalid order id 0"},
        {read<VKShowOrderBoxResponseDataParser>, R"({"eventName":"onOrderCancel"})", "CancelError:  0"},
        {read<VKShowOrderBoxResponseDataParser>, R"({"eventName":"onOrderFail","data":5})",
         "Error: Request fail 5"},
        {read<VKShowOrderBoxResponseDataParser>, "{}", "Error: EventName not found 0"},
        {read<VKResponseDataParser>, R"({"error":{"error_code":15,"error_msg":"no"}})", "Error: no 15"},
        {read<FacebookPayDialogResponseDataParser>, R"({"status":"completed","signed_request":"x"})",
         "\"x\""},
        {read<FacebookPayDialogResponseDataParser>, R"({"status":"completed"})", "Error: Invalid response 0"},
        {read<FacebookPayDialogResponseDataParser>, R"({"error_code":1383010,"error_message":"no"})",
         "CancelError: no 1383010"},
        {read<FacebookPayDialogResponseDataParser>, "{}", "Error: Invalid data 0"},
        {read<FacebookShareDialogResponseDataParser>, "{}", "null"},
        {read<FacebookShareDialogResponseDataParser>, "null", "Error: Data is null 0"},
        {read<FacebookShareDialogResponseDataParser>, R"({"error_code":4201,"error_message":"no"})",
         "CancelError: no 4201"},
    };
    for (const auto& dialog : dialogs)
        EXPECT_EQ(dialog.read(dialog.answer), dialog.end) << dialog.answer;
}

} // namespace
