/*
 * Checks saving and loading of files, the version number, the permission to use files and the
 * tracking of objects. Most of this work finishes in later turns of the loop, so the tests start
 * an action, turn the loop and then compare the events gathered in a list. Permission and
 * MemoryUtil are reached through global objects, which the tests put back before they end.
 */
#include <gmock/gmock.h>

#include "foundation/errors/Errors.h"
#include "foundation/files/Application.h"
#include "foundation/files/FileLoader.h"
#include "foundation/files/FileSaver.h"
#include "foundation/files/FileSystemPermission.h"
#include "foundation/files/MemoryUtil.h"
#include "runtime/Files.h"
#include "runtime/Permission.h"
#include "support/Platform.h"
#include "support/TestFolders.h"
#include "support/TestLoop.h"

namespace poker::foundation {
namespace {

using testing::ElementsAre;
using testing::StartsWith;

// Gathers the events of one saver and one loader in heard, in the order they arrive. Saver errors
// are noted with their full text, loader errors with the message alone.
struct Files : testing::Test {
    Files() {
        saver->listen(FileSaver::COMPLETE, unowned([this] { heard.push_back("saved"); }));
        saver->listen(FileSaver::ERROR,
                      unowned([this](const Ref<Error>& error) { heard.push_back(error->text()); }));
    }
    void load(const std::filesystem::path& file) {
        loader->load(file, unowned([this](std::string& bytes) {
                         heard.push_back("loaded " + std::to_string(bytes.size()));
                     }),
                     unowned([this](const Ref<Error>& error) { heard.push_back(error->message()); }));
    }
    // Large files need more than one turn, so the loop is settled several times instead of once.
    void run() {
        for (int turn = 0; turn < 20; ++turn)
            test.settle();
    }

