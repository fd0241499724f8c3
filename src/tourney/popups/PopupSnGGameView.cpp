#include "tourney/popups/PopupSnGGameView.h"

#include <cmath>

#include "assets/AssetUtil.h"
#include "foundation/format/DateTimeFormatter.h"
#include "table/TourneyKinds.h"
#include "tourney/SnGTourneyGameService.h"
#include "tourney/TourneyEvent.h"

namespace poker::tourney {

using table::TableEventType;

PopupSnGGameView::PopupSnGGameView() {
    setSize(SHP(Size{100, 70}), SHP(Size{78, 60}));
    constexpr double ROOMY = 12; // all of them just fit in
    setMainLayout(
        Column{.gap = ROOMY, .horizontal = HorizontalAlign::CENTER, .vertical = VerticalAlign::MIDDLE});
    const Row row{.gap = DEFAULT_INDENT, .vertical = VerticalAlign::MIDDLE};
    const auto kind = add(row);
    typeIcon_ = kind->add(picture(table::TourneyIconTextureName::getByType(table::TourneyType::HEADS_UP)),
                          {.height = SHP(7)});
    typeName_ = kind->add(make<Label>("", "style_label_myriad_pro_semi_bold_medium"));
    const auto participants = add(row);
    participants->add(phrase("popups.quickGame.sng.participants"));
    participants_ = participants->add("");
    participants->add(picture("tourneyInfo_icon_placesCount"));
    waiting_ = add(make<Label>("", "style_label_myriad_pro_semi_bold_small_centered"), {.percentWidth = 90});
    waiting_->setWordWrap(true);

    actions_ = add(row);
    takePlace_ = makeAction("takePlace", "theme_style_name_button_action_blue", TAKE_TOURNEY_PLACE);
    actions_->add(
        makeAction("details", "theme_style_name_button_action_green", GOTO_REGISTERED_TABLE_TRIGGERED));
    actions_->add(makeAction("deregister", "theme_style_name_button_action_red", DEREGISTER_TRIGGERED));
    add(makeAction("selectTourney", "", ON_BUTTON_SELECT_TOURNEY_TRIGGERED));
}

Ref<Button> PopupSnGGameView::makeAction(const char* label, const char* style,
                                         const EventName<ControlEvent>& event) {
    auto button = make<Button>(phrase(std::string("popups.quickGame.sng.") + label), style);
    button->listen(ControlEvent::TRIGGERED, this, [this, event] { raise(event); });
    return button;
}

void PopupSnGGameView::setModel(const table::TourneyTableModel& tableModel) {
    hideEmptyContent();
    typeName_->setText(phrase("popups.tourneySitnGoName." + tableModel.type()));
    typeIcon_->setTexture(assets::AssetUtil::getInstance()->getTexture(
        table::TourneyIconTextureName::getByType(tableModel.type())));
}

void PopupSnGGameView::setParticipants(int usersCount, int placesCount) {
    participants_->setText(std::to_string(usersCount) + "/" + std::to_string(placesCount));
}

void PopupSnGGameView::showCountDownTime(const std::string& timeLeft) {
    waiting_->setText(phrase("popups.quickGame.sng.beforeBeginning", timeLeft));
}
void PopupSnGGameView::showWaitingPlayers() {
    waiting_->setText(
        phrase("popups.quickGame.sng.waitingPlayers", SnGTourneyGameService::TOURNEY_START_WAITING_MINUTES));
}

void PopupSnGGameViewMediator::initialize() {
    view->setTitle(phrase("popups.quickGame.sng.caption"));
    view->listen(PopupSnGGameView::ON_BUTTON_SELECT_TOURNEY_TRIGGERED, this,
                 [this] { lists->open({.isTourney = true}); });
    view->listen(PopupSnGGameView::TAKE_TOURNEY_PLACE, this, &PopupSnGGameViewMediator::takePlace);
    view->listen(PopupSnGGameView::GOTO_REGISTERED_TABLE_TRIGGERED, this,
                 [this] { info->open({.model = registration->tableModel()}); });
    view->listen(PopupSnGGameView::DEREGISTER_TRIGGERED, this, &PopupSnGGameViewMediator::deregister);
    bus->listen(TourneyEvent::ON_SNG_REGISTER_COMPLETE, this, [this] { showRegistration(); });
    registration->ended.add(bind(this, &PopupSnGGameViewMediator::showRegistration)); // also by the server
    showRegistration();
}

void PopupSnGGameViewMediator::showRegistration() {
    tourney_.renew();
    countdown_.renew();
    if (!registration->isTourneyAvailable()) return view->showNoTourney();
    const Ref<table::TourneyTableModel> table = registration->tableModel();
    view->setModel(*table);
    tourney_.listen(*table, TableEventType::UPDATE_USERS_COUNT, [this] { showParticipants(); });
    tourney_.listen(*table, TableEventType::UPDATE_STATUS, [this] { applyStatus(); });
    applyStatus();
}

void PopupSnGGameViewMediator::showParticipants() {
    const table::TourneyTableModel& table = *registration->tableModel();
    view->setParticipants(table.participantsCount(), table.placesCount());
}

void PopupSnGGameViewMediator::applyStatus() {
    showParticipants();
    countdown_.renew();
    const Text& status = registration->tourneyStatus();
    if (status == table::TourneyStatus::REGISTRATION_FINISH) {
        view->showQuickTakePlaceButton();
        showTimeLeft(registration->timeToStartTourney());
        return registration->addStartTourneyTickListener(
            countdown_.bind([this](foundation::DateTimer& clock) { showTimeLeft(clock.timeLeft()); }));
    }
    if (status == table::TourneyStatus::REGISTRATION) view->showWaitingPlayers();
    view->hideQuickTakePlaceButton();
}

void PopupSnGGameViewMediator::showTimeLeft(double milliseconds) {
    if (std::isnan(milliseconds)) return; // the server hasn't said when it was closed
    if (milliseconds > 0) {
        return view->showCountDownTime(
            foundation::DateTimeFormatter::patternFormatUTC(milliseconds, "HH:mm:ss"));
    }
    view->clearWaitingLabel();
    view->hideQuickTakePlaceButton();
}

void PopupSnGGameViewMediator::takePlace() {
    const Ref<PopupSnGGameViewMediator> self(this);
    popups->closePopup(*view, true);
    registration->takePlace();
}

void PopupSnGGameViewMediator::deregister() {
    const Ref<PopupSnGGameViewMediator> self(this);
    view->showNoTourney();
    popups->closePopup(*view);
    registration->deregister();
}

} // namespace poker::tourney
