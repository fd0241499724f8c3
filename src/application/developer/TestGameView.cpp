#include "application/developer/TestGameView.h"

#include <cstdlib>

#include "application/developer/Form.h"
#include "controls/Lists.h"
#include "foundation/storage/StorageManager.h"
#include "popup/PopupManager.h"
#include "table/TableKinds.h"

namespace poker::application {

using table::PlaceType;
using table::PokerType;

namespace {

constexpr const char* POKER_TYPES[] = {PokerType::HOLDEM, PokerType::OMAHA};
constexpr const char* PLACE_NAMES[] = {"TWO", "FIVE", "NINE"};
constexpr int PLACES[] = {PlaceType::TWO, PlaceType::FIVE, PlaceType::NINE};

constexpr const char* STORE = "Game_test";
constexpr const char* KEY = "simulateGameVO";

template <std::size_t N>
Ref<PickerList> addPicker(LayoutGroup& form, const char* caption, const char* prompt,
                          const char* const (&names)[N]) {
    auto picker = addLine(form, caption, make<PickerList>());
    picker->setPrompt(prompt);
    picker->setDataProvider(make<ListCollection>(std::vector<Any>(std::begin(names), std::end(names))));
    return picker;
}

Ref<ToggleSwitch> addSwitch(LayoutGroup& form, const char* caption) {
    auto toggle = addLine(form, caption, make<ToggleSwitch>());
    toggle->setLabels(phrase("popups.toggleSwitch.on"), phrase("popups.toggleSwitch.off"));
    return toggle;
}

Ref<TextInput> addText(LayoutGroup& form, const char* caption, const char* text) {
    auto input = addLine(form, caption, make<TextInput>());
    input->setText(text);
    return input;
}
Ref<TextInput> addAmount(LayoutGroup& form, const char* caption) {
    auto input = addText(form, caption, "100");
    input->setAccepts(isDigit);
    return input;
}

double amountOf(const TextInput& input) {
    return input.text().empty() ? NaN : std::strtod(input.text().c_str(), nullptr);
}
std::string amountText(double amount) {
    return std::isnan(amount) ? "1" : numberText(amount);
}

} // namespace

TestGameView::TestGameView() {
    auto scrolling = add(make<controls::CustomScrollContainer>(), FILLING);
    LayoutGroup& form = scrolling->group();
    form.setLayout(Column{.gap = 10, .horizontal = HorizontalAlign::CENTER});
    form.add(make<Label>("Simulate game", "style_label_myriad_pro_semi_bold_medium_centered"));
    pokerType_ = addPicker(form, "Poker type:", "Poker type", POKER_TYPES);
    placeType_ = addPicker(form, "Place type:", "Place type", PLACE_NAMES);
    isVideo_ = addSwitch(form, "Is video:");
    isVIP_ = addSwitch(form, "Is VIP:");
    tableName_ = addText(form, "Table name:", "TableName");
    betAmount_ = addAmount(form, "Bet amount:");
    potAmount_ = addAmount(form, "Pot amount:");
    form.add(make<Button>("Simulate"))->listen(ControlEvent::TRIGGERED, this, [this] {
        raise(ON_SIMULATE_TRIGGERED);
    });
}

Maybe<SimulateGameVO> TestGameView::game() const {
    const int type = pokerType_->selectedIndex();
    const int places = placeType_->selectedIndex();
    if (type < 0 || places < 0) return {};
    return SimulateGameVO{.pokerType = POKER_TYPES[type],
                          .placeType = PLACES[places],
                          .isVideo = isVideo_->isSelected(),
                          .isVIP = isVIP_->isSelected(),
                          .tableName = tableName_->text(),
                          .betAmount = amountOf(*betAmount_),
                          .potAmount = amountOf(*potAmount_)};
}

void TestGameView::setGame(const SimulateGameVO& game) {
    pokerType_->setSelectedIndex(game.pokerType == PokerType::HOLDEM ? 0 : 1);
    placeType_->setSelectedIndex(game.placeType == PlaceType::TWO    ? 0
                                 : game.placeType == PlaceType::FIVE ? 1
                                                                     : 2);
    isVideo_->setSelected(game.isVideo);
    isVIP_->setSelected(game.isVIP);
    tableName_->setText(std::string(game.tableName));
    betAmount_->setText(amountText(game.betAmount));
    potAmount_->setText(amountText(game.potAmount));
}

void TestGameViewMediator::initialize() {
    view->listen(TestGameView::ON_SIMULATE_TRIGGERED, this, &TestGameViewMediator::simulate);
    if (const auto stored = foundation::StorageManager(STORE).getValue<SimulateGameVO>(KEY))
        view->setGame(*stored);
}

void TestGameViewMediator::simulate() {
    const Maybe<SimulateGameVO> game = view->game();
    if (!game) return;
    popups->closeAll();
    foundation::StorageManager(STORE).setValue(KEY, *game);
    table->open(*game);
}

} // namespace poker::application
