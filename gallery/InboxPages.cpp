/*
 * Fills the program's notification service and the results of a made-up game, and shows them in
 * the windows of the inbox or laid out item by item. The function program prepares the shared
 * Program once; items empties the service and fills it again on each call, so pages opened one
 * after the other start alike. The windows run with their mediators, whereas allItems builds its
 * views directly from the list. The service is therefore filled before a window is made.
 */
#include "GalleryTheme.h"
#include "Pages.h"
#include "Program.h"
#include "chat/NotificationPrivateMessage.h"
#include "foundation/events/ApplicationEvent.h"
#include "game/PokerGameModel.h"
#include "game/ResultService.h"
#include "inbox/Informers.h"
#include "inbox/NotificationsView.h"
#include "inbox/ReportsView.h"
#include "player/achievements/NotificationNewAchievement.h"
#include "player/achievements/UserAchievements.h"
#include "player/collections/CollectionNotifications.h"
#include "player/currencies/NotificationObtainCurrency.h"
#include "player/friends/FriendNotifications.h"
#include "player/gifts/NotificationGiftReceived.h"
#include "player/respects/NotificationRespectReceived.h"
#include "player/user/UserNotifications.h"
#include "social/ISharingManager.h"
#include "social/Posts.h"
#include "social/ShowGuestUserAuthNotificationCommand.h"
#include "social/WallPostEvent.h"
#include "table/TableKinds.h"
#include "table/TourneyKinds.h"
#include "tourney/TourneyNotifications.h"

