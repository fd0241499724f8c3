#include "tourney/popups/PopupTourneyComingView.h"

#include "controls/View.h"
#include "tourney/SnGTourneyGameService.h"

namespace poker::tourney {

PopupTourneyComingView::PopupTourneyComingView() {
    setSize(SHP(Size{80, 60}), SHP(Size{50, 40}));
    const auto go =
        add(make<Button>(phrase("popups.tourneyComing.goButton"), "theme_style_name_button_action_green"),
            {.center = 0, .bottom = 0, .width = SHP(30)});
    go->listen(ControlEvent::TRIGGERED, this, [this] { raise(GO_BUTTON_TRIGGERED); });
    const auto room = add(make<LayoutGroup>(), {.left = 0, .right = 0, .top = 0, .bottom = 0, .above = go});
    room->add(make<Label>(phrase("popups.tourneyComing.promo"),
                          "style_label_myriad_pro_semi_bold_medium_centered"),
              {.left = 0, .right = 0, .middle = 0})
        ->setWordWrap(true);
}

void PopupTourneyComingViewMediator::initialize() {
    view->setTitle(phrase("popups.tourneyComing.title"));
    view->listen(PopupTourneyComingView::GO_BUTTON_TRIGGERED, this, &PopupTourneyComingViewMediator::go);
}

void PopupTourneyComingViewMediator::go() {
    const Ref<PopupTourneyComingViewMediator> self(this);
    popups->closePopup(*view, true);
    registration->takePlace();
}

} // namespace poker::tourney
