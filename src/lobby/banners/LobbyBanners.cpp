#include "lobby/banners/LobbyBanners.h"

#include "foundation/platform/SystemUtil.h"
#include "profile/AmountText.h"

namespace poker::lobby {

namespace {

constexpr double SMALLEST = 0.5;  // of the height that they should have
constexpr double NARROWEST = 3.2; // of their height: the words need room between their ends

Point sizeFor(double barWidth, double barHeight) {
    if (!foundation::SystemUtil::isAppRuntime()) return {0.3 * barWidth, 0.6 * barHeight};
    const double height = (isWideScreen() ? 0.8 : 0.55) * barHeight;
    return {(isWideScreen() ? 4.5 : 4) * height, height};
}

} // namespace

LobbyBanners::LobbyBanners(double barWidth, double barHeight)
    : wanted_(sizeFor(barWidth, barHeight)), size_(wanted_) {
    setSolid(false);
}

void LobbyBanners::add(Ref<BannerButton>& place, const Ref<BannerButton>& banner,
                       const EventName<ControlEvent>& event) {
    place = banner;
    banner->setSize(size_.x, size_.y);
    banner->listen(ControlEvent::TRIGGERED, this, [this, event] { raise(event); });
    manager_->addBanner(banner);
}

void LobbyBanners::remove(Ref<BannerButton>& banner) {
    if (const Ref<BannerButton> removed = std::exchange(banner, nullptr))
        manager_->removeBanner(removed, true);
}

void LobbyBanners::showOfferWallBannerButton(double amount) {
    if (!offerWall_) {
        add(offerWall_,
            make<BannerButton>("banner_stackCoins_icon", "banner_stackCoins_backGround_right",
                               make<OfferWallBannerDescription>()),
            ON_OFFER_WALL_BANNER_TRIGGERED);
    }
    offerWall_->description().setCaption(phrase("view.topLobby.banner.win.caption"));
    offerWall_->description().setInfo(phrase("view.topLobby.banner.win.reward", profile::amountText(amount)));
}

void LobbyBanners::showDoubleActionBanner(bool isExpiring) {
    if (!doubled_) {
        add(doubled_,
            make<BannerButton>("banner_2x_icon", "banner_2x_backGround_right",
                               make<DoubleActionBannerDescription>()),
            ON_DOUBLE_ACTION_BANNER_TRIGGERED);
    }
    doubled_->description().setCaption(isExpiring ? phrase("view.topLobby.banner.double.captionExpiring")
                                                  : phrase("view.topLobby.banner.double.caption"));
}

void LobbyBanners::showBenefitActionBanner() {
    if (benefit_) return;
    const auto description = make<BenefitActionBannerDescription>();
    description->setTimerAvailable(true);
    description->setCaption(phrase("view.topLobby.banner.benefit.caption"));
    add(benefit_, make<BannerButton>("banner_profit_icon", "banner_profit_backGround_right", description),
        ON_BENEFIT_ACTION_BANNER_TRIGGERED);
}

void LobbyBanners::updateBenefitActionTimeUTC(double time) {
    if (benefit_) benefit_->description().setTimeUTC(time);
}

void LobbyBanners::fit(double left, double right, double top) {
    const double width = std::min(wanted_.x, right - left);
    const double height = std::min(wanted_.y, width / NARROWEST);
    setVisible(height >= SMALLEST * wanted_.y);
    if (!visible()) return;
    size_ = {width, height};
    setSize(size_.x, size_.y);
    moveTo(left + (right - left - size_.x) / 2, top);
    for (const Ref<BannerButton>& banner : {offerWall_, doubled_, benefit_}) {
        if (banner) banner->setSize(size_.x, size_.y);
    }
}

} // namespace poker::lobby
