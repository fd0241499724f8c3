#include "GalleryTheme.h"
#include "Pages.h"
#include "ServedPictures.h"
#include "player/currencies/Currency.h"
#include "profile/gifts/PopupGiftsShopView.h"
#include "profile/gifts/PopupReceivedGiftView.h"
#include "profile/gifts/PopupSendGiftView.h"

// Gifts: in the shop, on their way, and with whom they are.
namespace poker::gallery {

namespace {

using namespace player;
using namespace profile;

Ref<DisplayObject> shop(GpuStage& stage, const char* title) {
    const auto window = make<PopupGiftsShopView>();
    window->setTitle(phrase(title));
    window->setCategoryButtons({1, 2, 3, 4, 5, 6, 7});
    std::vector<OfferedGift> gifts;
    for (const char* name : {"rose", "watch", "diamond", "balloon", "car", "still to come", "cake", "owl",
                             "dice", "heart", "crown", "ring", "yacht", "coffee"}) {
        const auto gift = make<GiftItemModel>();
        gift->vip = gifts.size() % 3 == 1;
        gift->currency = make<Currency>(gift->vip ? CurrencyType::COINS : CurrencyType::CHIPS, 12500);
        gifts.push_back({gift, served("gifts", name)});
    }
    window->setModel(gifts);
    return inTheMiddle(stage, window);
}

template <class Window>
Ref<Window> sent(const char* name, int currency, double price) {
    const auto window = make<Window>();
    window->setTitle(phrase(std::string("common.gifts.") + name));
    window->setPicture(served("gifts", name, "_300"));
    window->setPrice(Currency(currency, price));
    window->setVIP(false);
    window->setDisplayDuration(phrase("popups.sendGift.displayDurationDays", 1));
    window->offInputMessage();
    window->showSendButton();
    return window;
}
Ref<DisplayObject> forCoins(GpuStage& stage) {
    const auto window = sent<PopupSendGiftView>("champagne", CurrencyType::COINS, 2);
    window->onInputMessage();
    return inTheMiddle(stage, window);
}
Ref<DisplayObject> forChips(GpuStage& stage) {
    const auto window = sent<PopupSendGiftView>("teddyBear", CurrencyType::CHIPS, 12345678);
    window->showBuyButton(phrase("popups.sendGift.sendGiftButtonLabelBuyChips"), true);
    return inTheMiddle(stage, window);
}
Ref<DisplayObject> forVIP(GpuStage& stage) {
    const auto window = sent<PopupSendGiftView>("yacht", CurrencyType::COINS, 15);
    window->onInputMessage();
    window->setVIP(true);
    window->showBuyButton(phrase("popups.sendGift.sendGiftButtonLabelBuyVIP"), true);
    return inTheMiddle(stage, window);
}
Ref<DisplayObject> forAll(GpuStage& stage) {
    const auto window = sent<PopupSendGiftsView>("cake", CurrencyType::CHIPS, 2500);
    window->setMessageListCollection();
    return inTheMiddle(stage, window);
}

Ref<PopupReceivedGiftView> received(const char* name, Words sender) {
    const auto window = make<PopupReceivedGiftView>();
    window->setTitle(phrase(std::string("common.gifts.") + name));
    window->setPicture(served("gifts", name, "_300"));
    window->setDates(phrase("popups.userProfilePopup.gifts.create", "31.12.2026").text() + " - " +
                     phrase("popups.userProfilePopup.gifts.till", "31.12.2026").text());
    window->setHeaderLineText(std::move(sender));
    window->setVIP(false);
    return window;
}
Ref<DisplayObject> privately(GpuStage& stage) {
    const auto window = received("crown", phrase("popups.userProfilePopup.gifts.presented").text() +
                                              " WWWWWWWWWWWWWWWWWWWW... " +
                                              phrase("popups.userProfilePopup.gifts.private").text());
    window->setVIP(true);
    window->setMessageText(
        "Von ganzem Herzen alles Gute, und möge das Glück dir an jedem Tisch treu sein, an "
        "dem du Platz nimmst");
    window->setMessageVisible(true);
    return inTheMiddle(stage, window);
}
Ref<DisplayObject> anonymously(GpuStage& stage) {
    return inTheMiddle(stage, received("rose", phrase("popups.userProfilePopup.gifts.anonymous")));
}

// Each in another language: their words differ in length.
constexpr struct {
    const char* name;
    const char* language;
    Ref<DisplayObject> (*build)(GpuStage& stage);
} PAGES[] = {
    {"shop", "ru", [](GpuStage& stage) { return shop(stage, "popups.giftsMarketPopup.caption"); }},
    {"shop-all", "it",
     [](GpuStage& stage) { return shop(stage, "popups.giftsMarketPopup.captionAllPlayers"); }},
    {"coins", "en", forCoins},
    {"chips", "de", forChips},
    {"vip", "fr", forVIP},
    {"all", "es", forAll},
    {"private", "de", privately},
    {"anonymous", "tr", anonymously},
};

const bool isAdded = addPages([] {
    std::vector<Page> all;
    for (const auto& [name, language, build] : PAGES) {
        all.push_back({std::string("gifts-") + name, [language = language, build = build](GpuStage& stage) {
                           speak(language);
                           return build(stage);
                       }});
    }
    return all;
});

} // namespace

} // namespace poker::gallery
