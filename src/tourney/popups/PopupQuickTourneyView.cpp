#include "tourney/popups/PopupQuickTourneyView.h"

#include "controls/ExtendedSlider.h"
#include "foundation/format/Capitals.h"
#include "foundation/format/NumberFormatter.h"
#include "kit/ButtonBar.h"
#include "table/RoomType.h"
#include "table/TableKinds.h"
#include "table/TourneyKinds.h"

namespace poker::tourney {

using foundation::NumberFormatter;
using table::PokerType;
using table::RoomType;

namespace {

constexpr const char* SMALL_CAPTION = "style_label_myriad_pro_condensed_small";
constexpr const char* VALUE = "style_label_myriad_pro_semi_bold_medium";

Words parameter(const char* name) {
    return phrase(std::string("popups.quickGame.parameters.") + name);
}
void showKind(Button& button, const Text& tourneyType) {
    constexpr double SIZE = 25;
    button.setLabel(phrase("popups.tourneySitnGoNameEnglish." + tourneyType));
    button.setIcon(picture(table::TourneyIconTextureName::getByType(tourneyType), SIZE));
}

ButtonItem pokerTypeTab(const char* name) {
    return {.label = Words::phrase([text = parameter(name)] { return foundation::Capitals::of(text); })};
}

} // namespace

void TourneyPickerRow::initialize() {
    setLayout(make<VerticalLayout>());
    button_->addStyleName("zo-mobile-picker-list-item-renderer");
    button_->setToggle(false);
    button_->setTouchable(false); // the list follows the touches of its rows
    addChild(button_);
}
void TourneyPickerRow::commitData() {
    showKind(*button_, item());
}
void TourneyPickerRow::draw() {
    button_->setWidth(explicitWidth());
    button_->setSelected(isSelected());
    RowOf::draw();
}

TourneyPickerList::TourneyPickerList() {
    setMultiple(true);
    setRowFactory([] { return make<TourneyPickerRow>(); });
    setButtonInitializer([](Button& button, const Any& type) { showKind(button, type.text()); });
    setDataProvider(make<Items<Text>>(std::vector<Text>{
        table::TourneyType::CLASSIC, table::TourneyType::TIME_LIMIT, table::TourneyType::HEADS_UP,
        table::TourneyType::DOUBLE, table::TourneyType::KNOCKOUT}));
    listen(ControlEvent::CHANGE, this, [this] {
        if (selectedIndices().empty()) setSelectedIndex(0);
    });
}

PopupQuickTourneyView::PopupQuickTourneyView() {
    setSize(SHP(Size{100, 80}), SHP(Size{82, 63}));
    setMainLayout(Column{
        .gap = DEFAULT_INDENT, .horizontal = HorizontalAlign::CENTER, .vertical = VerticalAlign::MIDDLE});
    const Place wide{.percentWidth = 100};

    pokerTypeTabBar_ = add(make<TabBar>());
    pokerTypeTabBar_->setStyleName("theme_style_name_game_type_tab_bar");
    pokerTypeTabBar_->setDataProvider(make<Items<ButtonItem>>(
        std::vector{pokerTypeTab("pokerType.holdem"), pokerTypeTab("pokerType.omaha")}));

    const auto values = add(Row{}, wide);
    const auto addValue = [&](const char* caption) {
        const auto half = values->add(Row{.gap = GAP}, {.percentWidth = 50});
        half->add(make<Label>(parameter(caption), SMALL_CAPTION));
        return half->add(make<Label>("", VALUE));
    };
    roomType_ = addValue("roomType");
    deposit_ = addValue("deposit");
    roomTypeSlider_ = add(make<controls::ExtendedSlider>(), wide);
    roomTypeSlider_->listen(ControlEvent::CHANGE, this, [this] { raise(ON_SLIDER_ROOM_TYPE_CHANGE); });

    const auto addChoice = [&](const char* caption) {
        auto row = add(Row{}, wide);
        row->add(make<Label>(parameter(caption), SMALL_CAPTION), {.percentWidth = 30})->setWordWrap(true);
        return row;
    };
    addChoice("typeTourney")->add(make<TourneyPickerList>(), {.percentWidth = 40});
    const auto video = addChoice("video");
    for (const char* answer : {"popups.toggleSwitch.on", "popups.toggleSwitch.off"})
        video_->addItem(video->add(make<controls::ExtendedCheck>(phrase(answer)), {.percentWidth = 20}));

    add(make<Button>(phrase("popups.quickGame.tourneyParameters.pickUp"),
                     "theme_style_name_button_action_green"))
        ->listen(ControlEvent::TRIGGERED, this, [this] { raise(ON_BUTTON_SELECT_TRIGGERED); });
}

void PopupQuickTourneyView::setRoomTypes(int sliderSteps) {
    roomTypeSlider_->setMinimum(0);
    roomTypeSlider_->setMaximum(sliderSteps - 1);
    roomTypeSlider_->setStep(1);
    roomTypeSlider_->setValue(1);
}

int PopupQuickTourneyView::roomTypeValue() const {
    return static_cast<int>(roomTypeSlider_->value());
}

void PopupQuickTourneyView::setSelectedRoomType(const char* roomTypeName, double minDeposit,
                                                double maxDeposit) {
    roomType_->setText(roomTypeName);
    deposit_->setText(NumberFormatter::format(minDeposit, 4) + " / " +
                      NumberFormatter::format(maxDeposit, 4));
}

Text PopupQuickTourneyView::selectedPokerType() const {
    return pokerTypeTabBar_->selectedIndex() == 1 ? PokerType::OMAHA : PokerType::HOLDEM;
}

void PopupQuickTourneyViewMediator::initialize() {
    view->setTitle(phrase("popups.quickGame.tables.tourneys"));
    view->listen(PopupQuickTourneyView::ON_SLIDER_ROOM_TYPE_CHANGE, this, [this] { showRoomType(); });
    view->listen(PopupQuickTourneyView::ON_BUTTON_SELECT_TRIGGERED, this,
                 [this] { lists->open({.pokerType = view->selectedPokerType(), .isTourney = true}); });
    view->setRoomTypes(static_cast<int>(RoomType::all().size()));
    showRoomType(); // it may have stood there already
}

void PopupQuickTourneyViewMediator::showRoomType() {
    if (const RoomType* room = RoomType::getTypeById(view->roomTypeValue()))
        view->setSelectedRoomType(room->value, room->minDeposit, room->maxDeposit);
}

} // namespace poker::tourney
