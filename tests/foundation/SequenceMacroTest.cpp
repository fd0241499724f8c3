/*
 * Checks the order in which a SequenceMacro runs its steps, guards, handlers and callbacks, and
 * how it deals with failures, thrown errors, cancelling and restarts. The small commands write
 * what they do into one shared story, which the tests compare as a whole. Steps are added in
 * prepare(), which has run by the time the injector returns the macro. The fixture empties the
 * story and the list of waiting commands before each test, since both are global.
 */
#include "foundation/commands/SequenceMacro.h"

#include <gmock/gmock.h>

#include "foundation/errors/Errors.h"
#include "support/TestContext.h"

namespace poker::foundation {
namespace {

using testing::ElementsAre;

std::vector<std::string> story;

struct Say : Command {
    void execute() override { story.push_back("say " + std::string(word.get())); }
    InjectValue<Text> word;
};

// Does not complete by itself. The list keeps a reference to each instance, so that a test can end
// it later by hand.
struct Wait : AsyncCommand {
    static inline std::vector<Ref<Wait>> waiting;
    void execute() override {
        story.push_back("wait");
        waiting.push_back(Ref<Wait>(this));
    }
};

// Fails at once, with an error as its data. Its own callback has to be registered before
// dispatchComplete(), or it would miss the end.
struct Fail : AsyncCommand {
    void execute() override {
        registerCompleteCallback([] { story.push_back("fail's own"); });
        dispatchComplete(false, make<DataError>(4));
    }
};

struct Refuse {};
struct RefuseGuard : Object {
    bool approve() {
        story.push_back("asked");
        return false;
    }
};

// One step that succeeds, one that its guard refuses, one that fails and one more. This shows
// whether the macro goes on after a failure.
struct Steps : SequenceMacro {
    void prepare() override {
        registerProgressCallback([] { story.push_back("progress"); });
        add<Say>().withPayloads("one").withCompleteHandler([] { story.push_back("one done"); });
        add<Say>().withPayloads("never").withGuards<RefuseGuard>().withCompleteHandler(
            [] { story.push_back("never"); });
        add<Fail>().withCompleteHandler([](bool success) { story.push_back(success ? "ok" : "failed"); });
        add<Say>().withPayloads("last");
    }
};

class SequenceMacroTest : public testing::Test {
protected:
    SequenceMacroTest() {
        story.clear();
        Wait::waiting.clear();
    }
    // Lets go of the waiting commands before the TestContext they were created in is destroyed.
    ~SequenceMacroTest() override { Wait::waiting.clear(); }

