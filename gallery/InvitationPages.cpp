/*
 * Builds sample pages for the lobby's invitations: banners in two heights of room, and four popups
 * filled with fixed values. Each builder makes its view, sets its captions and data, and returns
 * it inside a group that centres it. Nothing here is called by name from outside: the constant at
 * the end hands a list of builders to addPages while the program starts, and pages() collects that
 * list later.
 */
#include "Pages.h"
#include "lobby/banners/LobbyBanners.h"
#include "lobby/popups/PopupBenefitOfferWallView.h"
#include "lobby/popups/PopupLoyaltyView.h"
#include "lobby/popups/PopupMobileLinkView.h"
#include "lobby/popups/RateUsPopup.h"

// What the lobby offers by itself: the banners of its top bar, and the windows that open first.
namespace poker::gallery {

namespace {

// Each banner as large as it may be, and in the least room.
Ref<DisplayObject> banners() {
    auto all = make<StageGroup>();
    auto columns = all->add(Row{.gap = MEDIUM_INDENT}, CENTERED);
    // Both columns hold the same three banners, and room is the only value that differs between
    // them.
    for (const double room : {300, 150}) {
        auto column = columns->add(Column{.gap = MEDIUM_INDENT});
        for (int kind = 0; kind < 3; ++kind) {
            auto slot = column->add(make<lobby::LobbyBanners>(StageSize::width, SHP(20)));
            // Every slot is a new LobbyBanners, so exactly one of these three calls runs on it.
            if (kind == 0) slot->showOfferWallBannerButton(3'000'000);
            if (kind == 1) slot->showDoubleActionBanner(true);
            if (kind == 2) slot->showBenefitActionBanner();
            slot->updateBenefitActionTimeUTC(40'271'000);
            slot->fit(0, room, 0);
        }
    }
    return all;
}

Ref<DisplayObject> rateUs() {
    return inTheMiddle(make<lobby::RateUsPopup>());
}
Ref<DisplayObject> mobileLink() {
    auto window = make<lobby::PopupMobileLinkView>();
    window->setTitle(phrase("popups.mobileLink.caption"));
    window->updateLabels(phrase("common.currencies.coinsCount", 25));
    const std::string link = "http://127.0.0.1:8674/assets/store.html";
    window->setLinks(link, link);
    return inTheMiddle(window);
}
Ref<DisplayObject> loyalty() {
    auto window = make<lobby::PopupLoyaltyView>();
    window->setTitle(phrase("popups.loyaltyWallpostPopup.caption"));
    return inTheMiddle(window);
}
Ref<DisplayObject> offerWall() {
    auto window = make<lobby::PopupBenefitOfferWallView>();
    window->setTitle(phrase("popups.benefitOfferWall.caption"));
    window->setAmountText("3,000,000");
    return inTheMiddle(window);
}

// It exists for the side effect of its initializer. The lambda captures nothing, so it converts to
// the plain function pointer that addPages takes. The phrases are looked up inside the builders,
// hence not at startup but when a page opens in its language.
const bool isAdded = addPages([] {
    return std::vector<Page>{{"invitations-banners", banners, EACH_LANGUAGE},
                             {"invitations-rate", rateUs, EACH_LANGUAGE},
                             {"invitations-phone", mobileLink, EACH_LANGUAGE},
                             {"invitations-loyalty", loyalty, EACH_LANGUAGE},
                             {"invitations-offers", offerWall, EACH_LANGUAGE}};
});

} // namespace

} // namespace poker::gallery
