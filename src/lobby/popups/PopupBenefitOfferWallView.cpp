#include "lobby/popups/PopupBenefitOfferWallView.h"

#include "ads/IOfferWallAdsService.h"
#include "profile/AmountText.h"

namespace poker::lobby {

ImageOfferWall::ImageOfferWall(const char* ground, const char* icon, double side) {
    constexpr double ICON_TOP = 8;
    constexpr double AMOUNT_BOTTOM = 5;
    setSize(side, side);
    setBackgroundSkin(picture(ground));
    add(picture(icon, 0.8 * side), {.center = 0, .top = ICON_TOP});
    amount_ = add(make<Label>("", "style_label_myriad_pro_semi_bold_large_centered_yellow"),
                  {.left = 0, .right = 0, .bottom = AMOUNT_BOTTOM});
}

PopupBenefitOfferWallView::PopupBenefitOfferWallView() {
    setSize(SHP(90), SHP(96));
    picture_ =
        add(make<ImageOfferWall>("offerWall_ground", "StackChipsBonus", SHP(36)), {.center = 0, .top = 0});
    auto get =
        add(make<Button>(phrase("popups.benefitOfferWall.buttonGet"), "theme_style_name_button_action_green"),
            {.center = 0, .bottom = DEFAULT_INDENT});
    get->listen(ControlEvent::TRIGGERED, this, [this] { raise(BUTTON_GET_TRIGGERED); });
    auto column = add(Column{.gap = DEFAULT_INDENT, .horizontal = HorizontalAlign::CENTER},
                      {.left = 0, .right = 0, .bottom = SMALL_INDENT, .above = get});
    column->add(picture("separationLine_white"), {.height = 1, .percentWidth = 100});
    column
        ->add(make<Label>(phrase("popups.benefitOfferWall.text1"),
                          "style_label_myriad_pro_semi_bold_medium_centered"),
              {.percentWidth = 100})
        ->setWordWrap(true);
    reward_ = column->add(make<Label>("", "style_label_myriad_pro_semi_bold_medium_centered_mint"));
}

void PopupBenefitOfferWallView::setAmountText(const Words& amount) {
    reward_->setText(phrase("popups.benefitOfferWall.text2", amount));
    picture_->setAmountText(amount);
}

void PopupBenefitOfferWallViewMediator::initialize() {
    view->listen(PopupBenefitOfferWallView::BUTTON_GET_TRIGGERED, this,
                 [this] { offerWall->showOfferWall(); });
    view->setTitle(phrase("popups.benefitOfferWall.caption"));
    view->setAmountText(profile::amountText(offerWall->rewardAmount()));
}

} // namespace poker::lobby