    // Adds the callback before the start, because a macro without waiting steps ends inside run().
    // The callback serves one run only, so calling this again for the same macro does not report
    // twice.
    void run(SequenceMacro& macro) {
        macro.registerCompleteCallback([](bool success, const Any& data) {
            story.push_back(std::string(success ? "complete " : "broken ") + data.text());
        });
        macro.run();
    }
    TestContext test;
};

// Atomic is what a macro is without setAtomic(). The refused step counts as progress but neither
// speaks nor calls its handler. Each step here ends at once and starts the next before its own
// handler runs, so the handlers come last and backwards: "failed" before "one done". The macro
// reports a failure, but with null instead of the step's error.
TEST_F(SequenceMacroTest, AtomicRunsEveryStepAndHandlersRunAfterTheNextStepHasStarted) {
    run(*test.injector().create<Steps>());
    EXPECT_THAT(story, ElementsAre("say one", "progress", "asked", "progress", "fail's own", "progress",
                                   "say last", "progress", "broken null", "failed", "one done"));
}

// After the failure there is no further progress and "say last" is missing. The error of the step
// becomes the data of the macro.
TEST_F(SequenceMacroTest, OtherwiseItStopsAtTheFirstFailureAndPassesItsErrorUp) {
    auto macro = test.injector().create<Steps>();
    macro->setAtomic(false);
    run(*macro);
    EXPECT_THAT(story,
                ElementsAre("say one", "progress", "asked", "progress", "fail's own",
                            "broken poker::foundation::DataError(errorID: 4, message: null, data: null)",
                            "failed", "one done"));
}

// Before it starts to wait, while it does, and after it has ended: only then the step has done its part.
TEST_F(SequenceMacroTest, AStepThatThrowsIsReportedAndFails) {
    struct Break : Command {
        void execute() override { throw Error("plain"); }
    };
    struct BreakLater : AsyncCommand {
        void execute() override {
            registerCompleteCallback([] { story.push_back("its own"); });
            throw Error("later");
        }
    };
    struct GiveUp : AsyncCommand {
        void execute() override {
            cancel();
            throw Error("cancelled");
        }
    };
    struct EndAndBreak : AsyncCommand {
        void execute() override {
            dispatchComplete(true);
            throw Error("too late");
        }
    };
    struct Broken : SequenceMacro {
        void prepare() override {
            const auto noted = [](bool success, const Any& data) {
                // Null when the step has succeeded, which gives "done " with nothing behind it.
                const auto error = data.object<Error>();
                story.push_back(std::string(success ? "done " : "failed ") +
                                (error ? error->message() : Text()));
            };
            add<Say>().withPayloads("never").withGuards([]() -> bool { throw Error("guard"); });
            add<Say>().withCompleteHandler(noted); // its payload is missing
            add<Break>().withCompleteHandler(noted);
            add<BreakLater>().withCompleteHandler(noted);
            add<GiveUp>().withCompleteHandler(noted);
            add<EndAndBreak>().withCompleteHandler(noted);
        }
    };
    const auto macro = test.injector().create<Broken>();
    run(*macro);
    // Five handlers, the callback of BreakLater and the end of the macro make seven. The step with
    // the throwing guard has no handler and adds nothing.
    EXPECT_EQ(story.size(), 7u);
    EXPECT_THAT(story, testing::IsSupersetOf({"its own", "broken null", "done ", "failed cancelled",
                                              "failed later", "failed plain"}));
    // One for each of the six steps, even for the one that had already completed and the one that
    // had cancelled itself.
    EXPECT_EQ(test.loop.uncaught.size(), 6u);

    story.clear();
    macro->setAtomic(false);
    run(*macro);
    // Without atomic the throwing guard of the first step ends the macro, and its error is passed
    // up.
    EXPECT_THAT(story, ElementsAre("broken Error: guard"));
}

TEST_F(SequenceMacroTest, CancellingEndsTheRunningStepAndReportsNothing) {
    struct Waiting : SequenceMacro {
        void prepare() override {
            add<Wait>();
            add<Say>().withPayloads("late");
        }
    };
    auto macro = test.injector().create<Waiting>();
    run(*macro);
    const Ref<Wait> step = Wait::waiting[0];
    macro->cancel();
    EXPECT_TRUE(step->canceled());
    // A late answer to a cancelled step must neither start "late" nor complete the macro.
    step->dispatchComplete(true);
    EXPECT_THAT(story, ElementsAre("wait"));
}

// The callback runs while the macro is still ending its first run, so the macro has to be ready
// for a new start by then. Callbacks are dropped after use: the first makes runs 1, the one added
// later makes it 2. Were the first called again, it would be 3.
TEST_F(SequenceMacroTest, ACompletionCallbackMayStartItAgain) {
    struct Again : SequenceMacro {
        void prepare() override { add<Wait>(); }
    };
    auto macro = test.injector().create<Again>();
    int runs = 0;
    macro->registerCompleteCallback(unowned([&] {
        if (++runs == 1) macro->run();
    }));
    macro->run();
    Wait::waiting[0]->dispatchComplete(true);
    ASSERT_EQ(Wait::waiting.size(), 2);
    macro->registerCompleteCallback(unowned([&] { ++runs; }));
    Wait::waiting[1]->dispatchComplete(true);
    EXPECT_EQ(runs, 2);
}

// The inner macro is made without the injector, yet its own step must run. Running the outer one
// twice shows that the steps are kept after a run.
TEST_F(SequenceMacroTest, AMacroMadeByHandIsAStepLikeAnyOther) {
    struct Greeting : SequenceMacro {
        void prepare() override { add<Say>().withPayloads("hello"); }
    };
    struct Outer : SequenceMacro {
        void prepare() override { addInstance(make<Greeting>()); }
    };
    auto macro = test.injector().create<Outer>();
    macro->run();
    macro->run();
    EXPECT_THAT(story, ElementsAre("say hello", "say hello"));
}

TEST_F(SequenceMacroTest, StepsAreTakenFromTheirMappingAndRemovedByClass) {
    struct Other : Say {};
    struct Mixed : SequenceMacro {
        void prepare() override {
            add<Say>().withPayloads("x");
            add<Other>().withPayloads("y");
            add<Say>().withPayloads("z");
            remove<Say>();
        }
    };
    auto macro = test.injector().create<Mixed>();
    // remove() takes both Say steps, before and after, but leaves Other although it derives from
    // Say.
    EXPECT_EQ(macro->commandsCount(), 1);
    run(*macro);
    EXPECT_THAT(story, ElementsAre("say y", "complete null"));
}

} // namespace
} // namespace poker::foundation
