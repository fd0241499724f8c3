#include "PageOf.h"
#include "Pages.h"
#include "Program.h"
#include "controls/View.h"
#include "display/Png.h"
#include "player/tops/UserTopModel.h"
#include "player/user/UserFriendsModel.h"
#include "profile/tops/PopupTopView.h"
#include "profile/window/AchievementsView.h"
#include "profile/window/BlackListView.h"
#include "profile/window/CollectionsView.h"
#include "profile/window/FriendRow.h"
#include "profile/window/FriendsView.h"
#include "profile/window/FriendshipPopups.h"
#include "profile/window/GiftsView.h"
#include "profile/window/OpenedProfilesView.h"
#include "profile/window/PopupUnlockUserSocialView.h"
#include "profile/window/PopupUserProfile.h"
#include "profile/window/ProfileView.h"
#include "profile/window/StatisticsView.h"
#include "profile/window/ZoomPopups.h"
#include "runtime/ProgramFiles.h"

// A player's window, page by page, and what opens from it.
namespace poker::gallery {

namespace {

using namespace player;
using namespace profile;

Ref<DisplayObject> window(bool isOwn, const std::string& tab,
                          const std::function<void(PopupUserProfile& window)>& fill) {
    auto window = make<PopupUserProfile>();
    if (isOwn) window->addOwnTabs();
    window->showViewByType(tab);
    fill(*window);
    return inTheMiddle(window);
}

// As a list's mediator would fill it once it has its place.
Ref<DisplayObject> gifts() {
    return window(true, "gifts.caption", [](PopupUserProfile& window) {
        std::vector<ReceivedGift> gifts;
        for (const char* name : {"rose", "bouquet", "champagne", "teddyBear", "crown", "dog", "coffee",
                                 "ring", "yacht", "cake", "owl", "still to come", "dice", "heart"}) {
            gifts.push_back({make<UserGiftItemModel>(), Program::get().served("gifts", name)});
        }
        pageOf<GiftsView>(window).setGifts(gifts);
    });
}
Ref<DisplayObject> noGifts() {
    return window(false, "gifts.caption",
                  [](PopupUserProfile& window) { pageOf<GiftsView>(window).setGifts({}); });
}
Ref<DisplayObject> loading() {
    return window(false, "achievements.caption",
                  [](PopupUserProfile& window) { pageOf<AchievementsView>(window).setShowLoadingBar(true); });
}
Ref<DisplayObject> failed() {
    return window(false, "collections.caption",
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
Ref<DisplayObject> achievements() {
    return window(true, "achievements.caption", [](PopupUserProfile& window) {
        std::vector<ShownAchievement> shown;
        for (const auto& [type, levels, progress] : {std::tuple{"typeVictoryTaste", 4, 137.0},
                                                     {"typeFirstBlood", 1, 1.0},
                                                     {"typeOnePair", 3, 0.0},
                                                     {"typeAllInWin", 4, 1.0},
                                                     {"typeCollector", 3, 2000.0}}) {
            shown.push_back(
                {achievement(type, levels, progress), Program::get().served("achievements", type)});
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
struct RowFiller final : BaseItemRendererDataProvider<CollectionViewListItemRenderer> {
    explicit RowFiller(bool isOfOwnPlayer) : isOwn(isOfOwnPlayer) {}
    void show() override {
        const CollectionModel& shown = *item().collectionModel;
        row().setModel(shown);
        for (std::size_t i = 0; i < shown.items.size(); ++i)
            row().setPicture(i,
                             Program::get().served("collections", std::string(shown.items[i]->itemIconURL)));
        row().setInfoShown(isOwn);
        row().setExchangeShown(isOwn && shown.isAllCollected());
    }
    bool isOwn;
};
Ref<DisplayObject> collections(bool isOwn) {
    return window(isOwn, "collections.caption", [isOwn](PopupUserProfile& window) {
        auto& page = pageOf<CollectionsView>(window);
        page.list().setItemRendererDataProviderFactory([isOwn](auto) { return make<RowFiller>(isOwn); });
        page.setCollections(
            {collection("seafarer", {"anchor", "compass", "shell", "octopus", "sailboat"}, {2, 1, 1, 3, 1}),
             collection("band", {"guitar", "violin", "trumpet", "drum", "microphone"}, {0, 1, 0, 12, 0}),
             collection("space", {"rocket", "planet", "comet", "telescope", "alien"}, {0, 0, 0, 0, 0})},
            nullptr);
    });
}

Ref<DisplayObject> reward() {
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
    asked->addChild(collections(true));
    return asked;
}

Ref<DisplayObject> openedProfiles() {
    return window(true, "openedProfiles.caption", [](PopupUserProfile& window) {
        pageOf<OpenedProfilesView>(window).setModel(
            {{"1", "Anna"}, {"2", "Константин Константинопольский"}},
            {{"3", "Çağla"}, {"4", "WWWWWWWWWWWWWWWWWWWWWWW"}, {"5", "Bob"}, {"6", "Zoë"}});
    });
}
// Each has a face of his own; the first has none.
std::vector<Ref<UserBaseModel>> players(std::initializer_list<const char*> names) {
    std::vector<Ref<UserBaseModel>> all;
    for (const char* name : names) {
        const auto number = static_cast<int>(all.size());
        all.push_back(Program::get().user(name, 12 * number, number));
    }
    return all;
}

Ref<DisplayObject> blackList() {
    return window(true, "blackList.caption", [](PopupUserProfile& window) {
        std::vector<Ref<chat::UserChatModel>> users;
        for (const auto& user : players({"Anna", "Константин Константинопольский", "Çağla"}))
            users.push_back(make<chat::UserChatModel>(user));
        pageOf<BlackListView>(window).setModel(users);
    });
}

void fillProfile(ProfileView& page) {
    page.setLevelProgress(120, 400);
    page.setChipsAmount(1234567890);
    page.setCoinsAmount(12500);
    StatisticsView& known = page.statistics();
    known.updateStatusGifts(phrase("common.userStatuses.expert"));
    known.updatePopularity(1500);
    known.updateGamesPlayed(123456);
    known.updateWinPercent(66);
    known.updateBestCombo(phrase("common.cardCombinations.straightFlush"));
    known.updateMaxWin(12345678901);
}
Ref<DisplayObject> ownProfile() {
    return window(true, "profile.caption", [](PopupUserProfile& window) {
        auto& page = pageOf<ProfileView>(window);
        fillProfile(page);
        page.initButtons({ProfileView::BUTTON_SHOW_GIFTS_SHOP});
        page.setAvailableRespects(12345);
        page.setMessagesAmount(12345);
        page.setOnlineStatus();
        page.statistics().addOrUpdateVipStatus(
            phrase("popups.userProfilePopup.profile.statistic.vipExpirationTime", "31.12.2026 23:59"));
        page.setUserAvatar(Program::get().user("WWWWWWWWWWWWWWWWWWWW", 137, 12));
    });
}
Ref<DisplayObject> strangersProfile() {
    return window(false, "profile.caption", [](PopupUserProfile& window) {
        auto& page = pageOf<ProfileView>(window);
        fillProfile(page);
        page.setButtonFriendToTableShown(false);
        page.setOfflineStatus();
        page.setUserAvatar(Program::get().user("Anna", 7, 3));
    });
}
Ref<DisplayObject> friendsProfile() {
    return window(false, "profile.caption", [](PopupUserProfile& window) {
        auto& page = pageOf<ProfileView>(window);
        fillProfile(page);
        page.setButtonFriendStateRemove();
        page.setSocialLinkButton("FB");
        page.setButtonEnabled(ProfileView::BUTTON_MESSAGE, false);
        page.setSitsBoardStatus("Санкт-Петербург — Константинополь", 12500);
        page.statistics().addOrUpdateVipStatus(phrase("popups.userProfilePopup.profile.statistic.vipActive"));
        page.setUserAvatar(Program::get().user("Константин Константинопольский", 42, 5));
    });
}
Ref<DisplayObject> loadingProfile() {
    return window(false, "profile.caption",
                  [](PopupUserProfile& window) { pageOf<ProfileView>(window).setShowLoadingBar(true); });
}

// Each friend somewhere else.
struct FriendFiller final : BaseItemRendererDataProvider<FriendViewListItemRenderer> {
    explicit FriendFiller(int firstPlace) : first(firstPlace) {}
    void show() override {
        if (first == 0) row().addButtonInviteFriend(); // the others as on a phone
        const int place = first + row().index();
        row().setEnabledJoinToButton(place < 2);
        switch (place) {
            case 0: row().setRegularBoardInfo("Lisboa", 50); break;
            case 1: row().setTourneyBoardInfo("Санкт-Петербург — Константинополь", 12500000); break;
            case 2: row().setOnlineStatus(); break;
            case 3: row().setOfflineStatus(); break;
            default: row().setNotFriendStatus();
        }
        row().setAvatarModel(item()->userModel());
    }
    int first;
};
Ref<DisplayObject> friends(int first) {
    return window(true, FriendsView::CAPTION, [first](PopupUserProfile& window) {
        auto& page = pageOf<FriendsView>(window);
        page.list().setItemRendererDataProviderFactory([first](auto) { return make<FriendFiller>(first); });
        Friends all;
        for (const auto& user : players(
                 {"Anna", "Константин Константинопольский", "Çağla", "WWWWWWWWWWWWWWWWWWWW", "Bob", "Zoë"}))
            all.push_back(make<UserFriendModel>(user));
        page.setFriends(all);
    });
}
Ref<DisplayObject> noFriends() {
    return window(true, FriendsView::CAPTION, [](PopupUserProfile& window) {
        window.showEmptyContent(phrase("popups.userProfilePopup.friends.empty"));
    });
}

// As its provider fills a row.
struct TopFiller final : BaseItemRendererDataProvider<TopViewListItemRenderer> {
    void show() override {
        row().setAvatarModel(item().userModel->userModel());
        row().setButtonEnabled(TopViewListItemRenderer::SEND_RESPECT, row().index() != 1);
        row().setButtonEnabled(TopViewListItemRenderer::SEND_PRIVATE_MESSAGE, row().index() != 1);
    }
};
Ref<DisplayObject> tops(bool isRespects) {
    auto window = make<PopupTopView>();
    window->setTitle(phrase("popups.topDate.caption"));
    window->setSidePanelSelectedIndex(isRespects);
    window->list().setItemRendererDataProviderFactory([](auto) { return make<TopFiller>(); });
    TopUsers users;
    double gain = isRespects ? 1284 : 98'765'432'100;
    for (const auto& user :
         players({"Anna", "Константин Константинопольский", "Bo", "Wolfeschlegelstein", "Eve"})) {
        users.push_back(make<UserTopModel>(user, gain));
        gain = std::floor(gain / 7);
    }
    window->setModel(users);
    return inTheMiddle(window);
}
Ref<DisplayObject> topsFailed() {
    auto window = make<PopupTopView>();
    window->setTitle(phrase("popups.topDate.caption"));
    window->showEmptyContent(phrase("popups.loadError"));
    return inTheMiddle(window);
}

Ref<DisplayObject> addFriend() {
    auto popup = make<PopupAddFriendView>();
    popup->setTitle(phrase("popups.editFriendsList.addFriend.caption"));
    popup->setUserAvatar(Program::get().user("Константин Константинопольский", 42, 5));
    return inTheMiddle(popup);
}
Ref<DisplayObject> removeFriend() {
    auto popup = make<PopupRemoveFriendView>();
    popup->setTitle(phrase("popups.editFriendsList.removeFriend.caption"));
    popup->setFriendNickName("Константин Константинопольский");
    popup->setUserAvatar(Program::get().user("Константин Константинопольский", 42, 5));
    return inTheMiddle(popup);
}
enum class Unlock { PAID, FREE, TOO_DEAR };
Ref<DisplayObject> unlock(Unlock way) {
    auto popup = make<PopupUnlockUserSocialView>();
    popup->setTitle(phrase("popups.unlockUserSocial.caption"));
    way == Unlock::FREE ? popup->showUnlockFree() : popup->showUnlockPrice(4);
    way == Unlock::TOO_DEAR ? popup->showBuyButton() : popup->showUnlockButton();
    popup->loadAvatar(Program::get().user("Anna", 7, 3));
    return inTheMiddle(popup);
}

Ref<DisplayObject> statistics() {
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

Ref<DisplayObject> zoomedAchievement(double progress) {
    auto popup = make<PopupAchievementItemView>();
    popup->setAchievement(*achievement("typeStraightFlush", 4, progress));
    popup->setPicture(Program::get().served("achievements", "typeStraightFlush", "_256"));
    return inTheMiddle(popup);
}
Ref<DisplayObject> zoomedItem() {
    auto popup = make<PopupCollectionItemView>();
    popup->setTitle(phrase("common.collectionItems.octopus"));
    popup->setAmount(3);
    popup->setPicture(Program::get().served("collections", "octopus", "_256"));
    return inTheMiddle(popup);
}
Ref<DisplayObject> screenshot() {
    auto popup = make<PopupScreenshotView>();
    popup->setTitle(phrase("view.gameSidePanel.screenshot"));
    popup->setTexture(
        Texture::fromBitmap(readPng(programFile("../server/pictures/gifts/yacht_300.png").string())));
    return inTheMiddle(popup);
}

// Each in another language: their words differ in length.
const bool isAdded = addPages([] {
    return std::vector<Page>{{"profile-own", ownProfile, "de"},
                             {"profile-stranger", strangersProfile, "fr"},
                             {"profile-friend", friendsProfile, "ru"},
                             {"profile-loading-profile", loadingProfile, "tr"},
                             {"profile-friends", [] { return friends(0); }, "ru"},
                             {"profile-friends-end", [] { return friends(2); }, "tr"},
                             {"profile-no-friends", noFriends, "es"},
                             {"profile-add-friend", addFriend, "de"},
                             {"profile-remove-friend", removeFriend, "fr"},
                             {"profile-tops", [] { return tops(false); }, "de"},
                             {"profile-tops-respects", [] { return tops(true); }, "ru"},
                             {"profile-tops-failed", topsFailed, "tr"},
                             {"profile-unlock", [] { return unlock(Unlock::PAID); }, "de"},
                             {"profile-unlock-free", [] { return unlock(Unlock::FREE); }, "ru"},
                             {"profile-unlock-buy", [] { return unlock(Unlock::TOO_DEAR); }, "it"},
                             {"profile-gifts", gifts, "fr"},
                             {"profile-no-gifts", noGifts, "it"},
                             {"profile-loading", loading, "tr"},
                             {"profile-failed", failed, "de"},
                             {"profile-achievements", achievements, "en"},
                             {"profile-collections", [] { return collections(true); }, "ru"},
                             {"profile-collections-another", [] { return collections(false); }, "es"},
                             {"profile-reward", reward, "fr"},
                             {"profile-openedProfiles", openedProfiles, "de"},
                             {"profile-blackList", blackList, "fr"},
                             {"profile-statistics", statistics, "ru"},
                             {"profile-achievement", [] { return zoomedAchievement(137); }, "es"},
                             {"profile-achievement-complete", [] { return zoomedAchievement(1e6); }, "tr"},
                             {"profile-item", zoomedItem, "it"},
                             {"profile-screenshot", screenshot, "en"}};
});

} // namespace

} // namespace poker::gallery
