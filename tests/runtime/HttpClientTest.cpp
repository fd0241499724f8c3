#include "runtime/HttpClient.h"

#include <gmock/gmock.h>

#include "support/HttpServer.h"
#include "support/TestLoop.h"

namespace poker {
namespace {

using testing::HasSubstr;

class HttpClientTest : public testing::Test {
protected:
    // What came of a request: the body, or the error's message and id.
    std::string send(HttpRequest request) {
        std::string result;
        const Ref<HttpCall> call =
            http->send(std::move(request), unowned([&](HttpResponse& response) {
                           result = std::to_string(response.status) + " " + response.body;
                           last = std::move(response);
                       }),
                       unowned([&](const Ref<Error>& error) {
                           result = error->message() + " (" + std::to_string(error->errorID()) + ")";
                       }));
        EXPECT_EQ(result, "");
        EXPECT_TRUE(test.waitFor([&] { return !result.empty(); }));
        return result;
    }
    void answer(std::string text) {
        server.answer = [text](const HttpServer::Request&) { return text; };
    }

    TestLoop test;
    HttpServer server;
    Ref<HttpClient> http = make<HttpClient>();
    HttpResponse last;
};

TEST_F(HttpClientTest, GetsWithAQueryThatCannotChangeTheRequest) {
    answer(HttpServer::reply("queue\n"));
    EXPECT_EQ(send({.url = server.url("/a b?x=1"),
                    .query = {{"key", "1&2=3 +/ж"}, {"none", {}}, {"empty", ""}},
                    .headers = {{"X-Realm", "VK"}}}),
              "200 queue\n");
    EXPECT_EQ(server.requests[0].line, "GET /a%20b?x=1&key=1%262%3d3+%2b%2f%d0%b6&empty= HTTP/1.1");
    EXPECT_THAT(server.requests[0].headers, HasSubstr("\r\nX-Realm: VK\r\n"));
}

TEST_F(HttpClientTest, PostsAndFollowsRedirections) {
    const std::string photo(1'200'000, '\0');
    server.answer = [&](const HttpServer::Request& request) {
        return request.line.starts_with("POST /old")
                   ? HttpServer::reply("", "307 Moved", "Location: /new\r\n")
                   : HttpServer::reply(request.body, "201 Created");
    };
    EXPECT_EQ(send({.url = server.url("/old"), .body = photo}), "201 " + photo);
    EXPECT_EQ(server.requests.size(), 2);
}

TEST_F(HttpClientTest, SaysWhatFailedAndKeepsSecretsToItself) {
    const std::string shown = "GET " + server.url("/p") + " failed: ";
    const std::string asked = "http://me:secret@" + server.url("/p?authKey=secret#secret").substr(7);

    answer(HttpServer::reply(std::string(100, 'x'), "404 Not Found"));
    EXPECT_EQ(send({.url = asked, .maxBytes = 10}), shown + "HTTP status 404 (404)");
    answer(HttpServer::reply(std::string(11, 'x')));
    EXPECT_EQ(send({.url = asked, .maxBytes = 10}), shown + "the answer is longer than 10 bytes (63)");
    answer("HTTP/1.1 200 OK\r\nContent-Length: 10\r\n\r\nhalf");
    EXPECT_THAT(send({.url = asked}), testing::StartsWith(shown));
    answer("no HTTP");
    EXPECT_THAT(send({.url = asked}), testing::StartsWith(shown));
    EXPECT_THAT(send({.url = "http://127.0.0.1:1/p?secret"}), HasSubstr("GET http://127.0.0.1:1/p failed: "));
    EXPECT_THAT(send({.url = "file:///etc/hostname"}), HasSubstr("GET file:///etc/hostname failed: "));
    EXPECT_THAT(send({.url = ""}), HasSubstr("GET  failed: "));
}

TEST_F(HttpClientTest, GivesUpAfterItsTimeOut) {
    answer("");
    std::string message;
    const Ref<HttpCall> call =
        http->send({.url = server.url("/slow"), .timeout = 5000}, {},
                   unowned([&](const Ref<Error>& error) { message = error->message(); }));
    ASSERT_TRUE(test.waitFor([&] { return server.requests.size() == 1; }));
    test.advance(4999);
    EXPECT_EQ(message, "");
    test.advance(1);
    EXPECT_THAT(message, HasSubstr("no answer within 5000 ms"));
}

TEST_F(HttpClientTest, ACallEndsWithItsOwnerAndWithTheClient) {
    answer("");
    int heard = 0;
    Ref<HttpCall> calls[2];
    for (Ref<HttpCall>& call : calls)
        call = http->send({.url = server.url("/")}, unowned([&] { ++heard; }), unowned([&] { ++heard; }));
    ASSERT_TRUE(test.waitFor([&] { return server.requests.size() == 2; }));
    calls[0] = nullptr;
    EXPECT_TRUE(test.waitFor([&] { return server.connections.size() == 1; }));
    http = nullptr;
    EXPECT_TRUE(test.waitFor([&] { return server.connections.empty(); }));
    test.advance(100'000);
    EXPECT_EQ(heard, 0);
}

TEST_F(HttpClientTest, AHandlerMayEndItsCallStartAnotherOrThrow) {
    Ref<HttpCall> call;
    std::string story;
    call = http->send({.url = server.url("/1")}, unowned([&] {
                          story += "1";
                          call = http->send({.url = server.url("/2")}, unowned([&] {
                                                story += "2";
                                                call = nullptr;
                                                http = nullptr;
                                                throw Error("after the end");
                                            }),
                                            {});
                      }),
                      {});
    EXPECT_TRUE(test.waitFor([&] { return !test.uncaught.empty(); }));
    EXPECT_EQ(story, "12");
}

} // namespace
} // namespace poker
