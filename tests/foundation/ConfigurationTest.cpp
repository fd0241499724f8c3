/*
 * Checks how text, JSON and XML sources are merged into one set of properties, and then how
 * BootstrapLoadConfigCommand fills such a set. The fixture maps a single properties object into
 * the injector, so what load() writes through the command is what value() reads back. Later
 * sources are laid over earlier ones and nothing is dropped by itself, which is why the tests call
 * removeAll() before they load again. The load tests vary the edition, the stage, the storage
 * folders and the parameters of the hosting page.
 */
#include <gmock/gmock.h>

#include "foundation/properties/BootstrapLoadConfigCommand.h"
#include "foundation/storage/StorageManager.h"
#include "support/Flavour.h"
#include "support/Platform.h"
#include "support/TestContext.h"
#include "support/TestPage.h"

namespace poker::foundation {
namespace {

using testing::Each;
using testing::HasSubstr;
using testing::Not;

TEST(ApplicationProperties, ReadsEveryForm) {
    ApplicationProperties properties;
    // Only the first "=" splits a line, so "a = b = c" gives the key a with the value "b = c".
    // Lines without "=" are dropped, while the indented "#x=1" is kept under the key "#x". A key
    // with nothing after "=" stays, with an empty text. The printed form lists the keys in sorted
    // order, whatever their order in the source.
    properties.setConfigs(
        "# comment\n \t\n a = b = c \r\n #x=1\nno value\nhost=h\nurl=${host}/${a}\nempty=\nlast=1");
    EXPECT_EQ(properties.toString(), "#x = 1\na = b = c\nempty = \nhost = h\nlast = 1\nurl = h/${a}\n");
    // Nested objects are flattened under the name of their nearest parent alone: "er" inside
    // vk.deep becomes deep.er, not vk.deep.er. Arrays stay whole values, and a null still counts
    // as a present key. The url keeps the "h" filled in by the first pass, although host is now
    // "i".
    properties.setConfigs(parseJson(R"({"host":"i","vk":{"appid":5,"deep":{"er":[true]}},"none":null})"));
    EXPECT_EQ(properties.getProperty("url").text(), "h/b = c") << "the next pass fills in the next reference";
    EXPECT_EQ(properties.getProperty("vk.appid"), Json(5));
    EXPECT_EQ(properties.getProperty("deep.er"), Json::array({true}));
    EXPECT_TRUE(properties.hasProperty("none"));
    // XML follows the same naming, so p and fb leave no trace in x.y. The reference sees the host
    // of the same document, which gives "j" and not the earlier "i". Spaces around a number do not
    // stop it from being read.
    properties.setXmlConfigs("<p><host>j</host><fb><appid> 6 </appid><x><y>${host}</y></x></fb><!-- --></p>");
    EXPECT_EQ(properties.getProperty("fb.appid").number(), 6);
    EXPECT_EQ(properties.getProperty("x.y").text(), "j");
    EXPECT_EQ(properties.getProperty("host").text(), "j");

    EXPECT_THROW(properties.setConfigs(Json(5)), ArgumentError);
    EXPECT_THROW(properties.setXmlConfigs("<p>"), ArgumentError);
    // The host left by the XML above would satisfy the reference, so it has to go first.
    properties.removeAll();
    try {
        properties.setConfigs("url=${host}");
        ADD_FAILURE() << "there is no host";
    } catch (const Error& error) {
        EXPECT_EQ(error.message(), "Properties 'host' not found");
    }
}

// Gives the tests one properties object that the injector hands to the commands it creates.
struct LoadConfig : testing::Test {
    LoadConfig() { test.injector().map<ApplicationProperties>().toValue(properties); }
    // The current page is global, so a page set by one test would still be there for the next.
    ~LoadConfig() override { HostingPage::current() = nullptr; }
    void load() { test.injector().create<BootstrapLoadConfigCommand>()->run(); }
    std::string value(const char* key) { return properties->getProperty(key).text(); }

