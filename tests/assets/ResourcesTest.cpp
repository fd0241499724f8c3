#include <gtest/gtest.h>

#include <filesystem>

#include "assets/AssetUtil.h"
#include "assets/locales/DeviceService.h"
#include "assets/locales/LocaleCommands.h"
#include "assets/resources/BundleCommands.h"
#include "assets/resources/ResourceService.h"
#include "assets/resources/ResourcesModel.h"
#include "bonus/MiniGamesPictures.h"
#include "display/Png.h"
#include "foundation/errors/StartupErrors.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/locale/LocaleUtil.h"
#include "foundation/properties/ApplicationProperties.h"
#include "foundation/settings/SettingsManager.h"
#include "popup/IPromptManager.h"
#include "runtime/Capabilities.h"
#include "runtime/Files.h"
#include "support/FullDisk.h"
#include "support/TestContext.h"

using namespace poker;
using namespace poker::assets;
using foundation::ApplicationEvent;
using foundation::AssetsError;

namespace {

struct Resources : testing::Test {
    Resources() {
        Injector& to = test.injector();
        to.map<AssetUtil>().toValue(assets);
        to.map<ResourcesModel>().toSingleton();
        to.map<ResourceService>().toSingleton();
        to.map<DeviceService>().toSingleton();
        to.map<foundation::ApplicationProperties>().toSingleton();
        to.map<foundation::SettingsManager>().toSingleton();
        to.map<foundation::ILocaleUtil>().toSingleton<foundation::LocaleUtil>();
        assets->setScaleFactor(2);
    }
    // The id of the error, 0 after a success, -1 without an error.
    template <class Step, class... Payloads>
    int run(Payloads&&... payloads) {
        int result = -2;
        const auto macro = test.injector().create<foundation::SequenceMacro>();
        macro->setAtomic(false);
        macro->add<Step>().withPayloads(std::forward<Payloads>(payloads)...);
        macro->registerCompleteCallback(unowned([&](bool isSuccessful, const Any& data) {
            const auto error = data.object<Error>();
            result = isSuccessful ? 0 : error ? error->errorID() : -1;
        }));
        macro->run();
        EXPECT_TRUE(test.loop.waitFor([&] { return result != -2; }));
        return result;
    }
    void prepare() {
        ASSERT_EQ(run<PrepareResourceDirectoryCommand>(), 0);
        ASSERT_EQ(run<GetResourceConfigCommand>(), 0);
    }
    std::filesystem::path cached(const std::string& path) {
        return Folders::current().storage / "res" / path;
    }

