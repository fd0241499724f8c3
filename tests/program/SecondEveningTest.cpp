#include <gtest/gtest.h>

#include <set>
#include <sstream>

#include "controls/Buttons.h"
#include "notifications/NotificationService.h"
#include "player/achievements/NotificationNewAchievement.h"
#include "player/achievements/UserAchievements.h"
#include "player/collections/UserCollectionsModel.h"
#include "player/gifts/UserGiftsModel.h"
#include "player/user/UserFriendsModel.h"
#include "player/user/UserNotifications.h"
#include "player/user/UserProfileModel.h"
#include "player/user/UserVIPModel.h"
#include "profile/Avatar.h"
#include "profile/GiftShopTile.h"
#include "support/Spender.h"

using namespace poker;
using namespace poker::market;

namespace {

enum ProfilePage { GIFTS = 1, ACHIEVEMENTS, COLLECTIONS, FRIENDS };

// A player whose server remembers him.
struct Regular : Spender {
    Regular() { startAll(); }
    // Server and program, with what both have left on the disk.
    void startAll() {
        program = nullptr;
        const int port = server->httpPort();
        server = nullptr;
        server = startServer(0.2, port, folders.root / "players.json");
        start();
    }

    void playHands(unsigned count) {
        const unsigned& played = player().statistics.handsPlayed;
        for (const unsigned end = played + count; played < end;) {
            awaitTurn();
            tap(keys::FOLD);
        }
    }

    // All that his screens show of what is his. Each page of the profile loads its part.
    std::string belongings() {
        closeWindows();
        tap(await<profile::Avatar>());
        for (const int page : {GIFTS, ACHIEVEMENTS, COLLECTIONS, FRIENDS}) {
            openPage(static_cast<std::size_t>(page));
            savePicture("page-" + std::to_string(page));
        }
        pressKey(SDLK_ESCAPE);
        const auto me = get<player::UserApplicationModel>();
        std::ostringstream all;
        for (const int currency : {CHIPS, COINS, MESSAGES})
            all << "balance " << numberText(me->getCurrencyAmountById(currency)) << "\n";
        all << "level " << me->profile().pokerLevel.get() << ", " << me->profile().experience.get() << "\n"
            << "VIP " << me->isVIP() << " until " << me->vip().endDate() << "\n";
        for (const auto& gift : me->gifts().gifts())
            all << "gift " << gift->id << " " << gift->caption << " of " << gift->senderId << "\n";
        for (const auto& bundle : me->achievements().achievementsBundle())
            all << bundle->type() << " " << bundle->progress() << "\n";
        for (const auto& collection : me->collections().collections()) {
            all << "collection " << collection->id << ":";
            for (const auto& item : collection->items)
                all << " " << item->amount;
            all << "\n";
        }
        std::set<std::string> friends;
        for (const auto& person : me->friends().friends())
            friends.insert(std::string(person->globalUserId()) + (person->confirmed ? "" : ", asked"));
        for (const std::string& id : friends)
            all << "friend " << id << "\n";
        return all.str();
    }
};

TEST(SecondEvening, beginsWhereTheFirstEnded) {
    Regular game;
    game.signIn();
    const server::Player& account = game.player();

    game.tap(game.await<controls::NotificationButton>());
    game.expectChange([&] { game.tap("notifications.askForFriendship.yesBtn"); },
                      [&] { return static_cast<double>(account.friends.size()); });
    game.closeWindows();

    game.tap(keys::PLAY_NOW);
    game.tap(keys::BUY_IN);
    game.awaitTurn();
    int levels = 0, achievements = 0;
    const auto rewards = [&] {
        double sum = levels = achievements = 0;
        const auto add = [&](const player::Currencies& reward) {
            if (const auto amount = player::currencyById(reward, CHIPS)) sum += amount->amount;
        };
        for (const auto& item : game.get<notifications::NotificationService>()->notifications()) {
            if (const auto level = item.as<player::NotificationNewLevel>()) {
                ++levels;
                add(level->level->reward);
            } else if (const auto achievement = item.as<player::NotificationNewAchievement>()) {
                ++achievements;
                add(achievement->achievement->reward);
            }
        }
        return sum;
    };
    // Beside those at the table. A hand may be over already.
    const double chips = account.balances.at(CHIPS) - rewards();
    game.playHands(20);
    EXPECT_GT(rewards(), 0);
    EXPECT_EQ(levels, 1);
    EXPECT_GT(achievements, 0);
    EXPECT_EQ(account.balances.at(CHIPS), chips + rewards());
    game.tap(keys::DRAWER);
    game.pass(1); // until it lies still
    game.tap("view.gameSidePanel.exit");
    game.awaitLobby();

    game.tap("button_market_triggered");
    game.buy("chips6", CHIPS);
    game.openPage(1);
    game.buy("coins6", COINS);
    game.openPage(3);
    game.expectChange([&] { game.tapGreenButton(); }, [&] { return account.vipEnd; });
    game.pressKey(SDLK_ESCAPE);

    game.tap(game.await<profile::Avatar>());
    game.tap("style_button_user_gift");
    game.tap(game.await<profile::GiftShopViewListItemRenderer>());
    game.expectChange([&] { game.tap("popups.sendGift.sendGiftButtonLabelDefault"); },
                      [&] { return static_cast<double>(account.gifts.presents.size()); });
    game.closeWindows();
    game.tap(game.await<profile::Avatar>());
    game.openPage(COLLECTIONS);
    game.expectChange([&] { game.tap("popups.userProfilePopup.collections.exchange"); },
                      [&] { return game.player().achievements["typeHandyman"]; });
    game.closeWindows();

    const std::string before = game.belongings();
    game.startAll();
    game.awaitLobby();
    EXPECT_EQ(game.belongings(), before);
    EXPECT_EQ(game.errors, std::vector<std::string>());
}

} // namespace
