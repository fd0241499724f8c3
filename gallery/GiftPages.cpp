/*
 * Puts sample gifts into the shop window, the windows for sending and the one for a received gift,
 * and registers them as pages. The helpers sent and received fill a window with common defaults
 * and return it by its own type, so that a page function can then override a setting or call what
 * that window alone offers. The page functions are stored uncalled, so their phrases are looked up
 * when a page is opened.
 */
#include "Pages.h"
#include "Program.h"
#include "player/currencies/Currency.h"
#include "profile/gifts/PopupGiftsShopView.h"
#include "profile/gifts/PopupReceivedGiftView.h"
#include "profile/gifts/PopupSendGiftView.h"

// Gifts: in the shop, on their way, and with whom they are.
namespace poker::gallery {

namespace {

using namespace player;
using namespace profile;

Ref<DisplayObject> shop(const char* title) {
    const auto window = make<PopupGiftsShopView>();
    window->setTitle(phrase(title));
    window->setCategoryButtons({1, 2, 3, 4, 5, 6, 7});
    std::vector<OfferedGift> gifts;
    for (const char* name : {"rose", "watch", "diamond", "balloon", "car", "still to come", "cake", "owl",
                             "dice", "heart", "crown", "ring", "yacht", "coffee"}) {
        const auto gift = make<GiftItemModel>();
        // The size is read before the gift is added, so it is the gift's index: 1, 4, 7, 10 and 13
        // are VIP gifts priced in coins, and the rest cost chips.
        gift->vip = gifts.size() % 3 == 1;
        gift->currency = make<Currency>(gift->vip ? CurrencyType::COINS : CurrencyType::CHIPS, 12500);
        gifts.push_back({gift, Program::get().served("gifts", name)});
    }
    window->setModel(gifts);
    return inTheMiddle(window);
}

// Any Window with these setters will do, which is how the window for sending to all shares this
// with the one for a single gift.
template <class Window>
Ref<Window> sent(const char* name, int currency, double price) {
    const auto window = make<Window>();
    window->setTitle(phrase(std::string("common.gifts.") + name));
    window->setPicture(Program::get().served("gifts", name, "_300"));
    window->setPrice(Currency(currency, price));
    window->setVIP(false);
    window->setDisplayDuration(phrase("popups.sendGift.displayDurationDays", 1));
    // The defaults are no message field and a send button; a page that takes a message calls
    // onInputMessage afterwards.
    window->offInputMessage();
    window->showSendButton(true);
    return window;
}
Ref<DisplayObject> forCoins() {
    const auto window = sent<PopupSendGiftView>("champagne", CurrencyType::COINS, 2);
    window->onInputMessage();
    return inTheMiddle(window);
}
Ref<DisplayObject> forChips() {
    const auto window = sent<PopupSendGiftView>("teddyBear", CurrencyType::CHIPS, 12345678);
    // Comes after sent has asked for the send button, so the buy button is the last one asked for.
    window->showBuyButton(phrase("popups.sendGift.sendGiftButtonLabelBuyChips"), true);
    return inTheMiddle(window);
}
Ref<DisplayObject> forVIP() {
    const auto window = sent<PopupSendGiftView>("yacht", CurrencyType::COINS, 15);
    window->onInputMessage();
    window->setVIP(true);
    window->showBuyButton(phrase("popups.sendGift.sendGiftButtonLabelBuyVIP"), true);
    return inTheMiddle(window);
}
Ref<DisplayObject> forAll() {
    const auto window = sent<PopupSendGiftsView>("cake", CurrencyType::CHIPS, 2500);
    window->setMessageListCollection();
    return inTheMiddle(window);
}

Ref<PopupReceivedGiftView> received(const char* name, Words sender) {
    const auto window = make<PopupReceivedGiftView>();
    window->setTitle(phrase(std::string("common.gifts.") + name));
    window->setPicture(Program::get().served("gifts", name, "_300"));
    // The phrases are joined as plain text, so the line keeps the language spoken at this moment.
    window->setDates(phrase("popups.userProfilePopup.gifts.create", "31.12.2026").text() + " - " +
                     phrase("popups.userProfilePopup.gifts.till", "31.12.2026").text());
    window->setHeaderLineText(std::move(sender));
    window->setVIP(false);
    return window;
}
Ref<DisplayObject> privately() {
    const auto window = received("crown", phrase("popups.userProfilePopup.gifts.presented").text() +
                                              " WWWWWWWWWWWWWWWWWWWW... " +
                                              phrase("popups.userProfilePopup.gifts.private").text());
    // Overrides the false that received has set.
    window->setVIP(true);
    window->setMessageText(
        "Von ganzem Herzen alles Gute, und möge das Glück dir an jedem Tisch treu sein, an "
        "dem du Platz nimmst");
    // The helper received neither sets nor shows a message, so this page does both.
    window->setMessageVisible(true);
    return inTheMiddle(window);
}
Ref<DisplayObject> anonymously() {
    return inTheMiddle(received("rose", phrase("popups.userProfilePopup.gifts.anonymous")));
}

// Each in another language: their words differ in length.
const bool isAdded = addPages([] {
    return std::vector<Page>{
        {"gifts-shop", [] { return shop("popups.giftsMarketPopup.caption"); }, "ru"},
        {"gifts-shop-all", [] { return shop("popups.giftsMarketPopup.captionAllPlayers"); }, "it"},
        {"gifts-coins", forCoins, "en"},
        {"gifts-chips", forChips, "de"},
        {"gifts-vip", forVIP, "fr"},
        {"gifts-all", forAll, "es"},
        {"gifts-private", privately, "de"},
        {"gifts-anonymous", anonymously, "tr"}};
});

} // namespace

} // namespace poker::gallery