    TestContext test;
    Ref<AssetUtil> assets = make<AssetUtil>();
};

TEST(AssetUtil, picturesAreLargeEnoughForTheWholeScreen) {
    for (const auto& [height, factor] :
         {std::pair{320, 1}, {480, 2}, {640, 2}, {641, 3}, {1080, 3}, {2160, 3}})
        EXPECT_EQ(AssetUtil::calculateScaleFactor(height), factor) << height;
}

TEST_F(Resources, theMainBundleComesFromThePackThroughTheCache) {
    prepare();
    std::vector<double> progress;
    EXPECT_EQ(run<LoadMainBundleCommand>(payload(Callback<double>(unowned([&](double share) {
                                             progress.push_back(share);
                                         }))).withName("onProgressCallback")),
              0);
    EXPECT_EQ(progress, (std::vector<double>{0.125, 0.25, 0.375, 0.5, 0.625, 0.75, 0.875, 1}));
    const Ref<Texture> button = assets->getTexture("button_up_skin");
    EXPECT_EQ(button->width(), 40);
    EXPECT_EQ(button->scale(), 2);
    EXPECT_THROW(assets->getTexture("nothing"), Error);

    // What is cached well is left alone, whatever else has changed; what isn't is copied again.
    const auto sheet = cached("texture/2x/main.png");
    const auto written = std::filesystem::last_write_time(sheet);
    writeFile(cached("texture/2x/main.xml"), "damaged", Readable::BY_ALL);
    assets->removeTextureAtlas("main");
    progress.clear();
    EXPECT_EQ(run<LoadMainBundleCommand>(), 0);
    EXPECT_TRUE(assets->hasTextureAtlas("main"));
    EXPECT_EQ(std::filesystem::last_write_time(sheet), written);
    EXPECT_GT(std::filesystem::file_size(cached("texture/2x/main.xml")), 100u);
}

TEST_F(Resources, aDamagedAtlasOfTheRightLengthIsReplaced) {
    prepare();
    ASSERT_EQ(run<LoadMainBundleCommand>(), 0);
    const auto sheet = cached("texture/2x/main.png");
    const std::string whole = *readFile(sheet);
    writeFile(sheet, std::string(whole.size(), 'x'), Readable::BY_ALL);
    for (int start = 0; start < 2; ++start) {
        assets->removeTextureAtlas("main");
        EXPECT_EQ(run<LoadMainBundleCommand>(), 0);
        EXPECT_TRUE(assets->hasTextureAtlas("main"));
    }
    EXPECT_EQ(*readFile(sheet), whole);
}

TEST_F(Resources, aFileThatCantBeWrittenEndsTheLoad) {
    prepare();
    makeFolder(cached("texture/2x/main.png") / "in the way");
    EXPECT_EQ(run<LoadMainBundleCommand>(), AssetsError::ASSETS_LOAD_ERROR);
    // The lobby opens all the same.
    makeFolder(cached("texture/2x/lobby.png") / "in the way");
    EXPECT_EQ(run<LoadLobbyAssetsCommand>(), -1);
    EXPECT_TRUE(assets->hasTexture("WebCam_button"));
}

TEST_F(Resources, theLobbyAndTheMiniGamesGoButWhatTheMainBundleNeedsStays) {
    prepare();
    ASSERT_EQ(run<LoadMainBundleCommand>(), 0);
    const Ref<Texture> market = assets->getTexture("market");
    for (int visit = 0; visit < 2; ++visit) {
        EXPECT_EQ(run<LoadLobbyAssetsCommand>(), 0);
        EXPECT_EQ(run<LoadMiniGamesAssetsCommand>(), 0);
        EXPECT_NO_THROW(assets->getTexture("WebCam_button"));
        EXPECT_NO_THROW(assets->getTexture("wheelOfFortune_spinBtnDefault"));
        EXPECT_EQ(assets->getTexture("market"), market); // not loaded again

        test.commands().run<DisposeLobbyAssets>();
        test.commands().run<DisposeMiniGamesAssetsCommand>();
        for (const char* gone : {"lobby", "miniGames"}) {
            EXPECT_FALSE(assets->hasTextureAtlas(gone));
            EXPECT_FALSE(assets->hasTexture(gone));
        }
        EXPECT_NO_THROW(assets->getTexture("radioButtonDiamondOnSkin"));
    }
}

TEST_F(Resources, theBonusGamesPicturesStayWhileAnyWindowShowsThem) {
    prepare();
    const auto pictures = test.injector().create<bonus::MiniGamesPictures>();
    int loaded = 0;
    const auto use = [&] { return pictures->use(unowned([&] { ++loaded; })); };
    const auto has = [&] { return assets->hasTextureAtlas("miniGames"); };
    Ref<Object> games = use();
    ASSERT_TRUE(test.loop.waitFor([&] { return loaded == 1; }));
    EXPECT_TRUE(has());
    Ref<Object> daily = use();
    games = nullptr;
    ASSERT_TRUE(test.loop.waitFor([&] { return loaded == 2; }));
    EXPECT_TRUE(has());
    daily = nullptr;
    EXPECT_FALSE(has());
    use(); // closed before they are there
    ASSERT_TRUE(test.loop.waitFor([&] { return loaded == 3; }));
    EXPECT_FALSE(has());
}

TEST_F(Resources, aDamagedFileIsToldAndTheOthersLoad) {
    const auto picture = Folders::current().storage / "dot.png";
    makeFolder(picture.parent_path());
    writePng(picture, Bitmap(100, 50));
    const auto truncated = Folders::current().storage / "truncated.png";
    writeFile(truncated, readFile(picture)->substr(0, 60), Readable::BY_ALL);
    EXPECT_THROW(assets->getScale9Image("dot"), Error);
    assets->enqueue("truncated", truncated);
    assets->enqueue("dot", picture);
    std::vector<std::string> errors;
    bool isComplete = false;
    assets->loadQueue(
        Callback<ResourceManager&>(unowned([&] { isComplete = true; })),
        Callback<const std::string&>(unowned([&](const std::string& error) { errors.push_back(error); })));
    ASSERT_TRUE(test.loop.waitFor([&] { return isComplete; }));
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_NE(errors[0].find("truncated.png"), std::string::npos) << errors[0];
    EXPECT_FALSE(assets->hasTexture("truncated"));
    EXPECT_EQ(assets->getDefaultScale9Rect("dot"), (Rectangle{20, 10, 10, 5}));
}

TEST_F(Resources, aCacheThatCantBeWrittenIsTold) {
    writeFile(Folders::current().storage / "res", "a file where the folder should be", Readable::BY_ALL);
    EXPECT_EQ(run<PrepareResourceDirectoryCommand>(), AssetsError::PREPARE_ASSETS_DIR);
    removeFile(Folders::current().storage / "res");
    prepare();
    EXPECT_EQ(run<CheckSpaceAvailableCommand>(), 0);
    test.injector().get<ResourcesModel>()->setResourceConfig({{.size = 1e18}});
    EXPECT_EQ(run<CheckSpaceAvailableCommand>(), AssetsError::CHECK_SPACE_AVAILABLE);
}

TEST_F(Resources, theLanguageChangesOnlyWhenItsTextsAreThere) {
    struct Prompts : Object, popup::IPromptManager {
        void showPrompt(const std::string& text, const std::string&) override { shown = text; }
        std::string shown;
    };
    const auto prompts = make<Prompts>();
    test.injector().map<popup::IPromptManager>().toValue(prompts);
    Capabilities::current().languages = {"de-AT", "en"};
    prepare();
    test.commands().run<BootstrapLoadPreloaderLocaleCommand>();
    const auto device = test.injector().get<DeviceService>();
    const auto locale = test.injector().get<foundation::ILocaleUtil>();
    EXPECT_EQ(device->currentLocaleCode(), "de");
    EXPECT_EQ(locale->getPhrase("loading", 7), "Laden ... 7 %");

    test.events().map(ApplicationEvent::CHANGE_LANGUAGE).toCommand<ChangeLanguageCommand>();
    int changes = 0;
    test.bus().listen(ApplicationEvent::ON_LANGUAGE_CHANGED, unowned([&] { ++changes; }));
    const auto change = [&](const char* code) {
        test.bus().raise(ApplicationEvent::CHANGE_LANGUAGE, {.localeCode = code});
    };
    // Damaged, though as long as it should be: it is made good.
    const Resource& french =
        *test.injector().get<ResourcesModel>()->getResourceConfigByPath("Locale_fr", true);
    writeFile(cached(std::string(french.path)), std::string(static_cast<std::size_t>(french.size), '<'),
              Readable::BY_ALL);
    change("fr");
    EXPECT_TRUE(test.loop.waitFor([&] { return changes == 1; }));
    EXPECT_EQ(locale->getPhrase("popups.technicalWorks.closeButton"), "D’accord");
    EXPECT_EQ(device->currentLocaleCode(), "fr");

    {
        // The same while the disk is full.
        const Resource& spanish =
            *test.injector().get<ResourcesModel>()->getResourceConfigByPath("Locale_es", true);
        writeFile(cached(std::string(spanish.path)), std::string(static_cast<std::size_t>(spanish.size), '<'),
                  Readable::BY_ALL);
        const FullDisk disk;
        change("es");
        EXPECT_TRUE(test.loop.waitFor([&] { return changes == 2; }));
        EXPECT_EQ(device->currentLocaleCode(), "es");
    }
    change("fr");
    EXPECT_TRUE(test.loop.waitFor([&] { return changes == 3; }));

    change("pt");
    EXPECT_FALSE(prompts->shown.empty());
    EXPECT_EQ(device->currentLocaleCode(), "fr");
    EXPECT_EQ(test.injector().get<foundation::SettingsManager>()->getSettingValue(
                  foundation::SettingName::LANGUAGE),
              "fr");
    Capabilities::current().languages.clear();
}

} // namespace
