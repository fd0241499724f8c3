/*
 * Checks that settings and stored values survive a new manager, that bad input is refused, and
 * that damaged or unwritable stores do no more than lose a value. Most tests change something
 * through one object and read it back through a fresh one, which has only the store to go by.
 * Browser and Android runtimes are both tried where storage may differ between them. valuesOf()
 * turns all settings into one line, so that an unwanted change shows as well.
 */
#include <gmock/gmock.h>

#include "foundation/events/SettingEvent.h"
#include "foundation/settings/SettingsManager.h"
#include "foundation/storage/LocalStorageService.h"
#include "foundation/storage/StorageManager.h"
#include "runtime/Files.h"
#include "support/Platform.h"
#include "support/TestContext.h"
#include "table/TableCriteria.h"

namespace poker::foundation {
namespace {

using testing::ElementsAre;

// One sign for each switch in the order of the list, then the language in quotes, the last entry
// date and the table criteria as text.
std::string valuesOf(const SettingsManager& settings) {
    using Name = SettingName;
    std::string text;
    for (const auto& name : {Name::SOUND_ON, Name::MUSIC_ON, Name::COMBO_ON, Name::REBUY_ON,
                             Name::VIBRATION_ON, Name::SHOW_RATE_US, Name::DO_NOT_SHOW_MOBILE_LINKS})
        text += settings.getSettingValue(name) ? '+' : '-';
    return text + " \"" + settings.getSettingValue(Name::LANGUAGE) + "\" " +
           Any(settings.getSettingValue(Name::LAST_ENTRY_DATE)).text() + " " +
           settings.getSettingValue(Name::LAST_TABLE_CRITERIA).text();
}
// Music and the hiding of mobile links are off, the other five switches are on.
constexpr const char* DEFAULTS = "+-++++- \"\" 0 null";

TEST(SettingsManager, KeepsEachChangeAndTellsIt) {
    for (const bool isInBrowser : {false, true}) {
        TestContext test;
        const Platform platform(isInBrowser ? Platform::BROWSER : Platform::ANDROID);
        const auto settings = test.injector().create<SettingsManager>();
        EXPECT_EQ(valuesOf(*settings), DEFAULTS);

        std::vector<std::string> heard;
        // Fires for the last of the five changes only, so all of them must show here: in "--+++++"
        // sound is off and the links switch is on. The second manager gives the same values, so a
        // change is stored before it is told.
        test.bus().listen(SettingEvent::IS_AWARDED_SETTING_CHANGE, unowned([&](const SettingChange& change) {
                              heard.push_back(change.value.text());
                              EXPECT_THAT(valuesOf(*settings),
                                          testing::StartsWith("--+++++ \"de\" 1552000000123 {\"amount\":5,"));
                              EXPECT_EQ(valuesOf(*test.injector().create<SettingsManager>()),
                                        valuesOf(*settings));
                          }));
        settings->setSetting(SettingName::SOUND_ON, false);
        settings->setSetting(SettingName::LANGUAGE, "de");
        settings->setSetting(SettingName::LAST_ENTRY_DATE, 1552000000123.0);
        settings->setSetting(SettingName::LAST_TABLE_CRITERIA, table::TableCriteria{.amount = 5});
        settings->setSetting(SettingName::DO_NOT_SHOW_MOBILE_LINKS, true);
        EXPECT_THAT(heard, ElementsAre("true"));
    }
}

// Three calls are errors: an unknown name, a text for a switch and null for the criteria. The
// other two repeat the present value and are logged on another level, 16 instead of 4. The whole
// number 0 passes as a date, so its type is no error.
TEST(SettingsManager, RefusesWhatIsNoChange) {
    TestContext test;
    const auto settings = test.injector().create<SettingsManager>();
    for (const auto& name :
         {SettingEvent::ON_SOUND_ON_SETTING_CHANGE, SettingEvent::ON_REBUY_ON_SETTING_CHANGE})
        test.bus().listen(name, [] { ADD_FAILURE() << "nothing has changed"; });
    settings->setSetting("sound", true);
    settings->setSetting(SettingName::SOUND_ON, "true");
    settings->setSetting(SettingName::LAST_TABLE_CRITERIA, nullptr);
    settings->setSetting(SettingName::REBUY_ON, true);
    settings->setSetting(SettingName::LAST_ENTRY_DATE, 0);
    EXPECT_EQ(valuesOf(*settings), DEFAULTS);
    EXPECT_THAT(
        test.log(),
        ElementsAre(
            "4 [SettingsManager] Set setting error: Setting {0} is not initialized | sound",
            "4 [SettingsManager] Set setting {0} error: Wrong setting Type, use {1} | sound_on | bool",
            "4 [SettingsManager] Set setting {0} error: Wrong setting Type, use {1} | "
            "last_table_criteria | TableCriteria",
            "16 [SettingsManager] Setting {0} value {1} is not changed | rebuy_on | true",
            "16 [SettingsManager] Setting {0} value {1} is not changed | last_entry_date | 0"));
    // Refused and unchanged values must not reach the store either.
    EXPECT_TRUE(std::filesystem::is_empty(test.folders.root));
}

TEST(SettingsManager, GoesOnWhenTheStoreIsDamagedOrMissing) {
    TestContext test;
    const auto settings = test.injector().create<SettingsManager>();
    settings->setSetting(SettingName::SOUND_ON, false);
    settings->setSetting(SettingName::COMBO_ON, false);
    // Both the stored file and its copy have to be damaged, or the value could still be read from
    // the other one.
    for (const char* file : {"store/sound_on", "copy/store/sound_on"})
        writeFile(Folders::current().storage / file, "damaged", Readable::BY_OWNER);
    LocalStorageService().setItem("rebuy_on", "no AMF");
    // Sound and rebuy are back at their defaults, since neither can be read. Combo keeps its
    // stored "off", the third sign, so one bad value does not spoil the rest.
    EXPECT_EQ(valuesOf(*test.injector().create<SettingsManager>()), "+--+++- \"\" 0 null") << "one is left";

    // A file stands where the folder should.
    writeFile(test.folders.root / "file", "", Readable::BY_OWNER);
    Folders::current().storage = test.folders.root / "file";
    for (const auto& runtime : {Platform::BROWSER, Platform::ANDROID}) {
        const Platform platform(runtime);
        const auto unsaved = test.injector().create<SettingsManager>();
        unsaved->setSetting(SettingName::SOUND_ON, false);
        // The change holds in memory although it cannot be saved.
        EXPECT_FALSE(unsaved->getSettingValue(SettingName::SOUND_ON));
    }
    // The whole test logs one line: damaged values are replaced silently, and only one of the two
    // runtimes reports the failed write.
    EXPECT_THAT(test.log(), ElementsAre(testing::StartsWith("4 [SettingsManager] Setting {0} is not saved")));
}

struct Login {
    Text userId;
    std::int32_t expiresInSeconds = 0;
    RECORD_FIELDS(Login, userId, expiresInSeconds)
};

// Stores a record with a non-Latin letter and a negative number, and reads it both as JSON and as
// a Login.
TEST(StorageManager, KeepsJsonUnderAKey) {
    for (const auto& runtime : {Platform::ANDROID, Platform::BROWSER}) {
        // New folders for each runtime, so the first read of the second turn finds nothing.
        const TestFolders folders;
        const Platform platform(runtime);
        StorageManager storage("Rurer4");
        EXPECT_EQ(storage.getValue("login"), std::nullopt);
        storage.setValue("login", Login{"Ж 7", -1});
        EXPECT_EQ(toJson(*storage.getValue("login")), R"({"userId":"Ж 7","expiresInSeconds":-1})");
        EXPECT_EQ(storage.getValue<Login>("login")->userId, "Ж 7");
        // The names share one space of keys on the application runtime only.
        EXPECT_EQ(StorageManager("Game_test").getValue("login").has_value(), SystemUtil::isAppRuntime());

        // Goes past the manager to put a text under the key that cannot be parsed. In safe mode,
        // which is on at first, this reads like a missing value.
        openStore("Rurer4")->setItem("login", "no JSON");
        EXPECT_EQ(storage.getValue("login"), std::nullopt);
        // Now an unreadable value throws an error that names the key, while a missing one still
        // gives nothing.
        storage.safeMode = false;
        EXPECT_EQ(storage.getValue("other"), std::nullopt);
        try {
            storage.getValue("login");
            ADD_FAILURE() << "it reads";
        } catch (const StorageError& error) {
            EXPECT_EQ(error.message(), "Get property: 'login'");
        }
    }
}

TEST(LocalStorageService, ReadsRecordsAndTellsFailures) {
    const TestFolders folders;
    LocalStorageService storage;
    storage.setData("login", Login{"7", 60});
    EXPECT_EQ(storage.getData<Login>("login")->expiresInSeconds, 60);
    EXPECT_EQ((*storage.getData("login"))["userId"], Json("7"));
    storage.removeData("login");
    EXPECT_EQ(storage.getData("login"), std::nullopt);
    // Unlike the manager in its safe mode, this service throws when the text is no JSON.
    storage.setItem("login", "no JSON");
    EXPECT_THROW(storage.getData("login"), Error);
}

} // namespace
} // namespace poker::foundation