    TestContext test;
    Ref<ApplicationProperties> properties = make<ApplicationProperties>();
};

TEST_F(LoadConfig, EveryFlavourHasEveryKey) {
    const char* keys[] = {"remoteService",
                          "serverPath",
                          "serverPort",
                          "virtualHost",
                          "login",
                          "passCode",
                          "magicId",
                          "connectionTimeOutSeconds",
                          "keepAliveTimeOutSeconds",
                          "keepAliveDelaySeconds",
                          "socialNetType",
                          "vk.appid",
                          "vk.version",
                          "vk.scope",
                          "vk.groupId",
                          "ok.appid",
                          "ok.publicKey",
                          "ok.scope",
                          "ok.groupId",
                          "fb.appid",
                          "fb.permissions",
                          "fb.redirectURI",
                          "vk.oauthAddress",
                          "vk.apiAddress",
                          "vk.siteAddress",
                          "ok.oauthAddress",
                          "ok.apiAddress",
                          "ok.siteAddress",
                          "fb.apiAddress",
                          "fb.siteAddress",
                          "fb.appsAddress",
                          "google.siteAddress",
                          "mir.siteAddress",
                          "fs.siteAddress",
                          "google.iosKey",
                          "google.serverKey",
                          "googlePlayLink",
                          "appleAppStoreLink",
                          "socialTags",
                          "googlePlayLicenseKey",
                          "assetAddress",
                          "rewardedVideoAmount",
                          "pauseRewardedVideoEveryTime",
                          "everyTimeRewardedVideoPauseSeconds",
                          "defaultRewardedVideoPauseSeconds",
                          "adNetworkAppId",
                          "adNetworkIosAppId",
                          "localNickName"};
    // The previous tags are kept per stage. Edition 3 is compared with 2 and edition 4 with 3, but
    // editions are not compared across stages.
    for (const char* stage : {"production", "test", "dev"}) {
        std::string tags;
        for (const int edition : {2, 3, 4}) {
            const Flavour flavour(edition, stage);
            properties->removeAll();
            load();
            for (const char* key : keys)
                EXPECT_TRUE(properties->hasProperty(key))
                    << key << " in edition " << edition << ", " << stage;
            EXPECT_EQ(value("remoteService"), "http://127.0.0.1:8674/lookup");
            // std::exchange stores the new tags and returns those of the previous edition, so one
            // line both compares and remembers.
            EXPECT_NE(value("socialTags"), std::exchange(tags, value("socialTags")));
        }
    }
}

// The nickname must survive removeAll(), which shows that it is kept outside the properties. It
// belongs to the storage folders and not to the edition.
TEST_F(LoadConfig, AnInstallationKeepsItsOwnNickName) {
    load();
    const std::string name = value("localNickName");
    EXPECT_THAT(name, testing::MatchesRegex("[A-Za-z0-9]+"));
    EXPECT_LE(name.size(), 20);
    EXPECT_EQ(value("socialNetType"), "LOCAL");
    properties->removeAll();
    load();
    EXPECT_EQ(value("localNickName"), name);
    {
        // While these folders exist, load() finds no earlier name in them and makes another. After
        // the block the first folders count again, and the check at the end expects the first name
        // back.
        const TestFolders otherMachine;
        properties->removeAll();
        load();
        EXPECT_NE(value("localNickName"), name);
    }
    const Flavour flavour(4);
    properties->removeAll();
    load();
    EXPECT_EQ(value("localNickName"), name) << "in every edition";
}

// In the browser, parameters of the page override the built-in configuration, and the application
// id given by the network must match the configured one. For VK, api_id 77 fits vk.appid 77 and 78
// is refused. For FB, appId is compared and api_id is ignored, so api_id 1 passes there. A page
// without parameters fails for want of a network type, whereas props that break off in the middle
// do not make load() throw.
TEST_F(LoadConfig, ThePageHasTheLastWord) {
    const Platform browser(Platform::BROWSER);
    const std::string props = R"({"socialNetType":"VK","vk":{"appid":77},"passCode":"secret"})";
    const struct {
        HostingPage::Parameters parameters;
        const char* failure;
    } cases[] = {
        {{{"props", props}, {"api_id", "77"}, {"auth_key", "secret"}}, ""},
        {{{"props", props}}, ""},
        {{{"props", props}, {"api_id", "78"}}, "должны совпадать"},
        {{{"props", R"({"socialNetType":"FB"})"}, {"appId", "1"}}, "должны совпадать"},
        {{{"props", R"({"socialNetType":"FB"})"}, {"api_id", "1"}}, ""},
        {{}, "Invalid social net type."},
        {{{"props", "{\"passCode\":\"secret"}}, ""},
    };
    for (const auto& [parameters, failure] : cases) {
        HostingPage::current() = make<TestPage>(parameters);
        properties->removeAll();
        std::string message;
        try {
            load();
        } catch (const Error& error) {
            message = error.message();
        }
        EXPECT_THAT(message, HasSubstr(failure));
        // HasSubstr with an empty text matches any message, so this line is what makes an
        // unexpected error fail the cases that should pass.
        EXPECT_EQ(message.empty(), std::string_view(failure).empty()) << message;
    }
    EXPECT_THAT(test.log(), testing::Contains(HasSubstr("api_id, auth_key, props")));
    EXPECT_THAT(test.log(), testing::Contains(testing::StartsWith("2 ")));
    // The log is examined after all the cases, so this covers passCode, auth_key and the broken
    // JSON alike: names of parameters may be logged, their secret values may not.
    EXPECT_THAT(test.log(), Each(Not(HasSubstr("secret"))));
}

} // namespace
} // namespace poker::foundation
