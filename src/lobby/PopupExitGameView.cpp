#include "lobby/PopupExitGameView.h"

#include "controls/View.h"
#include "kernel/Loop.h"

namespace poker::lobby {

PopupExitGameView::PopupExitGameView() {
    setSize(SHP(70), SHP(40));
    add(make<Label>(phrase("popups.exitGame.confirm"), "style_label_myriad_pro_semi_bold_small_centered"),
        {.left = 0, .right = 0, .top = 0})
        ->setWordWrap(true);
    auto answers = add(Row{.gap = DEFAULT_INDENT}, {.center = 0, .bottom = 0});
    const auto addAnswer = [&](const char* label, const char* style, const EventName<ControlEvent>& event) {
        answers->add(make<Button>(phrase(label), style), {.height = CONTROL_SIZE})
            ->listen(ControlEvent::TRIGGERED, this, [this, event] { raise(event); });
    };
    addAnswer("popups.exitGame.yes", "theme_style_name_button_action_red", ON_YES_BUTTON_TRIGGERED);
    addAnswer("popups.exitGame.no", "theme_style_name_button_action_green", ON_NO_BUTTON_TRIGGERED);
}

void PopupExitGameViewMediator::initialize() {
    view->setTitle(phrase("popups.exitGame.caption"));
    view->listen(PopupExitGameView::ON_YES_BUTTON_TRIGGERED, this, [] { Loop::current().quit(); });
    view->listen(PopupExitGameView::ON_NO_BUTTON_TRIGGERED, this, [this] { onClose(); });
}

} // namespace poker::lobby