// The player's inbox with every type of item, and the results of a table.
namespace poker::gallery {

namespace {

using namespace inbox;
using namespace player;
using social::WallPostEvent;

// Accepts an image to share and drops it.
struct Silent final : Object, social::ISharingManager {
    void share(const Ref<social::NotificationShareImage>&) override {}
};

// Where somebody would post everything.
Program& program() {
    // The lambda runs once, at the first call, so that opening more pages doesn't map the manager
    // or add the listeners again.
    static Program& ready = []() -> Program& {
        Program& program = Program::get();
        program.to.map<social::ISharingManager>().toValue(make<Silent>());
        // The listeners do nothing; they are there so that the four post events have somebody
        // listening.
        const auto post = [&](const auto& name) { program.bus->listen(name, unowned([] {})); };
        post(WallPostEvent::POST_NEW_LEVEL);
        post(WallPostEvent::POST_NEW_GIFT);
        post(WallPostEvent::POST_FULL_COLLECTION);
        post(WallPostEvent::POST_VIP_STATUS);
        return program;
    }();
    return ready;
}

// At 33 characters, a trial for the lines that hold a name.
constexpr const char* LONG_NAME = "Wilhelmina Mooreland-Featherstone";

Ref<UserGiftItemModel> gift(int presentId, int visibility) {
    const auto given = make<UserGiftItemModel>();
    given->presentId = presentId;
    given->caption = "teddyBear";
    given->iconUrl = "teddyBear";
    given->visibility = visibility;
    return given;
}

// All twenty; three of them have happened several times.
notifications::NotificationService::List items(Program& program) {
    const auto anna = program.user("Anna", 7, 3);
    const auto friendly = make<UserFriendModel>(program.user(LONG_NAME, 42, 5));
    const auto chips = [](double amount) { return make<Currency>(CurrencyType::CHIPS, amount); };
    const auto coins = make<Currency>(CurrencyType::COINS, 25);

    const auto level = make<LevelConfigModel>();
    level->level = 12;
    // The same reward, 1'500'000 chips and 25 coins, serves the level here and the achievement
    // below.
    level->reward = {chips(1'500'000), coins};
    const auto achievement = make<AchievementModel>();
    achievement->progressId = 3;
    achievement->captionTag = "common.achievements.caption.typeVictoryTaste";
    achievement->description = "common.achievements.description.typeVictoryTaste.id1";
    achievement->goalCount = 5000;
    achievement->reward = level->reward;
    const auto found = make<CollectionItemModel>();
    found->name = "sailboat";
    found->itemIconURL = "sailboat";
    const auto collection = make<CollectionModel>();
    collection->nameLocaleId = "common.collections.seafarer";
    collection->currency = chips(1'500'000);
    const auto tourney = program.to.create<table::TourneyTableModel>();
    tourney->init({.id = 7,
                   .minDeposit = 25'000,
                   .pokerType = "HOLDEM",
                   .gameType = table::GameType::SIT_N_GO,
                   .placesCount = 9,
                   .name = "Evening tourney",
                   .tourneyStatus = table::TourneyStatus::REGISTRATION,
                   .sngType = table::TourneyType::TIME_LIMIT,
                   .prizes = "50,30,20"});

    const auto service = program.to.get<notifications::NotificationService>();
    // The service belongs to the program and outlives a page; without this the notifications of an
    // earlier page would stay in the list.
    service->removeAllNotification();
    service->addNotification<social::NotificationSocialAuthGuest>();
    service->addNotification<social::NotificationShareImage>(Bitmap(4, 4));
    service->addNotification<tourney::NotificationOnGameTourney>(tourney);
    service->addNotification<tourney::NotificationKnockOutPlayer>(friendly->userModel(), 12'345'678);
    service->addNotification<NotificationVIPBonus>();
    service->addNotification<NotificationBuyVIP>();
    service->addNotification<NotificationVisitBonus>(chips(2500));
    service->addNotification<NotificationMobileInstall>(coins);
    service->addNotification<NotificationObtainCurrency>();
    service->addNotification<NotificationNewLevel>(level);
    service->addNotification<NotificationNewAchievement>(achievement);
    service->addNotification<NotificationOnCollectionFull>(collection);
    service->addNotification<NotificationOnCollectionItem>(collection, found);
    service->addNotification<NotificationOurSocialProfileUnlocked>(friendly->userModel());
    service->addNotification<NotificationOnOpenUserSocial>(friendly->userModel());
    service->addNotification<NotificationConfirmedFriendship>(friendly);
    // Twelve respects and three messages from one user are repeated items; the two gifts below
    // differ only in being public or anonymous.
    for (int i = 0; i < 12; ++i)
        service->addNotification<NotificationRespectReceived>(anna);
    for (int i = 0; i < 3; ++i)
        service->addNotification<chat::NotificationPrivateMessage>(anna);
    service->addNotification<NotificationGiftReceived>(anna, gift(1, GIFT_PUBLIC));
    service->addNotification<NotificationGiftReceived>(anna, gift(1, GIFT_ANONYMOUS));
    service->addNotification<NotificationAskOurFriendship>(friendly);
    return service->notifications();
}

// All items at once, at half their size.
Ref<DisplayObject> allItems() {
    // The width before scaling: a column takes 0.5 * 440 = 220 units of the stage, and the next
    // one starts TINY_INDENT further on.
    constexpr double WIDTH = 440;
    constexpr double SCALE = 0.5;
    const auto kinds = program().to.get<InboxItems>();
    const auto all = make<PageGroup>();
    double x = SMALL_INDENT;
    double y = SMALL_INDENT;
    for (const Ref<Notification>& item : items(program())) {
        const auto view = make<ItemView>();
        view->setWidth(WIDTH);
        view->setScale(SCALE);
        ItemContent content = kinds->contentOf(item);
        // Russian and German replace the share button's style; in the other languages the one from
        // contentOf stays.
        if (spokenLanguage() == "ru") content.shareStyle = "style_button_notification_share_vk";
        if (spokenLanguage() == "de") content.shareStyle = "style_button_notification_share_fb";
        view->show(content, true);
        all->addChild(view);
        // The height read below comes from the layout, so the view needs its width and content
        // first and then has to be validated.
        view->validate();
        // The height is in unscaled units, hence the factor. An item that would cross the bottom
        // goes to the top of a new column instead.
        if (y + SCALE * view->height() > StageSize::height) {
            x += SCALE * WIDTH + TINY_INDENT;
            y = SMALL_INDENT;
        }
        view->moveTo(x, y);
        y += SCALE * view->height() + TINY_INDENT;
    }
    return all;
}

void playHands() {
    const auto game = program().to.create<game::PokerGameModel>();
    const auto table = make<table::TableModel>();
    table->init({.id = 7, .pokerType = "HOLDEM", .gameType = "REGULAR", .placesCount = 5, .name = "Oslo"});
    game->initGame(table);
    // Fills the fields that every line has and adds the line to the results. What only some lines
    // have, such as place or comboNameTag, is set before the call, so that the line is complete
    // when it is added.
    const auto report = [&game]<class R>(const Ref<R>& line, const char* who, double chips) {
        line->nickName = who;
        line->rewardAmount = chips;
        game->results().addReport(line);
        return line;
    };
    // Each round adds four lines: a plain one, one with a combination, one with a tourney place
    // and one for a knock-out. Three rounds make twelve.
    for (int i = 0; i < 3; ++i) {
        report(make<game::ReportModel>(), "Anna", 12'345);
        const auto shown = make<game::ReportModel>();
        shown->comboNameTag = "common.cardCombinations.straightFlush";
        report(shown, LONG_NAME, 123'456'789);
        const auto finish = make<game::TourneyReportModel>();
        finish->place = 3;
        report(finish, "Anna", 2500);
        const auto knockOut = make<game::TourneyReportModel>();
        knockOut->lostNickName = LONG_NAME;
        report(knockOut, "Константин Константинопольский", 500);
    }
    // A static is set only once, so this holds the first game until the program ends.
    static const Ref<Object> kept = game;
    // Raised last, so whoever listens gets the game with its results already in it.
    program().bus->raise(foundation::ApplicationEvent::CREATE_GAME, game);
}

// A window with its own logic.
template <class View>
Ref<DisplayObject> window(const Text& page = {}) {
    struct WholeGroup final : PageGroup {
        // Says yes for whatever object is asked about, so that the window and the views inside it
        // count as having mediators.
        bool hasMediators(DisplayObject&) const override { return true; }
    };
    // Called for its effect on the service; the list that it returns isn't needed.
    items(program());
    const auto informer = make<View>();
    // Set before the window joins the group, so that the page to open is known by then.
    informer->data.openPage = page;
    const auto all = make<WholeGroup>();
    all->add(informer, CENTERED);
    return all;
}

Ref<DisplayObject> lobby() {
    return window<PopupNotificationView>();
}
Ref<DisplayObject> table() {
    return window<PopupOnGameInformerView>();
}
Ref<DisplayObject> reports() {
    // The results have to exist before the window that shows them.
    playHands();
    return window<PopupOnGameInformerView>(PopupOnGameInformerView::REPORTS);
}

const bool isAdded = addPages([] {
    return std::vector<Page>{{"inbox-lobby", lobby},
                             {"inbox-table", table, "ru"},
                             {"inbox-items", allItems, EACH_LANGUAGE},
                             {"inbox-reports", reports, EACH_LANGUAGE}};
});

} // namespace

} // namespace poker::gallery
