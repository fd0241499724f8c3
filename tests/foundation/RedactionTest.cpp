/*
 * Checks that redacted() replaces secrets by three asterisks and leaves the text around them
 * alone. It finds them in two ways: by the name of a field, in JSON, queries and plain text, and
 * by a value that hideInLogs() was given before. Those values are kept under a name outside any
 * object, so a test that sets one has to take it away again.
 */
#include "foundation/logging/Redaction.h"

#include <gtest/gtest.h>

#include "kernel/Json.h"

namespace poker::foundation {
namespace {

// Null and empty values stay as they are, since they hide nothing. A quoted value keeps its
// quotes, while a number or a whole object becomes bare asterisks: 12 turns into ***.
TEST(Redaction, HidesSecretFieldsByNameInEveryKindOfText) {
    const std::pair<const char*, const char*> cases[] = {
        {"Setting sound_on: value false = not changed", "Setting sound_on: value false = not changed"},
        {R"({"globalUserID":"7","sessionID":"a\"b","status":null})",
         R"({"globalUserID":"7","sessionID":"***","status":null})"},
        {R"({"sessionID":null,"authKey":"","orderId":12,"a":1})",
         R"({"sessionID":null,"authKey":"","orderId":***,"a":1})"},
        {R"({"session_id":"abc","magic_prop":{"type":"S","value":"}x"},"method_name":"auth"})",
         R"({"session_id":"***","magic_prop":***,"method_name":"auth"})"},
        {"http://host/queue?realm=VK&authKey=a%2Fb'c)&sessionKey=d&version=2, 5",
         "http://host/queue?realm=VK&authKey=***&sessionKey=***&version=2, 5"},
        {"session_id={abc}-1&realm=VK", "session_id=***&realm=VK"},
        {"session_id: abc; realm: VK", "session_id: ***; realm: VK"},
        // A text inside a text: the quotes of the inner one carry backslashes, its own ones more.
        {R"({"body":"{\"token\":\"a\\\"b\\\\\",\"productId\":\"x\"}","id":1})",
         R"({"body":"{\"token\":\"***\",\"productId\":\"x\"}","id":1})"},
        {R"({"url":"http://host?access_token=abc"})", R"({"url":"http://host?access_token=***"})"},
        // Over several lines, spelled out in another text as well.
        {"{\"sessionId\" :\n  \"abc\",\n\"a\":1", "{\"sessionId\" :\n  \"***\",\n\"a\":1"},
        {R"({"body":"{\"sessionId\"\n:\r\n\t\"abc\"}"})", R"({"body":"{\"sessionId\"\n:\r\n\t\"***\"}"})"},
        {"{\"sessionId\":\"ab\nc\",\"a\":1}", "{\"sessionId\":\"***\",\"a\":1}"},
        {"{\"magicProp\":{\"a\":1,\n\"b\":2}}", "{\"magicProp\":***}"},
        {"session_id=\nnext line", "session_id=\nnext line"},
        // Cut off in the middle.
        {"{\"passCode\":\"abc\\", "{\"passCode\":\"***\\"},
        {"{\"passCode\":\"abc\nnext \"line\"", "{\"passCode\":\"***\nnext \"line\""},
        {"login", "login"},
        {"password:", "password:"},
    };
    for (const auto& [text, expected] : cases) {
        EXPECT_EQ(redacted(text), expected);
        // A text may pass through more than once, so a second pass must change nothing.
        EXPECT_EQ(redacted(expected), expected);
    }
}

TEST(Redaction, HidesNamedValuesWhereverTheyStand) {
    // The slash, quote and equals sign make the plain, JSON and percent-encoded forms differ, and
    // each must be found. Two copies in a row give six asterisks.
    const std::string secret = "k/\"9=ab";
    hideInLogs("test", secret);
    EXPECT_EQ(redacted("got " + secret + secret + " " + toJson(Json(secret)) + " ?q=k%2F%229%3Dab"),
              "got ****** \"***\" ?q=***");
    hideInLogs("test", "another");
    EXPECT_EQ(redacted("got " + secret + " and another"), "got *** and ***") << "an old one may be in use";
    // An empty value ends the hiding of the latest one under this name.
    hideInLogs("test", "");
    EXPECT_EQ(redacted("another"), "another");
}

} // namespace
} // namespace poker::foundation
