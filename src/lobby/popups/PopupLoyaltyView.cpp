#include "lobby/popups/PopupLoyaltyView.h"

#include "controls/View.h"
#include "social/WallPostEvent.h"

namespace poker::lobby {

PopupLoyaltyView::PopupLoyaltyView() {
    setSize(SHP(90), SHP(90));
    auto column = add(
        Column{.gap = SMALL_INDENT, .horizontal = HorizontalAlign::CENTER, .vertical = VerticalAlign::MIDDLE},
        FILLING);
    const auto addLine = [&] {
        column->add(picture("separationLine_white"), {.height = 1, .percentWidth = 100});
    };
    column->add(picture("loyalty_popup_icon"), {.width = SHP(32)});
    addLine();
    column
        ->add(make<Label>(phrase("popups.loyaltyWallpostPopup.description_ok"),
                          "style_label_myriad_pro_semi_bold_medium_centered"),
              {.percentWidth = 100})
        ->setWordWrap(true);
    addLine();
    column
        ->add(make<Button>(phrase("popups.loyaltyWallpostPopup.mainButtonCaption"),
                           "theme_style_name_button_action_green"))
        ->listen(ControlEvent::TRIGGERED, this, [this] { raise(BUTTON_SHARE_TRIGGERED); });
}

void PopupLoyaltyViewMediator::initialize() {
    view->setTitle(phrase("popups.loyaltyWallpostPopup.caption"));
    view->listen(PopupLoyaltyView::BUTTON_SHARE_TRIGGERED, this, [this] {
        popups->closePopup(*view);
        bus->raise(social::WallPostEvent::POST_LOYALTY);
    });
}

} // namespace poker::lobby
