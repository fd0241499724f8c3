#include "GalleryTheme.h"
#include "Pages.h"
#include "application/Features.h"
#include "controls/View.h"
#include "display/Png.h"
#include "mvc/Context.h"
#include "player/user/UserProfileModel.h"
#include "player/user/UserService.h"
#include "profile/GiftShopTile.h"
#include "profile/window/AchievementsView.h"
#include "profile/window/BlackListView.h"
#include "profile/window/CollectionsView.h"
#include "profile/window/GiftsView.h"
#include "profile/window/OpenedProfilesView.h"
#include "profile/window/PopupUserProfile.h"
#include "profile/window/StatisticsView.h"
#include "profile/window/ZoomPopups.h"
#include "runtime/ProgramFiles.h"

// A player's window, page by page, and what opens from it.
namespace poker::gallery {

namespace {

using namespace player;
using namespace profile;
using controls::RemoteImage;

// The pictures that the local server gives out. Those of the last few are still to come.
std::string served(const std::string& folder, const std::string& name, const char* size = "_150") {
    return programFile("../server/pictures/" + folder + "/" + name + size + ".png").string();
}
void showPictures(GpuStage& stage) {
    static const auto load = [](RemoteImage& image) {
        const std::string file(image.url());
        image.setTexture(std::filesystem::exists(file) ? Texture::fromBitmap(readPng(file)) : nullptr);
    };
    stage.objectAdded.add(unowned([](DisplayObject& added) {
        auto* image = dynamic_cast<RemoteImage*>(&added);
        if (!image) return;
        load(*image);
        image->listen(ControlEvent::CHANGE, unowned([image] { load(*image); }));
    }));
}

template <class P>
P& pageOf(DisplayContainer& group) {
    const std::function<P*(DisplayContainer&)> find = [&](DisplayContainer& in) -> P* {
        if (auto* found = dynamic_cast<P*>(&in)) return found;
        for (std::size_t i = 0; i < in.numChildren(); ++i) {
            auto* inner = dynamic_cast<DisplayContainer*>(in.childAt(i));
            if (P* found = inner ? find(*inner) : nullptr) return found;
        }
        return nullptr;
    };
    return *find(group);
}

Ref<DisplayObject> inTheMiddle(GpuStage& stage, const Ref<Control>& window) {
    showPictures(stage);
    auto all = make<StageGroup>();
    all->add(window, CENTERED);
    return all;
}

Ref<DisplayObject> window(GpuStage& stage, bool isOwn, const std::string& tab,
                          const std::function<void(PopupUserProfile& window)>& fill) {
    auto window = make<PopupUserProfile>();
    if (isOwn) window->addOwnTabs();
    window->showViewByType(tab);
    fill(*window);
    return inTheMiddle(stage, window);
}

// As a list's mediator would fill it once it has its place.
Ref<DisplayObject> gifts(GpuStage& stage) {
    return window(stage, true, "gifts.caption", [](PopupUserProfile& window) {
        std::vector<ReceivedGift> gifts;
        for (const char* name : {"rose", "bouquet", "champagne", "teddyBear", "crown", "dog", "coffee",
                                 "ring", "yacht", "cake", "owl", "still to come", "dice", "heart"}) {
            gifts.push_back({make<UserGiftItemModel>(), served("gifts", name)});
        }
        pageOf<GiftsView>(window).setGifts(gifts);
    });
}
Ref<DisplayObject> noGifts(GpuStage& stage) {
    return window(stage, false, "gifts.caption",
                  [](PopupUserProfile& window) { pageOf<GiftsView>(window).setGifts({}); });
}
Ref<DisplayObject> loading(GpuStage& stage) {
    return window(stage, false, "achievements.caption",
                  [](PopupUserProfile& window) { pageOf<AchievementsView>(window).setShowLoadingBar(true); });
}
Ref<DisplayObject> failed(GpuStage& stage) {
    return window(stage, false, "collections.caption",
                  [](PopupUserProfile& window) { window.showEmptyContent(phrase("popups.loadError")); });
}

Ref<AchievementsBundle> achievement(const std::string& type, int levels, double progress) {
    const auto made = make<AchievementTypeModel>();
    made->type = type;
    for (int i = 1; i <= levels; ++i) {
        const auto level = make<AchievementModel>();
        level->progressId = levels == 1 ? 0 : i;
        level->description = "common.achievements.description." + type + (levels == 1 ? ".id0" : ".id1");
        level->captionTag = "common.achievements.caption." + type;
        level->goalCount = levels == 1 ? 1 : 25 * std::pow(10, i - 1);
        level->reward = {make<Currency>(CurrencyType::CHIPS, 12500), make<Currency>(CurrencyType::COINS, 4)};
        made->achievements.push_back(level);
    }
    const auto bundle = make<AchievementsBundle>(made);
    bundle->setProgress(progress);
    return bundle;
}
Ref<DisplayObject> achievements(GpuStage& stage) {
    return window(stage, true, "achievements.caption", [](PopupUserProfile& window) {
        std::vector<ShownAchievement> shown;
        for (const auto& [type, levels, progress] : {std::tuple{"typeVictoryTaste", 4, 137.0},
                                                     {"typeFirstBlood", 1, 1.0},
                                                     {"typeOnePair", 3, 0.0},
                                                     {"typeAllInWin", 4, 1.0},
                                                     {"typeCollector", 3, 2000.0}}) {
            shown.push_back({achievement(type, levels, progress), served("achievements", type)});
        }
        pageOf<AchievementsView>(window).setAchievements(shown);
    });
}

Ref<CollectionModel> collection(const std::string& name, const std::vector<std::string>& items,
                                const std::vector<unsigned>& amounts) {
    const auto made = make<CollectionModel>();
    made->nameLocaleId = "common.collections." + name;
    made->currency = make<Currency>(CurrencyType::COINS, 5);
    for (std::size_t i = 0; i < items.size(); ++i) {
        made->items.push_back(make<CollectionItemModel>());
        made->items.back()->name = made->items.back()->itemIconURL = items[i];
        made->items.back()->amount = amounts[i];
    }
    return made;
}
struct RowFiller final : controls::BaseItemRendererDataProvider {
    explicit RowFiller(bool isOfOwnPlayer) : isOwn(isOfOwnPlayer) {}
    void setRenderer(ListItemRenderer& filled) override {
        row = &dynamic_cast<CollectionViewListItemRenderer&>(filled);
    }
    void commitData(const Any& data) override {
        const CollectionModel& shown = *data.get<OwnedCollection>().collectionModel;
        row->setModel(shown);
        for (std::size_t i = 0; i < shown.items.size(); ++i)
            row->setPicture(i, served("collections", std::string(shown.items[i]->itemIconURL)));
        row->setInfoShown(isOwn);
        row->setExchangeShown(isOwn && shown.isAllCollected());
    }
    CollectionViewListItemRenderer* row = nullptr;
    bool isOwn;
};
Ref<DisplayObject> collections(GpuStage& stage, bool isOwn) {
    return window(stage, isOwn, "collections.caption", [isOwn](PopupUserProfile& window) {
        auto& page = pageOf<CollectionsView>(window);
        page.setCollectionItemRendererDataProviderFactory(
            [isOwn](std::string_view) -> Ref<controls::IItemRendererDataProvider> {
                return make<RowFiller>(isOwn);
            });
        page.setCollections(
            {collection("seafarer", {"anchor", "compass", "shell", "octopus", "sailboat"}, {2, 1, 1, 3, 1}),
             collection("band", {"guitar", "violin", "trumpet", "drum", "microphone"}, {0, 1, 0, 12, 0}),
             collection("space", {"rocket", "planet", "comet", "telescope", "alien"}, {0, 0, 0, 0, 0})},
            nullptr);
    });
}

Ref<DisplayObject> reward(GpuStage& stage) {
    // Asked for once the row is there.
    struct Asked final : StageGroup {
        void draw() override {
            StageGroup::draw();
            if (isAsked) return;
            ListItemRenderer* row = pageOf<CollectionsView>(*this).list().rowAt(0);
            if (!row) return invalidate(DATA);
            isAsked = true;
            pageOf<Button>(*row).raiseBubbling(ControlEvent::TRIGGERED);
        }
        bool isAsked = false;
    };
    auto asked = make<Asked>();
    asked->addChild(collections(stage, true));
    return asked;
}

Ref<DisplayObject> openedProfiles(GpuStage& stage) {
    return window(stage, true, "openedProfiles.caption", [](PopupUserProfile& window) {
        pageOf<OpenedProfilesView>(window).setModel(
            {{"1", "Anna"}, {"2", "Константин Константинопольский"}},
            {{"3", "Çağla"}, {"4", "WWWWWWWWWWWWWWWWWWWWWWW"}, {"5", "Bob"}, {"6", "Zoë"}});
    });
}
Ref<DisplayObject> blackList(GpuStage& stage) {
    static Context context;
    static const auto looks = [] {
        const auto logs = make<LogManager>();
        context.injector().map<ILogger>().toProvider(
            [logs](Injector&, TypeId) { return logs->createLogger("gallery"); });
        return application::wireFeatures(context);
    }();
    return window(stage, true, "blackList.caption", [](PopupUserProfile& window) {
        std::vector<Ref<chat::UserChatModel>> users;
        for (const char* name : {"Anna", "Константин Константинопольский", "Çağla"}) {
            const auto user = context.get<UserService>()->getOrCreateUserBaseModel(name);
            user->profile().nickName.set(name);
            users.push_back(make<chat::UserChatModel>(user));
        }
        pageOf<BlackListView>(window).setModel(users);
    });
}

Ref<DisplayObject> statistics(GpuStage&) {
    auto all = make<StageGroup>();
    auto known = all->add(make<StatisticsView>(), {.left = 20, .top = 20, .width = 300, .height = 340});
    known->addOrUpdateVipStatus(
        phrase("popups.userProfilePopup.profile.statistic.vipExpirationTime", "31.12.2026 23:59"));
    known->updateStatusGifts(phrase("common.userStatuses.expert"));
    known->updatePopularity(1500);
    known->updateGamesPlayed(123456);
    known->updateWinPercent(66);
    known->updateBestCombo(phrase("common.cardCombinations.fullHouse"));
    known->updateMaxWin(12345678901);
    all->add(make<StatisticsView>(), {.left = 20, .after = known, .top = 20, .width = 300, .height = 340});
    return all;
}

// As the shop's page shows them.
Ref<DisplayObject> shop(GpuStage& stage) {
    const auto gifts = make<Items<OfferedGift>>();
    for (const char* name : {"rose", "watch", "diamond", "balloon", "car", "still to come"}) {
        const auto gift = make<GiftItemModel>();
        gift->vip = gifts->length() % 3 == 1;
        gift->currency = make<Currency>(gift->vip ? CurrencyType::COINS : CurrencyType::CHIPS, 12500);
        gifts->add({gift, served("gifts", name)});
    }
    auto list = make<controls::CustomList>();
    list->setSize(340, 270);
    list->setArrangement({.columns = 4});
    showRows<GiftShopViewListItemRenderer>(*list, gifts, [](auto& tile) { tile.setHeight(90); });
    return inTheMiddle(stage, list);
}

Ref<DisplayObject> zoomedAchievement(GpuStage& stage, double progress) {
    auto popup = make<PopupAchievementItemView>();
    popup->setAchievement(*achievement("typeStraightFlush", 4, progress));
    popup->setPicture(served("achievements", "typeStraightFlush", "_256"));
    return inTheMiddle(stage, popup);
}
Ref<DisplayObject> zoomedItem(GpuStage& stage) {
    auto popup = make<PopupCollectionItemView>();
    popup->setTitle(phrase("common.collectionItems.octopus"));
    popup->setAmount(3);
    popup->setPicture(served("collections", "octopus", "_256"));
    return inTheMiddle(stage, popup);
}
Ref<DisplayObject> screenshot(GpuStage& stage) {
    auto popup = make<PopupScreenshotView>();
    popup->setTitle(phrase("view.gameSidePanel.screenshot"));
    popup->setTexture(Texture::fromBitmap(readPng(served("gifts", "yacht", "_300"))));
    return inTheMiddle(stage, popup);
}

// Each in another language: their words differ in length.
constexpr struct {
    const char* name;
    const char* language;
    Ref<DisplayObject> (*build)(GpuStage& stage);
} PAGES[] = {
    {"gifts", "fr", gifts},
    {"no-gifts", "it", noGifts},
    {"loading", "tr", loading},
    {"failed", "de", failed},
    {"achievements", "en", achievements},
    {"collections", "ru", [](GpuStage& stage) { return collections(stage, true); }},
    {"collections-another", "es", [](GpuStage& stage) { return collections(stage, false); }},
    {"reward", "fr", reward},
    {"openedProfiles", "de", openedProfiles},
    {"blackList", "fr", blackList},
    {"statistics", "ru", statistics},
    {"achievement", "es", [](GpuStage& stage) { return zoomedAchievement(stage, 137); }},
    {"achievement-complete", "tr", [](GpuStage& stage) { return zoomedAchievement(stage, 1e6); }},
    {"shop", "en", shop},
    {"item", "it", zoomedItem},
    {"screenshot", "en", screenshot},
};

const bool isAdded = addPages([] {
    std::vector<Page> all;
    for (const auto& [name, language, build] : PAGES) {
        all.push_back({std::string("profile-") + name, [language = language, build = build](GpuStage& stage) {
                           speak(language);
                           return build(stage);
                       }});
    }
    return all;
});

} // namespace

} // namespace poker::gallery
