/*
 * Checks the path of a log message: the parser fills its template, a named logger adds time and
 * level, and the targets pass the line to the debug output, the memory and the error tracker.
 * Logging works with shared managers, so the fixture resets them before and after each test and
 * collects the traced lines. LoggerDependencyProvider sets up the targets and has to be created
 * before a test logs anything through them. The last tests cover the limits of the memory log and
 * the time between saves.
 */
#include <gmock/gmock.h>

#include "connection/ServerEvent.h"
#include "foundation/errors/Errors.h"
#include "foundation/logging/ApplicationLogManager.h"
#include "foundation/logging/LocaleLogManager.h"
#include "foundation/logging/LogMessageParser.h"
#include "foundation/logging/LoggerDependencyProvider.h"
#include "foundation/logging/NullLogger.h"
#include "foundation/time/CurrentDateTimeUtil.h"
#include "foundation/tracking/ErrorTrackerFactory.h"
#include "foundation/tracking/UncaughtErrors.h"
#include "kernel/Trace.h"
#include "support/Platform.h"
#include "support/TestLoop.h"
#include "support/TestPage.h"

namespace poker::foundation {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

// Asks for an injected logger; its type name becomes the name in brackets in the log.
struct Settings : Object {
    Inject<ILogger> logger;
};

std::string filled(const Any& message, std::vector<Any> params = {}) {
    return LogMessageParser::parseMessage(message, params);
}

TEST(LogMessageParser, FillsTemplates) {
    EXPECT_EQ(filled("Setting {0} value {1}, {0} is not changed", {"sound_on", false}),
              "Setting sound_on value false, sound_on is not changed");
    EXPECT_EQ(filled("Set setting {0} error: use {1}", {"a"}), "Set setting a error: use {1}");
    // Parameters are filled in one after another: {0} becomes "{1}", which the next parameter
    // turns into 7. In the next check the inserted "{0}" stays, because the turn of parameter 0 is
    // over.
    EXPECT_EQ(filled("{0}", {"{1}", 7}), "7");
    EXPECT_EQ(filled("{0}{0}", {"{0}"}), "{0}{0}");
    EXPECT_EQ(filled("{0}", {Json("en")}), "en");
    EXPECT_EQ(filled(make<Error>("broken"), {}), "Error: broken");
    EXPECT_EQ(filled("{0} {1} {2}", {make<DataError>(5, 1.5, "no"), nullptr, Json::array({1, nullptr})}),
              "poker::foundation::DataError(errorID: 5, message: no, data: 1.5) null [1,null]");
    EXPECT_EQ(filled("{0}", {make<connection::ServerEvent>(connection::ServerEvent::KEEP_ALIVE_ERROR,
                                                           make<Error>("late"))}),
              "keep_alive_error, data: Error: late");
}

// The program's log as it is set up at the start, on some platform.
class Logging : public testing::Test {
public:
    Logging() {
        CurrentDateTimeUtil::setLogFunction({});
        CurrentDateTimeUtil::restart();
        LocaleLogManager::getInstance()->clearCache();
        ErrorTrackerFactory::setManager(nullptr);
        HostingPage::current() = page;
        output = traced().add(unowned([this](std::string_view line) { lines.emplace_back(line); }));
    }
    ~Logging() override {
        // The listener captures this fixture, so it must be removed before the fixture is gone.
        output->remove();
        HostingPage::current() = nullptr;
        ErrorTrackerFactory::setManager(nullptr);
        ApplicationLogManager::instance()->removeTargets();
    }

