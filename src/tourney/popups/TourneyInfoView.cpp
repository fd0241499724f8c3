#include "tourney/popups/TourneyInfoView.h"

#include "assets/AssetUtil.h"
#include "controls/Lists.h"
#include "controls/View.h"
#include "player/currencies/UserCurrenciesModel.h"
#include "player/user/UserApplicationModel.h"
#include "popup/IPromptManager.h"
#include "table/TourneyKinds.h"
#include "tourney/SnGTourneyGameService.h"
#include "tourney/TourneyEvent.h"
#include "video/CameraRequest.h"
#include "video/CameraService.h"

namespace poker::tourney {

using player::CurrencyType;
using popup::PromptIcon;
using table::TableEventType;

namespace {

constexpr const char* PARTICIPANTS_PAD = "participants_pad";
constexpr const char* TABLES_AND_PLACES_COUNT_PAD = "tables_and_places_count_pad";
constexpr const char* BLINDS_CHANGE_PAD = "blinds_change_pad";
constexpr const char* TIME_LIMIT_PAD = "time_limit_pad";
constexpr const char* TABLE_TYPE_PAD = "table_type_pad";

std::vector<TourneyFact> facts() {
    const auto fact = [](const char* name, const char* label, const char* icon) {
        return TourneyFact{name, std::string("popups.tourneyInfo.tourney.") + label + ".titleLabel", icon,
                           ""};
    };
    return {fact(PARTICIPANTS_PAD, "participants", "tourneyInfo_icon_placesCount"),
            fact(TABLES_AND_PLACES_COUNT_PAD, "tablesAndPlaces", "tourneyInfo_icon_tableCount"),
            fact(BLINDS_CHANGE_PAD, "blindsChange", "tourneyInfo_icon_speed"),
            fact(TIME_LIMIT_PAD, "timeLimit", "tourneyInfo_icon_timeLimit"),
            fact(TABLE_TYPE_PAD, "video", "tourneyInfo_icon_video")};
}

Ref<Texture> texture(const std::string& name) {
    return assets::AssetUtil::getInstance()->getTexture(name);
}

std::string ratio(int first, int second) {
    return std::to_string(first) + "/" + std::to_string(second);
}

} // namespace

void TourneyInfoListItemRenderer::initialize() {
    setHeight(SHP(5)); // all of them fit in
    title_ = add("", {.left = TINY_INDENT, .middle = 0});
    icon_ = add(picture("tourneyInfo_icon_placesCount"), {.right = TINY_INDENT, .top = 0, .height = SHP(5)});
    info_ = add("", {.right = TINY_INDENT, .before = icon_, .middle = 0});
}

void TourneyInfoListItemRenderer::commitData() {
    title_->setText(phrase(item().label));
    icon_->setTexture(texture(item().iconTexture));
    info_->setText(item().info);
}

TourneyInfoView::TourneyInfoView() : facts_(make<Items<TourneyFact>>(facts())) {
    const auto caption = add(Row{.gap = DEFAULT_INDENT}, {.center = 0, .top = 0});
    typeIcon_ = caption->add(picture(table::TourneyIconTextureName::getByType(table::TourneyType::HEADS_UP)));
    typeName_ = caption->add(make<Label>("", "style_label_myriad_pro_semi_bold_medium"));
    button_ = add(make<Button>(), {.center = 0, .bottom = 0});
    button_->setMinWidth(SHP(30));
    button_->setCountsOnce();
    button_->listen(ControlEvent::TRIGGERED, this, [this] { raise(BUTTON_REGISTER_DEREGISTER_TRIGGERED); });
    status_ = add("", {.center = 0, .bottom = 0, .height = SHP(6)});

    const auto list = add(make<controls::CustomList>(), {.left = 0,
                                                         .right = 0,
                                                         .top = DEFAULT_INDENT,
                                                         .below = caption,
                                                         .bottom = DEFAULT_INDENT,
                                                         .above = button_});
    list->setScrollBars(ScrollBars::NONE);
    list->setSelectable(false);
    list->setArrangement({.gap = DEFAULT_INDENT});
    showRows<TourneyInfoListItemRenderer>(*list, facts_);
}

void TourneyInfoView::layoutContent() {
    typeIcon_->setPlace({.height = height() / 6});
}

void TourneyInfoView::setInfo(const std::string& name, Words info) {
    const auto index =
        static_cast<std::size_t>(facts_->indexOf([&](const TourneyFact& fact) { return fact.name == name; }));
    TourneyFact fact = facts_->at(index);
    fact.info = std::move(info);
    facts_->update(index, fact);
}

void TourneyInfoView::setModel(const table::TourneyTableModel& tableModel) {
    const std::string info = "popups.tourneyInfo.tourney.";
    typeIcon_->setTexture(texture(table::TourneyIconTextureName::getByType(tableModel.type())));
    typeName_->setText(phrase("popups.tourneySitnGoName." + tableModel.type()));
    setInfo(TABLES_AND_PLACES_COUNT_PAD, ratio(tableModel.tablesCount(), tableModel.tablePlacesCount()));
    setInfo(BLINDS_CHANGE_PAD, phrase(info + "blindsChange.min", tableModel.blindsChange()));
    setInfo(TIME_LIMIT_PAD,
            phrase(info + (tableModel.isTimeLimit() ? "timeLimit.limited" : "timeLimit.unlimited")));
    setInfo(TABLE_TYPE_PAD, phrase(info + (tableModel.video() ? "video.isVideo" : "video.notVideo")));
}

void TourneyInfoView::setParticipants(int value, int count) {
    setInfo(PARTICIPANTS_PAD, ratio(value, count));
}

void TourneyInfoView::showButtonRegisterDeregister(bool isRegistered) {
    button_->setLabel(phrase(isRegistered ? "popups.tourneyInfo.tourney.deregister"
                                          : "popups.tourneyInfo.tourney.register"));
    button_->setStyleName(isRegistered ? "theme_style_name_button_action_red"
                                       : "theme_style_name_button_action_green");
    button_->setVisible(true);
    status_->setVisible(false);
}

void TourneyInfoView::showTableStatusLabel(Words text) {
    status_->setText(std::move(text));
    status_->setVisible(true);
    button_->setVisible(false);
}

void TourneyInfoViewMediator::initialize() {
    tourney_ = view->data;
    tourney_->listen(TableEventType::UPDATE_USERS_COUNT, this, [this] { showParticipants(); });
    tourney_->listen(TableEventType::UPDATE_STATUS, this, [this] { showRegistration(); });
    view->setModel(*tourney_);
    showParticipants();

    view->listen(TourneyInfoView::BUTTON_REGISTER_DEREGISTER_TRIGGERED, this,
                 &TourneyInfoViewMediator::onButton);
    bus->listen(TourneyEvent::ON_SNG_REGISTER_COMPLETE, this, [this] { onAnswer(); });
    bus->listen(TourneyEvent::ON_SNG_REGISTER_ERROR, this, [this] { onAnswer(); });
    bus->listen(TourneyEvent::ON_SNG_DEREGISTER_COMPLETE, this, [this] { onAnswer(); });
    bus->listen(TourneyEvent::ON_SNG_DEREGISTER_ERROR, this, [this] { onAnswer(); });
    registration->ended.add(bind(this, &TourneyInfoViewMediator::onAnswer)); // also without one
    showRegistration();
}

void TourneyInfoViewMediator::showParticipants() {
    view->setParticipants(tourney_->participantsCount(), tourney_->placesCount());
}

void TourneyInfoViewMediator::showRegistration() {
    const Text& status = tourney_->status();
    if (status != table::TourneyStatus::REGISTRATION) {
        return view->showTableStatusLabel(phrase(status == table::TourneyStatus::TOURNEY_STARTED
                                                     ? "popups.tourneyInfo.tourney.statusStart"
                                                     : "popups.tourneyInfo.tourney.registerFinish"));
    }
    view->showButtonRegisterDeregister(registration->isAt(*tourney_));
    view->setButtonRegisterDeregisterEnabled(!isWaiting_);
}

bool TourneyInfoViewMediator::hasEnoughChips() const {
    return user->currencies().amountOf(CurrencyType::CHIPS) >= tourney_->maxDeposit();
}

void TourneyInfoViewMediator::setWaiting(bool isWaiting) {
    isWaiting_ = isWaiting;
    showRegistration();
}
void TourneyInfoViewMediator::onAnswer() {
    setWaiting(false);
}

void TourneyInfoViewMediator::onButton() {
    if (!registration->isTourneyAvailable()) return tryToRegister();
    if (!registration->isAt(*tourney_)) {
        return prompts->showPrompt(locale->getPhrase("popups.tourneyInfo.registerError.ALREADY_REGISTER"),
                                   PromptIcon::INFO);
    }
    setWaiting(true);
    registration->deregister();
}

void TourneyInfoViewMediator::tryToRegister() {
    if (!hasEnoughChips()) return market->open();
    if (tourney_->status() != table::TourneyStatus::REGISTRATION) {
        return prompts->showPrompt(
            locale->getPhrase("popups.tourneyInfo.registerError." + tourney_->status(), tourney_->name()),
            PromptIcon::ERROR);
    }
    if (tourney_->video()) {
        if (!camera->isCameraAvailable())
            return cameraRequest->ask(bind(this, &TourneyInfoViewMediator::tryToRegister));
        if (user->videoBan.bannedForVideoBoard()) {
            return prompts->showPrompt(locale->getPhrase("prompt.videoBan.warningBannedForVideoBoard2"),
                                       PromptIcon::WARNING);
        }
    }
    setWaiting(true);
    registration->registerAt(tourney_);
}

} // namespace poker::tourney
