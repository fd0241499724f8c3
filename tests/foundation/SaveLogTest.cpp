/*
 * Follows log lines from a command through the logger to the memory log, the error tracker and the
 * saved file, and checks what the player is told. The fixture replaces toast and tracker by
 * recording ones and maps the save event to SaveLogToFileCommand. A test logs something, calls
 * gesture() to raise that event, then reads the toasts, the file and the memory log. Toast,
 * permission, tracker manager and log targets are global, so the destructor puts them back or
 * clears them.
 */
#include <gmock/gmock.h>

#include "application/SaveLogToFileCommand.h"
#include "foundation/files/FileSystemPermission.h"
#include "foundation/logging/ApplicationLogManager.h"
#include "foundation/logging/LocaleLogManager.h"
#include "foundation/logging/LoggerDependencyProvider.h"
#include "foundation/logging/Redaction.h"
#include "foundation/tracking/ErrorTrackerFactory.h"
#include "kernel/Trace.h"
#include "player/user/ISignedInUser.h"
#include "runtime/Files.h"
#include "runtime/Folders.h"
#include "runtime/Permission.h"
#include "runtime/Toast.h"
#include "session/ServerAuthModel.h"
#include "support/Platform.h"
#include "support/TestContext.h"
#include "table/GameEvent.h"

namespace poker::foundation {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

struct TestToast : Toast {
    void show(std::string_view text) override { shown.emplace_back(text); }
    std::vector<std::string> shown;
};

struct Player : Object, player::ISignedInUser {
    Text globalUserId() const override { return "1"; }
    void setGlobalUserId(const Text&) override {}
    Text nickName() const override { return "Anna"; }
};

// Keeps the lines it is given, in order, so that a test can see what would leave the machine.
struct Tracker : Object, IErrorTracker {
    std::string apiKey() const override { return ""; }
    void setApiKey(std::string) override {}
    void install() override {}
    void setUserValue(std::string_view, const Json&) override {}
    void log(const std::string& message) override { lines.push_back(message); }
    void dispose() override {}
    std::vector<std::string> lines;
};

// Logs one error whose secrets are known by their field names, and one debug line whose secret can
// only be known by its value.
struct SignInCommand : Command {
    Inject<ILogger> logger;
    void execute() override {
        logger->error("answer: {0}, {1}", Json::object({{"sessionID", "7c-1f"}, {"status", "ok"}}),
                      "http://host/queue?realm=VK&authKey=4d3c");
        logger->debug("connected as {0}", "rabbit-8271");
    }
};

// The whole way of a log line, on a desktop.
class SaveLog : public testing::Test {
public:
    SaveLog() {
        ErrorTrackerFactory::setManager(tracker);
        Toast::current() = toast;
        LocaleLogManager::getInstance()->clearCache();
        CurrentDateTimeUtil::setDefaultDeltaTimeMilliseconds(0);
        // Months count from 0 and years from 1900, so this is 7 March 2019, 14:05:09 local time.
        // The file name puts the day before the month: 2019_07_03__14_05_09.
        std::tm march{.tm_sec = 9, .tm_min = 5, .tm_hour = 14, .tm_mday = 7, .tm_mon = 2, .tm_year = 119};
        // Lets mktime find out about daylight saving itself; a wrong fixed value could shift the
        // hour in the file name.
        march.tm_isdst = -1;
        CurrentDateTimeUtil::setServerUTCDateTime(static_cast<double>(std::mktime(&march)) * 1000);

        Injector& injector = test.injector();
        injector.map<ILogger>().toProvider(LoggerDependencyProvider());
        injector.map<LocaleLogManager>().toValue(LocaleLogManager::getInstance());
        injector.map<session::ServerAuthModel>().toSingleton();
        injector.map<player::ISignedInUser>().toSingleton<Player>();
        test.events()
            .map(table::GameEvent::SAVE_LOG_FILE)
            .toCommand<application::SaveLogToFileCommand>()
            .oneAtATime();
    }
    ~SaveLog() override {
        quiet->remove();
        ErrorTrackerFactory::setManager(nullptr);
        ApplicationLogManager::instance()->removeTargets();
        Toast::current() = standardToast;
        Permission::ofFiles() = standardPermission;
    }

    // Gives the chain of asynchronous steps up to fifty turns to end, without moving the clock by
    // advance(). Checks right after a gesture depend on this.
    void gesture() {
        test.bus().raise(table::GameEvent::SAVE_LOG_FILE);
        for (int turn = 0; turn < 50; ++turn)
            test.loop.settle();
    }

