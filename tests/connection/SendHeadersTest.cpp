#include <gtest/gtest.h>

#include "connection/messaging/SendHeaders.h"
#include "kernel/Error.h"

namespace poker::connection {
namespace {

TEST(SendHeaders, ACopyIsASetOfItsOwnAndLaterHeadersReplaceEarlierOnes) {
    SendHeaders shared;
    shared.setMessageType(SendHeaders::MSG_TYPE_REQUEST);
    SendHeaders registration = shared;
    SendHeaders extra;
    extra.setMessageType(SendHeaders::MSG_TYPE_REGISTER);
    extra.addHeader("request_key", nullptr);
    registration.addHeaders(extra);

    EXPECT_EQ(toJson(registration.getHeaders()), R"({"message_type_prop":1,"request_key":null})");
    EXPECT_EQ(toJson(shared.getHeaders()), R"({"message_type_prop":2})");
    EXPECT_THROW(shared.setMessageType(3), ArgumentError);
}

} // namespace
} // namespace poker::connection
