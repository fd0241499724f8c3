/*
 * Builds gallery pages of the bonus games and their windows, and adds them to the gallery's list.
 * wheel(), slotMachine() and dailyBonus() make windows already filled with fixed prizes and
 * amounts, and the page functions place these on a page. turning() and payments() also plan
 * delayed calls, so their pages go on changing after they have been built.
 */
#include "PageOf.h"
#include "Pages.h"
#include "bonus/MiniGamesService.h"
#include "bonus/automate/AutomateView.h"
#include "bonus/popups/PopupBonusView.h"
#include "bonus/popups/PopupDailyBonusView.h"
#include "controls/View.h"
#include "display/Animator.h"

// Both bonus games and their windows, at rest, turning, won and lost, and in each language.
namespace poker::gallery {

namespace {

using namespace bonus;
using player::CurrencyType;

Bonus money(int currency, double amount) {
    return MoneyBonus{make<player::Currency>(currency, amount)};
}

std::vector<Bonus> prizes() {
    std::vector<Bonus> prizes;
    // 16 prizes, where 0 stands for 5 coins. The second 0 is the last entry and becomes the VIP
    // prize below, so 14 are chips, one is coins and one is VIP.
    for (const double chips :
         {2500, 5000, 3750, 25000, 2500, 12500, 3750, 0, 2500, 5000, 12500, 3750, 50000, 2500, 5000, 0})
        prizes.push_back(chips > 0 ? money(CurrencyType::CHIPS, chips) : money(CurrencyType::COINS, 5));
    prizes.back() = VIPBonus{3};
    return prizes;
}

Ref<PopupBonusView> wheel() {
    auto window = make<PopupBonusView>();
    window->showViewByType(WheelOfFortuneView::CAPTION);
    // The window is told to show the page before pageOf looks for it. The pointer doesn't own the
    // page.
    auto* wheel = &pageOf<WheelOfFortuneView>(*window);
    wheel->setPrizes(prizes());
    wheel->setSpinPrice(1);
    return window;
}

Ref<PopupBonusView> slotMachine() {
    auto window = make<PopupBonusView>();
    window->showViewByType(AutomateView::TYPE);
    auto* machine = &pageOf<AutomateView>(*window);
    machine->setValues({{1, 2, 3, 4, 5, 6}, {1, 2, 3, 4, 5, 6}, {1, 2, 3, 4, 5, 6}});
    // The second number matches the digits of the first: ten here, six for the bet.
    machine->setLabelCurrencyText(AutomateView::digits(1234567890, 10));
    machine->setBetLabelText(AutomateView::digits(500000, 6));
    machine->setLaunchButtonLabel(phrase("popups.bonus.automate.launchCaption"));
    machine->setDecrementButtonIsEnabled(false);
    return window;
}

Ref<PopupDailyBonusView> dailyBonus(int day, bool isWheel) {
    auto window = make<PopupDailyBonusView>();
    window->setTitle(phrase("popups.dailyBonus.caption"));
    window->setCollectButtonLabel(phrase("popups.dailyBonus.collectButton"));
    const std::vector<Bonus> list{
        money(0, 1000), money(0, 1500),   WheelSpinBonus{"FREE"}, money(CurrencyType::COINS, 5),
        VIPBonus{1},    money(0, 150000), WheelSpinBonus{"VIP"}};
    window->setDailyBonusList(list, day);
    const bool isApp = !assets::Size::isInBrowser;
    // 6 for the days without a wheel in the browser, 7 otherwise.
    window->setHeightItemDays(SHP(isApp || isWheel ? 7 : 6));
    window->setVisibleDailyBonus(!isWheel);
    if (isWheel) {
        window->setSize(SHP(isApp ? 104 : 90), SHP(isApp ? 85 : 75));
        window->addWheel("FREE");
        window->wheel()->setPrizes(prizes());
        window->wheel()->setSpinFree();
    } else {
        window->setSize(SHP(isApp ? 91 : 80), SHP(isApp ? 85 : 65));
        window->showDailyBonusAmount(150000, PopupDailyBonusView::CHIPS);
    }
    return window;
}

Ref<DisplayObject> beside(const Ref<Control>& left, const Ref<Control>& right) {
    auto all = make<StageGroup>();
    all->add(left, {.left = 2, .middle = 0});
    all->add(right, {.right = 2, .middle = 0});
    return all;
}

// Turns as it does for the player, and comes to rest before the last picture.
Ref<DisplayObject> turning(GpuStage& stage) {
    const auto wheels = wheel();
    const auto machines = slotMachine();
    const auto all = beside(machines, wheels);
    // On the stage and validated before anything starts, since drum and machine begin to turn
    // within this function, not after it.
    stage.addChild(all);
    ValidationQueue::get().validateAll();
    auto* page = &pageOf<WheelOfFortuneView>(*wheels);
    auto* machine = &pageOf<AutomateView>(*machines);
    page->setEnableSpinButton(false);
    page->launchLamps();
    page->startDrumRotation();
    // The drum has been turning for 1.1 seconds when it learns the winner; the machine's lamp
    // follows at 1.2.
    Animator::current().delayedCall(1.1, bind(page, [page] { page->setWinnerLotData(3); }));
    machine->setLabelCurrencyText("good luck!");
    machine->setLaunchButtonIsEnabled(false);
    machine->setCurrencyTypeButtonIsEnabled(false);
    machine->setIncrementButtonIsEnabled(false);
    machine->turnUp();
    Animator::current().delayedCall(1.2, bind(machine, [machine] { machine->animateWinLamp(); }));
    return all;
}

Ref<DisplayObject> payments() {
    const auto window = slotMachine();
    auto* machine = &pageOf<AutomateView>(*window);
    // The window isn't on the stage yet when this function returns, so the payments open half a
    // second later, after a validation.
    Animator::current().delayedCall(0.5, bind(machine, [machine] {
                                        ValidationQueue::get().validateAll();
                                        machine->showPaymentsInfo();
                                    }));
    // The empty group takes the right side, so the machine stands on the left as in games().
    return beside(window, make<LayoutGroup>());
}

Ref<DisplayObject> won() {
    const auto coins = dailyBonus(7, false);
    // Replaces the 150000 chips that dailyBonus() has set.
    coins->showDailyBonusAmount(5, PopupDailyBonusView::COINS);
    const auto vip = dailyBonus(1, false);
    vip->showDailyBonusAmount(3, PopupDailyBonusView::VIP);
    auto all = make<DisplayContainer>();
    // The second window starts 340 further right: at a scale of 0.95 there is room for a width of
    // 357 before they touch.
    for (const auto& [window, x] : {std::pair{coins, 4}, {vip, 344}}) {
        window->setScale(0.95);
        window->moveTo(x, 20);
        all->addChild(window);
    }
    return all;
}

Ref<DisplayObject> games() {
    return beside(slotMachine(), wheel());
}
Ref<DisplayObject> daily() {
    auto all = make<DisplayContainer>();
    // Day 6 without the wheel and day 3 with it, so both branches of dailyBonus() are seen.
    for (const auto& [window, x] : {std::pair{dailyBonus(6, false), 4}, {dailyBonus(3, true), 322}}) {
        window->setScale(0.9);
        window->moveTo(x, 40);
        all->addChild(window);
    }
    return all;
}

// Initialising this constant adds the pages. The list is passed as a function, so addPages decides
// when it is made.
const bool isAdded = addPages([] {
    return std::vector<Page>{{"movements-bonus", turning},
                             {"bonus-payments", payments},
                             {"bonus-won", won},
                             {"bonus-games", games, EACH_LANGUAGE},
                             {"bonus-daily", daily, EACH_LANGUAGE}};
});

} // namespace

} // namespace poker::gallery
