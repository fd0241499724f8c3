#include "session/ServerAuthModel.h"

#include <gtest/gtest.h>

#include "foundation/logging/Redaction.h"
#include "support/TestContext.h"

namespace poker::connection {
namespace {

TEST(ServerAuthModel, TellsWhatTheServerAnswered) {
    TestContext test;
    const auto model = test.injector().create<session::ServerAuthModel>();
    EXPECT_EQ(model->sessionId(), nullptr);
    EXPECT_FALSE(model->isUserAuthentication());
    EXPECT_THROW(model->needCreatedUser(), ArgumentError);

    struct Case {
        const char* answer;
        bool hasSession, works, banned, needsUser;
    };
    for (const Case& one : {
             Case{R"({"sessionID":"8e1f-77","globalUserID":"7","banAttributes":null})", true, false, false,
                  false},
             Case{R"({"sessionID":"8e1f-77"})", true, false, false, true},
             Case{R"({"sessionID":" \n","globalUserID":" ","status":"technical_Work"})", false, true, false,
                  true},
             Case{R"({"globalUserID":"7","banAttributes":{"banReasonTag":"spam"}})", false, false, true,
                  false},
         }) {
        model->setAuthData(fromJson<player::AuthContract>(one.answer));
        EXPECT_EQ(model->isUserAuthentication(), one.hasSession) << one.answer;
        EXPECT_EQ(model->serverTechnicalWorks(), one.works) << one.answer;
        EXPECT_EQ(model->isUserBanned(), one.banned) << one.answer;
        EXPECT_EQ(model->needCreatedUser(), one.needsUser) << one.answer;
    }
    EXPECT_EQ(model->banAttributes()->banReasonTag, "spam");
    EXPECT_EQ(foundation::redacted("session 8e1f-77"), "session ***") << "requests still carry it";
    foundation::hideInLogs("session id", "");
}

} // namespace
} // namespace poker::connection
