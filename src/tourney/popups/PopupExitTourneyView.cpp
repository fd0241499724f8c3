#include "tourney/popups/PopupExitTourneyView.h"

#include "controls/View.h"
#include "foundation/events/ApplicationEvent.h"
#include "game/PokerGameModel.h"
#include "game/flow/CurrentGame.h"
#include "game/flow/TourneyLoading.h"
#include "player/user/UserFriendsModel.h"
#include "table/EnterGameEvent.h"
#include "table/EnterGameTablePayload.h"

namespace poker::tourney {

PopupExitTourneyView::PopupExitTourneyView() {
    setSize(SHP(Size{80, 55}), SHP(Size{45, 35}));
    const auto answers = add(Row{.gap = DEFAULT_INDENT}, {.center = 0, .bottom = 0});
    const auto addAnswer = [&](const char* label, const char* style, const EventName<ControlEvent>& event) {
        answers->add(make<Button>(phrase(label), style))
            ->listen(ControlEvent::TRIGGERED, this, [this, event] { raise(event); });
    };
    addAnswer("popups.exitTourney.yes", "theme_style_name_button_action_red", ON_YES_BUTTON_TRIGGERED);
    addAnswer("popups.exitTourney.no", "theme_style_name_button_action_green", ON_NO_BUTTON_TRIGGERED);
    const auto room =
        add(make<LayoutGroup>(), {.left = 0, .right = 0, .top = 0, .bottom = TINY_INDENT, .above = answers});
    message_ = room->add(
        make<Label>(phrase("popups.exitTourney.confirm"), "style_label_myriad_pro_semi_bold_small_centered"),
        {.left = 0, .right = 0, .middle = 0});
    message_->setWordWrap(true);
}

void PopupExitTourneyView::showJoinPromotion(const Text& nickName) {
    message_->setText(phrase("popups.exitTourney.joinPromo", nickName));
}
void PopupExitTourneyView::showLeavePromotion() {
    message_->setText(phrase("popups.exitTourney.leavePromo"));
}

void PopupExitTourneyViewMediator::initialize() {
    const LeaveTourneyOpening opening = std::exchange(view->data, {}); // a closed window keeps no friend
    view->setTitle(phrase("popups.exitTourney.caption"));
    view->listen(PopupExitTourneyView::ON_YES_BUTTON_TRIGGERED, this, &PopupExitTourneyViewMediator::leave);
    view->listen(PopupExitTourneyView::ON_NO_BUTTON_TRIGGERED, this, [this] { onClose(); });
    friendsTable_ = opening.tableCriteria;
    if (friendsTable_ && opening.userFriendModel) {
        view->showJoinPromotion(opening.userFriendModel->nickName());
    } else {
        view->showLeavePromotion();
    }
}

// The way out of the table closes the window.
void PopupExitTourneyViewMediator::leave() {
    if (!friendsTable_) return bus->raise(foundation::ApplicationEvent::LEAVE_GAME);
    if (const Ref<game::PokerGameModel> game = current->get())
        commands->run<game::DestroySngGameTableCommand>(game);
    bus->raise(table::EnterGameEvent::ENTER_GAME, table::EnterGameTablePayload::withCriteria(*friendsTable_));
}

} // namespace poker::tourney
