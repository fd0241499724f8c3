#include "settings/SettingsAccountView.h"

#include <algorithm>

#include "controls/Lists.h"
#include "controls/View.h"
#include "foundation/locale/ILocaleUtil.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/text/StringUtil.h"
#include "player/currencies/CurrencyService.h"
#include "player/currencies/UserCurrenciesModel.h"
#include "player/user/AccountCommands.h"
#include "player/user/UserProfileModel.h"
#include "popup/IPromptManager.h"
#include "runtime/Stage.h"
#include "social/SocialEvent.h"
#include "social/SocialService.h"

namespace poker::settings {

using foundation::SystemUtil;
using player::CurrencyType;
using player::UserApplicationModel;

namespace {

constexpr const char* GREEN = "theme_style_name_button_action_green";
constexpr const char* RED = "theme_style_name_button_action_red";
constexpr const char* CAPTION = "style_label_myriad_pro_condensed_small";
const Place WHOLE_ROW{.percentWidth = 100};
constexpr double BUTTON_WIDTH = 84; // one below the other

// Latin and Russian letters, digits, _, ( ), @.
bool isNickNameLetter(char32_t letter) {
    const auto isIn = [letter](char32_t first, char32_t last) { return letter >= first && letter <= last; };
    return isIn('A', 'Z') || isIn('a', 'z') || isIn(0x410, 0x44F) || isIn('0', '9') || letter == '_' ||
           letter == '(' || letter == ')' || letter == '@';
}

std::uint32_t getSocialColor(const std::string& netType) {
    if (netType == "VK" || netType == "FB") return 0x192C60;
    if (netType == "GOOGLE_PLAY") return 0x00CC00;
    if (netType == "OK") return 0xE48947;
    return 0x00ABE3;
}

bool isGuest(const std::string& netType) {
    return netType == "GUEST" || netType == "LOCAL";
}
// Whether there is no page of the player's that others could open.
bool hasNoPage(const std::string& netType) {
    return isGuest(netType) || netType == "GOOGLE_PLAY";
}

void addLine(LayoutGroup& page) {
    page.add(picture("separationLine_white"), {.height = SHP(0.5), .percentWidth = 100});
}

} // namespace

SettingsAccountView::SettingsAccountView() {
    auto scrolling = add(make<controls::CustomScrollContainer>(), FILLING);
    LayoutGroup& page = scrolling->group();
    page.setLayout(Column{.gap = 6, .horizontal = HorizontalAlign::CENTER});

    page.add(make<Label>(phrase("popups.settings.account.nicknameCaption"), CAPTION), WHOLE_ROW);
    auto name = page.add(Row{.gap = GAP}, WHOLE_ROW);
    nickName_ = name->add(make<TextInput>(), WHOLE_ROW);
    nickName_->setMaxChars(UserApplicationModel::MAX_NICKNAME_LENGTH);
    nickName_->setAccepts(isNickNameLetter);
    nickName_->listen(ControlEvent::CHANGE, this, [this] { raise(ON_NICKNAME_KEY_DOWN); });
    nickName_->listen(ControlEvent::ENTER, this, [this] {
        if (ok_->isEnabled()) raise(ON_NICKNAME_ENTER);
    });
    ok_ = name->add(make<Button>(phrase("popups.settings.account.buttonOk"), GREEN),
                    {.width = BUTTON_WIDTH, .height = CONTROL_SIZE});
    ok_->listen(ControlEvent::TRIGGERED, this, [this] { raise(ON_BUTTON_OK_TRIGGERED); });

    addLine(page);
    anonymousRow_ = page.add(Row{}, WHOLE_ROW);
    anonymous_ = anonymousRow_->add(make<Check>(phrase("popups.settings.account.radioAnonymous")), WHOLE_ROW);
    anonymous_->setWordWrap(true);
    anonymousTap_ = make<Tap>(*anonymousRow_);
    anonymousRow_->listen(ControlEvent::TRIGGERED, this, [this] {
        if (!anonymous_->isEnabled()) raise(ON_ANONYMOUS_TRIGGERED);
    });
    if (!SystemUtil::isAppRuntime()) return;
    addLine(page);
    addLogout(page);
    addLine(page);
    addId(page);
}

void SettingsAccountView::addLogout(LayoutGroup& page) {
    auto row = page.add(Row{.gap = SHP(2)}, WHOLE_ROW);
    row->add(make<Label>(phrase("popups.settings.account.logged"), CAPTION));
    badge_ = row->add(make<LayoutGroup>(), {.width = SHP(8), .height = SHP(8)});
    row->add(make<LayoutGroup>(), WHOLE_ROW); // the button stands at the right end
    auto logout =
        row->add(make<Button>(phrase("popups.settings.account.logout"), RED), {.height = CONTROL_SIZE});
    logout->setMinWidth(BUTTON_WIDTH);
    logout->listen(ControlEvent::TRIGGERED, this, [this] { raise(ON_BUTTON_LOGOUT_TRIGGERED); });
}

void SettingsAccountView::addId(LayoutGroup& page) {
    auto row = page.add(Row{.gap = GAP}, WHOLE_ROW);
    row->add(make<Label>(phrase("popups.settings.account.yourId"), CAPTION));
    auto well = row->add(make<LayoutGroup>(), {.height = CONTROL_SIZE, .percentWidth = 100});
    well->setBackgroundSkin(scale9("text_input_default"));
    id_ = well->add("", {.left = DEFAULT_INDENT, .right = DEFAULT_INDENT, .middle = 0});
    auto copy =
        row->add(make<Button>(phrase("popups.settings.account.copy"), GREEN), {.height = CONTROL_SIZE});
    copy->setMinWidth(BUTTON_WIDTH);
    copy->listen(ControlEvent::TRIGGERED, this, [this] { raise(ON_ID_LABEL_TRIGGERED); });
}

void SettingsAccountView::setOk(bool isEnabled, const std::string& styleName, Words text) {
    ok_->setEnabled(isEnabled);
    ok_->setStyleName(styleName);
    ok_->setLabel(std::move(text));
}

void SettingsAccountView::setAnonymousEnabled(bool isEnabled) {
    anonymous_->setEnabled(isEnabled);
    anonymous_->setTouchable(isEnabled); // taps are the row's then
}

void SettingsAccountView::setLogoutButtonNetType(const std::string& netType) {
    if (!badge_) return;
    badge_->removeChildren();
    const auto ground = badge_->add(scale9("socialButton"), FILLING);
    ground->setColor(getSocialColor(netType));
    std::string network = netType;
    std::ranges::transform(network, network.begin(), [](unsigned char c) { return std::tolower(c); });
    badge_->add(picture("settingsSocialIcon_" + network, 0.7 * SHP(8)), CENTERED);
}

void SettingsAccountView::setId(const std::string& id) {
    if (id_) id_->setText(id);
}

void SettingsAccountViewMediator::initialize() {
    using View = SettingsAccountView;
    view->setNickName(std::string(user->nickName()));
    view->setId(std::string(user->globalUserId()));
    netType_ = social->socialNetType();
    view->setLogoutButtonNetType(isGuest(netType_) ? "GUEST" : netType_);
    prepareAnonymousCheckOptions();
    updateButtonOkState();

    view->listen(View::ON_BUTTON_OK_TRIGGERED, this, &SettingsAccountViewMediator::changeNickName);
    view->listen(View::ON_NICKNAME_ENTER, this, &SettingsAccountViewMediator::changeNickName);
    view->listen(View::ON_NICKNAME_KEY_DOWN, this, &SettingsAccountViewMediator::onTextChange);
    view->listen(View::ON_ID_LABEL_TRIGGERED, this, &SettingsAccountViewMediator::copyId);
    view->listen(View::ON_BUTTON_LOGOUT_TRIGGERED, this, &SettingsAccountViewMediator::logOut);
    const auto update = bind(this, &SettingsAccountViewMediator::updateButtonOkState);
    request->isPending.changed.add(update);
    user->profile().nickName.changed.add(update);
    user->currencies().updateSignal.add(bind(this, [this] { updateButtonOkState(); }));
}

void SettingsAccountViewMediator::destroy() {
    hideFreeChange();
    if (!hasLoggedOut_ && !hasNoPage(netType_)) user->changeAnonymity(view->isAnonymous());
}

bool SettingsAccountViewMediator::hasNewName() const {
    const std::string& name = view->nickName();
    return foundation::StringUtil::length(name) >= UserApplicationModel::MIN_NICKNAME_LENGTH &&
           name != user->nickName();
}

bool SettingsAccountViewMediator::canPay() const {
    return user->freeNickChange || currencies->isCurrencyAvailableById(
                                       CurrencyType::COINS, player::CurrencyService::CHANGE_NICK_PRICE);
}

// Nothing is asked twice: a second answer might cost coins again.
void SettingsAccountViewMediator::updateButtonOkState() {
    const bool isPossible = hasNewName() && !request->isPending;
    view->setOk(isPossible, isPossible && !canPay() ? RED : GREEN,
                user->freeNickChange
                    ? phrase("popups.settings.account.buttonOk")
                    : phrase("common.currencies.coinsCount", player::CurrencyService::CHANGE_NICK_PRICE));
}

void SettingsAccountViewMediator::onTextChange() {
    updateButtonOkState();
    if (hasNewName() && user->freeNickChange && !request->isPending) showFreeChange();
}

void SettingsAccountViewMediator::changeNickName() {
    hideFreeChange();
    const Text name = view->nickName();
    if (canPay()) return user->changeNickName(name);
    market->open({.openPage = "coins.caption"});
}

void SettingsAccountViewMediator::prepareAnonymousCheckOptions() {
    view->setAnonymousEnabled(!hasNoPage(netType_));
    const auto show = [this] {
        view->setAnonymous(!hasNoPage(netType_) && user->profile().allowOpenProfile);
    };
    show();
    user->profile().allowOpenProfile.changed.add(bind(this, show)); // also when the server refuses his choice
    const char* reason = isGuest(netType_) ? "popups.settings.account.errorRadioAnonymousGUEST"
                                           : "popups.settings.account.errorRadioAnonymousSocialGO";
    view->listen(SettingsAccountView::ON_ANONYMOUS_TRIGGERED, this,
                 [this, reason] { prompts->showPrompt(locale->getPhrase(reason), popup::PromptIcon::INFO); });
}

void SettingsAccountViewMediator::copyId() {
    stage->setClipboard(std::string(user->globalUserId()));
    prompts->showPrompt(locale->getPhrase("popups.settings.account.copySuccess"), popup::PromptIcon::INFO);
}

void SettingsAccountViewMediator::logOut() {
    if (std::exchange(hasLoggedOut_, true)) return;
    popups->closeAll();
    bus->raise(social::SocialEvent::ON_USER_LOGOUT);
}

// Tells in a callout above the OK button that the change is free; again with every letter that is typed.
void SettingsAccountViewMediator::showFreeChange() {
    if (!freeChange_) {
        freeChange_ = make<Callout>();
        freeChange_->setStyleName("style_name_callout");
        freeChange_->setSides({IconPosition::TOP});
    }
    if (freeChange_->isOpen()) return;
    auto text = make<Label>(phrase("popups.settings.account.changeNickNameInfo"));
    text->setWordWrap(true);
    text->setMaxWidth(view->width() / 2);
    freeChange_->open(text, view->ok());
}

void SettingsAccountViewMediator::hideFreeChange() {
    if (freeChange_) std::exchange(freeChange_, nullptr)->dispose();
}

} // namespace poker::settings