    const Ref<Registration> quiet = traced().add([] {});
    // This and the next member are read before the constructor's body replaces the toast, because
    // members are initialized first. The destructor needs them to restore the standard ones.
    const Ref<Toast> standardToast = Toast::current();
    const Ref<Permission> standardPermission = Permission::ofFiles();
    const Ref<TestToast> toast = make<TestToast>();
    const Ref<Tracker> tracker = make<Tracker>();
    TestContext test;
};

TEST_F(SaveLog, ALineReachesMemoryTrackerAndFileWithoutItsSecrets) {
    // The field name cannot give this value away in "connected as rabbit-8271", so it has to be
    // made known before the command logs it.
    hideInLogs("login", "rabbit-8271");
    test.commands().run<SignInCommand>();
    const std::string answer = R"(0 ERROR [SignInCommand] answer: {"sessionID":"***","status":"ok"}, )"
                               "http://host/queue?realm=VK&authKey=***";
    // The debug line must not get here: the tracker receives the error alone.
    EXPECT_THAT(tracker->lines, ElementsAre(answer));
    // At this moment the session id is not known as a secret. It still must not show in the file,
    // so the lines in memory have to be redacted again when they are saved.
    LocaleLogManager::getInstance()->addLogLine("written before 9a-77-c3 was known");
    test.context.get<session::ServerAuthModel>()->setAuthData(
        {.globalUserId = "guid-7", .sessionId = "9a-77-c3"});

    gesture();
    EXPECT_THAT(toast->shown, ElementsAre("Logs save complete"));
    const auto saved = readFile(Folders::current().desktop / "zo-log/ZOMobile2Log_2019_07_03__14_05_09.txt");
    ASSERT_TRUE(saved);
    // The GUID comes from the sign-in data, not from the player, whose id is "1".
    EXPECT_THAT(*saved, StartsWith("logFile: 2019_07_03__14_05_09\nUserName: Anna\nGUID: guid-7\n"
                                   "BuildTimeStamp: "));
    EXPECT_THAT(*saved, HasSubstr("\nVersionSDK: none\n" + std::string(43, '-') + "\n" + answer +
                                  "\n0 DEBUG [SignInCommand] connected as ***\nwritten before *** was known\n"
                                  "0 DEBUG [SaveLogToFileCommand] execute\n"));
    // The saved lines have left the memory log; what remains was logged after the file had been
    // written.
    EXPECT_EQ(LocaleLogManager::getInstance()->localeCache(),
              "0 DEBUG [SaveLogToFileCommand] Complete save log to file..\n");

    // Straight after a save another one is refused; 10001 ms later it is allowed again.
    gesture();
    EXPECT_THAT(toast->shown, ElementsAre("Logs save complete", "Logs isEnable = false"));
    test.advance(10001);
    gesture();
    EXPECT_EQ(toast->shown.back(), "Logs save complete");
    // The hidden values outlast the fixture and would change the texts of later tests.
    hideInLogs("login", "");
    hideInLogs("session id", "");
}

// Fails in two places: first the folder cannot be made, then the file cannot be written. The
// second gesture follows at once and is not refused, so a failed save starts no pause, and the
// lines stay in memory for another try.
TEST_F(SaveLog, AFailureIsShownAndKeepsTheLog) {
    test.commands().run<SignInCommand>();
    writeFile(Folders::current().desktop / "zo-log", "in the way", Readable::BY_ALL);
    gesture();
    EXPECT_THAT(toast->shown, ElementsAre(StartsWith("Logs save error: Cannot make the folder")));
    removeFile(Folders::current().desktop / "zo-log");
    // The folder zo-log is fine this time, but a folder stands at the path of the log file itself.
    // The error therefore comes later, from the writing, and goes to the tracker as well.
    makeFolder(Folders::current().desktop / "zo-log/ZOMobile2Log_2019_07_03__14_05_09.txt/in the way");
    gesture();
    EXPECT_EQ(toast->shown.back(), "Logs save error, type: error");
    EXPECT_THAT(LocaleLogManager::getInstance()->localeCache(), StartsWith("0 ERROR [SignInCommand]"));
    EXPECT_THAT(tracker->lines.back(),
                HasSubstr("Async error save logs: error, data: poker::foundation::DataError(errorID: "));
}

TEST_F(SaveLog, ABrowserHasNoFiles) {
    const Platform browser(Platform::BROWSER);
    gesture();
    EXPECT_THAT(toast->shown, ElementsAre(StartsWith("Logs save error: This is supported by")));
}

// Only counts the requests and never answers by itself. A test sets the answer first and then
// dispatches answered, so that status() is already right when the waiting code hears of it.
struct AskingPermission : Permission {
    Text status() const override { return answer; }
    void request() override { ++requests; }
    Text answer = PermissionStatus::UNKNOWN;
    int requests = 0;
};

// A second gesture during the wait must not ask again, and a minute without an answer shows
// nothing. A refusal is silent too. Once the permission is granted, the save goes on without
// another gesture.
TEST_F(SaveLog, ThePlayerIsAskedForTheFilesAndOneGestureIsEnough) {
    const auto permission = make<AskingPermission>();
    Permission::ofFiles() = permission;
    gesture();
    gesture();
    test.advance(60000);
    EXPECT_EQ(permission->requests, 1);
    EXPECT_THAT(toast->shown, ElementsAre()) << "nobody answered";

    gesture();
    test.advance(100);
    permission->answer = PermissionStatus::DENIED;
    permission->answered.dispatch();
    EXPECT_THAT(toast->shown, ElementsAre());

    gesture();
    test.advance(100);
    permission->answer = PermissionStatus::GRANTED;
    permission->answered.dispatch();
    test.advance(100);
    EXPECT_THAT(toast->shown, ElementsAre("Logs save complete"));
}

} // namespace
} // namespace poker::foundation
