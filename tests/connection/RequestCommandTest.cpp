#include <gtest/gtest.h>

#include "connection/messaging/RequestCommand.h"
#include "support/TestContext.h"

using namespace poker;
using namespace poker::connection;

namespace {

// Each try's request is answered by the test.
struct AskCommand final : RequestCommand<> {
    void execute() override { setLimit(3); }
    void executeInternal() override { tries.push_back(responder()); }
    void onResult(const Json*) override { throw Error("a field is missing"); }

    static inline std::vector<Responder<>> tries;
};

struct RequestCommandTest : testing::Test {
    RequestCommandTest() {
        command->registerCompleteCallback(bind(command.get(), [this](bool success) {
            ends.push_back(success);
            if (failsAfterwards) throw Error("the next step can't start");
        }));
    }

    ~RequestCommandTest() override { AskCommand::tries.clear(); }

    TestContext test;
    Ref<AskCommand> command = test.commands().run<AskCommand>();
    std::vector<bool> ends;
    bool failsAfterwards = false;
};

TEST_F(RequestCommandTest, anAnswerThatCantBeHandledIsAFailedTry) {
    for (std::size_t tries = 1; tries <= 3; ++tries) {
        ASSERT_EQ(AskCommand::tries.size(), tries);
        EXPECT_TRUE(ends.empty());
        AskCommand::tries.back().onResult(nullptr);
    }
    EXPECT_EQ(AskCommand::tries.size(), 3u);
    EXPECT_EQ(ends, std::vector<bool>{false});
}

TEST_F(RequestCommandTest, whatFailsAfterItsEndStartsNoOtherTry) {
    failsAfterwards = true;
    EXPECT_THROW(AskCommand::tries.back().onError(OperationError(OperationError::NOT_CONNECTED)), Error);
    EXPECT_EQ(AskCommand::tries.size(), 1u);
    EXPECT_EQ(ends, std::vector<bool>{false});
}

} // namespace