    TestFolders folders;
    TestLoop test;
    Ref<FileSaver> saver = make<FileSaver>();
    Ref<FileLoader> loader = make<FileLoader>();
    std::filesystem::path file = folders.root / "res/locale.xml";
    std::vector<std::string> heard;
};

TEST_F(Files, SavesAndLoadsWholeFilesInLaterTurns) {
    // The empty file checks that no bytes is a valid result, reported as "loaded 0" and not as an
    // error.
    for (const std::size_t size : {0, 1'000'000}) {
        heard.clear();
        saver->save(file, std::string(size, 'x'));
        EXPECT_THAT(heard, ElementsAre());
        run();
        load(file);
        run();
        EXPECT_THAT(heard, ElementsAre("saved", "loaded " + std::to_string(size)));
    }
}

// Starting a save while another is under way replaces it: the first reports some bytes pending,
// the second reports 0, and only the second is announced as saved.
TEST_F(Files, TellsProgressAndDropsASaveThatIsReplaced) {
    std::vector<double> pending;
    saver->listen(FileSaver::PROGRESS, unowned([&](const FileProgress& progress) {
                      pending.push_back(progress.bytesPending);
                      // The guard lets only the first report start the new save. Without it the
                      // progress of that save would start yet another.
                      if (pending.size() == 1) saver->save(file, "new");
                  }));
    saver->save(file, std::string(1'000'000, 'x'));
    run();
    EXPECT_THAT(pending, ElementsAre(testing::Gt(0), 0));
    EXPECT_THAT(heard, ElementsAre("saved"));
    EXPECT_EQ(readFile(file), "new");
}

TEST_F(Files, TellWhatFails) {
    load(file);
    EXPECT_THAT(heard, ElementsAre("File not exists")) << "before load returns";
    heard.clear();

    // A plain file named res stands in the way of the folder the saver has to make for
    // res/locale.xml.
    writeFile(folders.root / "res", "a file where the folder should be", Readable::BY_ALL);
    saver->save(file, "x");
    run();
    EXPECT_THAT(
        heard,
        ElementsAre(StartsWith("poker::foundation::DataError(errorID: 20, message: Cannot make the folder")));
    heard.clear();
    // This writes to res itself, which is now an ordinary file, so the same saver succeeds after
    // its failure.
    saver->save(folders.root / "res", "");
    run();
    EXPECT_THAT(heard, ElementsAre("saved")) << "the error is forgotten";

    heard.clear();
    // A folder does exist, so it passes the check that answers before load returns and fails
    // later, when it is read.
    load(folders.root);
    run();
    EXPECT_THAT(heard, ElementsAre(StartsWith("Cannot read")));

    saver->save(file, "x");
    saver->destroy();
    run();
    EXPECT_FALSE(std::filesystem::exists(file));
    EXPECT_THROW(saver->save(file, "x"), Error);
}

// The parts are weighted by 1000000, 1000 and 1, so 1.12.3 gives 1000000 + 12000 + 3 = 1012003.
// Absent parts and parts that are not numbers count as 0, while a fourth part is an error.
TEST(Application, TellsItsVersionAsOneNumber) {
    const Platform platform(Platform::ANDROID);
    std::string& version = Capabilities::current().applicationVersion;
    const std::pair<const char*, int> cases[] = {
        {"3", 3000000}, {"3.2", 3002000}, {"3.2.1", 3002001}, {"1.12.3", 1012003}, {"2.x.7", 2000007}};
    for (const auto& [text, code] : cases) {
        version = text;
        EXPECT_EQ(Application::versionCode(), code) << text;
    }
    version = "3.2.1.4";
    EXPECT_THROW(Application::versionCode(), Error);

    const Platform browser(Platform::BROWSER);
    EXPECT_THROW(Application::applicationID(), EnvironmentError);
}

// A permission that stays undecided until the test calls decide(), and counts how often it was
// requested.
struct AskedPermission : Permission {
    Text status() const override { return answer; }
    void request() override { ++requests; }
    void decide(Text status) {
        // The status is stored before the listeners are told, so one that reads status() sees the
        // new answer.
        answer = std::move(status);
        answered.dispatch();
    }
    Text answer = PermissionStatus::UNKNOWN;
    int requests = 0;
};

TEST(FileSystemPermission, IsAskedForOnceForAllWhoWait) {
    TestLoop test;
    std::vector<std::string> heard;
    const auto ask = [&](std::string who) {
        // The name is captured by value because the answer may come after ask() has returned.
        FileSystemPermission::requestPermission()->addOnce(
            unowned([&heard, who](const Text& status) { heard.push_back(who + status); }));
    };
    ask("at once ");
    EXPECT_THAT(heard, ElementsAre("at once granted"));

    const auto permission = make<AskedPermission>();
    // Swaps the global permission for the test's own; the old one is restored on the last line.
    const Ref<Permission> before = std::exchange(Permission::ofFiles(), permission);
    heard.clear();
    ask("a ");
    ask("b ");
    // The request waits for the loop, which lets b join a before anything is asked. One request
    // then answers both.
    EXPECT_EQ(permission->requests, 0);
    test.advance(100);
    EXPECT_EQ(permission->requests, 1);
    permission->decide(PermissionStatus::DENIED);
    EXPECT_THAT(heard, ElementsAre("a denied", "b denied"));
    // A denial is not final: a later question leads to a second request.
    ask("c ");
    test.advance(100);
    permission->decide(PermissionStatus::GRANTED);
    EXPECT_THAT(heard, ElementsAre("a denied", "b denied", "c granted"));
    EXPECT_EQ(permission->requests, 2);
    Permission::ofFiles() = before;
}

TEST(MemoryUtil, TellsWhenATrackedObjectHasEnded) {
    TestLoop test;
    std::vector<std::string> heard;
    MemoryUtil& memory = MemoryUtil::getInstance();
    // The logger writes to a local list while MemoryUtil outlives the test, so the logger is
    // cleared at the end.
    memory.setLogger(unowned([&](std::string_view line) { heard.emplace_back(line); }));
    auto ended = make<FileSaver>();
    const auto living = make<FileLoader>();
    memory.track(ended.get(), "saver");
    memory.track(living.get());
    memory.track(nullptr, "none");
    // Tracking does not keep an object alive. Dropping this last reference ends the saver, which a
    // later check in the loop reports as collected, while the loader still held here is not
    // mentioned again.
    ended = nullptr;
    test.advance(4000);
    EXPECT_THAT(heard, ElementsAre("track: saver => [object FileSaver]",
                                   "track: [object FileLoader] => [object FileLoader]",
                                   "object is null: [none] => null", "collect: [saver]"));
    memory.setLogger({});
}

} // namespace
} // namespace poker::foundation