    TestLoop loop;
    Ref<TestPage> page = make<TestPage>();
    Ref<Registration> output;
    std::vector<std::string> lines;
};

TEST_F(Logging, LinesReachTheDebugOutputTheMemoryAndTheTracker) {
    Injector injector;
    const LoggerDependencyProvider loggers;
    injector.map<ILogger>().toProvider(loggers);
    const auto settings = injector.create<Settings>();
    loop.advance(15234);

    settings->logger->debug("value {0}", 1);
    settings->logger->error("sessionId={0}", "abc");
    // The context logger lets info through but not debug, unlike the injected one above, whose
    // debug line is expected.
    loggers.contextLogger()->debug("dropped");
    loggers.contextLogger()->info("started");
    NullLogger::instance()->fatal("nothing");
    // Only the error goes on to the tracker, and its sessionId is already masked in every place.
    // The tracker's own line shows up in the debug output but not in the memory.
    EXPECT_THAT(lines, ElementsAre("15234 DEBUG [Settings] value 1", "15234 ERROR [Settings] sessionId=***",
                                   "[NullErrorTracker] log, message: 15234 ERROR [Settings] sessionId=***",
                                   "15234 INFO [Context] started"));
    EXPECT_EQ(LocaleLogManager::getInstance()->localeCache(),
              "15234 DEBUG [Settings] value 1\n15234 ERROR [Settings] sessionId=***\n"
              "15234 INFO [Context] started\n");
    EXPECT_THAT(page->calls, IsEmpty());
}

TEST_F(Logging, InsideAWebPageErrorsReachTheTrackerAndTheConsoleOfThePage) {
    const Platform browser(Platform::BROWSER);
    const LoggerDependencyProvider loggers;
    // An assertion that stops the test, because the calls are read by index below.
    ASSERT_EQ(page->calls.size(), 6);
    EXPECT_THAT(page->calls[0], StartsWith(R"(RavenConfig [")"));
    EXPECT_THAT(page->calls[5],
                testing::MatchesRegex(R"(RavenSetUserContext \[\{"buildDate":"[0-9]{14}",)"
                                      R"("playerType":"PlugIn","version":"MAC .*",)"
                                      R"("os":"Mac OS 10.14","isDebugger":(true|false)\}\])"));
    page->calls.clear();

    const Ref<IErrorTracker> tracker = ErrorTrackerFactory::getManager();
    // Repeating a value sends nothing. The number 1 differs from the text "1", so three settings
    // make two calls.
    tracker->setUserValue("socialId", "1");
    tracker->setUserValue("socialId", "1");
    tracker->setUserValue("socialId", 1);
    EXPECT_EQ(page->calls.size(), 2);
    page->calls.clear();

    const Ref<ILogger> logger = ApplicationLogManager::getLogger("Billing");
    // A warning reaches neither the tracker nor the console of the page; the fatal line reaches
    // both.
    logger->warn("slow");
    logger->fatal("broken");
    EXPECT_THAT(page->calls, ElementsAre(R"(RavenCaptureException ["0 FATAL [Billing] broken"])",
                                         R"(console.error ["0 FATAL [Billing] broken"])"));
}

// In the browser the provider needs the page while it is being built, and without one its
// constructor throws.
TEST_F(Logging, TheSetUpFailsWhenThePageCannotBeReached) {
    const Platform browser(Platform::BROWSER);
    HostingPage::current() = nullptr;
    EXPECT_THROW(LoggerDependencyProvider(), Error);
}

TEST_F(Logging, OnlyTheFirstUncaughtErrorIsLogged) {
    const LoggerDependencyProvider loggers;
    const auto errors = make<UncaughtErrors>(loggers.contextLogger());
    for (const char* message : {"first", "token=abc", "third"})
        loop.loop.post(unowned([message] { throw Error(message); }));
    loop.settle();
    // The first error becomes a fatal line for the tracker. Later ones are only written to the
    // debug output, still with their tokens masked.
    const std::string fatal = "0 FATAL [Context] trackUncaughtError. type: Error, data: Error: first";
    EXPECT_THAT(lines, ElementsAre(fatal, "[NullErrorTracker] log, message: " + fatal,
                                   "Uncaught Error: token=***", "Uncaught Error: third"));
}

TEST_F(Logging, TheLogInMemoryKeepsItsEnd) {
    LocaleLogManager log;
    // Lengths are counted in UTF-16 units: six up to the space, two for the card and one for the
    // line break, nine in all. The last 7 therefore begin at "ö". The last 2 would begin inside
    // the pair of the card, so only the line break is returned.
    log.addLogLine("zwölf \U0001F0A1");
    EXPECT_EQ(log.getLastLogs(100), "zwölf \U0001F0A1\n");
    EXPECT_EQ(log.getLastLogs(7), "ölf \U0001F0A1\n");
    EXPECT_EQ(log.getLastLogs(2), "\n") << "a pair is never halved";

    const std::string line(999, 'x');
    // Writes 9999 lines of 1000 characters with their breaks and then a short one, enough to make
    // the log drop its oldest part. The cut falls between lines, so what remains begins with a
    // whole line.
    for (int i = 0; i < 10000; ++i)
        log.addLogLine(i < 9999 ? line : "last");
    EXPECT_LE(log.localeCache().size(), LocaleLogManager::LARGEST_SIZE);
    EXPECT_GE(log.localeCache().size(), LocaleLogManager::LARGEST_SIZE / 2);
    EXPECT_THAT(log.localeCache(), StartsWith(line + "\n"));
    EXPECT_EQ(log.getLastLogs(7), "x\nlast\n");
}

TEST_F(Logging, SavesKeepTheirDistanceByTheServersClock) {
    LocaleLogManager log;
    EXPECT_TRUE(log.isSaveEnable()) << "also before the server has told its time";
    CurrentDateTimeUtil::setServerUTCDateTime(loop.loop.wallTime());
    // Moves the server's clock along with the loop; the waiting time is measured by that clock.
    loop.onFrame = &CurrentDateTimeUtil::updateTimeTick;
    // Clearing the cache starts the wait. Saving is still refused after exactly 10000 and allowed
    // one step later.
    log.clearCache();
    loop.advance(10000);
    EXPECT_FALSE(log.isSaveEnable());
    loop.advance(1);
    EXPECT_TRUE(log.isSaveEnable());
}

} // namespace
} // namespace poker::foundation
