#include "settings/SettingPages.h"

#include "assets/locales/DeviceService.h"
#include "controls/View.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/platform/SystemUtil.h"
#include "popup/PopupManager.h"
#include "settings/PopupSettingsView.h"
#include "settings/SettingRow.h"

namespace poker::settings {

using foundation::Locale;
using foundation::SettingEvent;
using foundation::SettingName;

namespace {

constexpr Toggle SOUND{"popups.settings.media.sound", SettingName::SOUND_ON,
                       SettingEvent::ON_SOUND_ON_SETTING_CHANGE};
constexpr Toggle MUSIC{"popups.settings.media.music", SettingName::MUSIC_ON,
                       SettingEvent::ON_MUSIC_ON_SETTING_CHANGE};
constexpr Toggle VIBRATION{"popups.settings.media.vibration", SettingName::VIBRATION_ON,
                           SettingEvent::ON_VIBRATION_ON_SETTING_CHANGE};
constexpr Toggle COMBINATION{"popups.settings.game.hideCombo", SettingName::COMBO_ON,
                             SettingEvent::ON_COMBO_ON_SETTING_CHANGE};
constexpr Toggle REBUY{"popups.settings.game.autoRebuy", SettingName::REBUY_ON,
                       SettingEvent::ON_REBUY_ON_SETTING_CHANGE};

const Place ROW{.percentWidth = 80};
const Column ROWS{.gap = 25, .horizontal = HorizontalAlign::CENTER, .vertical = VerticalAlign::MIDDLE};

void showFlag(Button& button, const Locale& locale) {
    constexpr double SIZE = 20;
    button.setIcon(picture("Locale_" + locale.code(), SIZE));
}

} // namespace

void SettingsListItemRenderer::initialize() {
    setLayout(make<VerticalLayout>());
    button_->addStyleName("zo-mobile-picker-list-item-renderer");
    button_->setToggle(false);
    button_->setTouchable(false); // the list follows the touches of its rows
    button_->setHeight(30);
    button_->setGap(5);
    button_->setPadding(5);
    addChild(button_);
}

void SettingsListItemRenderer::commitData() {
    button_->setLabel(item().name());
    showFlag(*button_, item());
}

void SettingsListItemRenderer::draw() {
    button_->setWidth(explicitWidth());
    button_->setSelected(isSelected());
    RowOf::draw();
}

SettingsMediaView::SettingsMediaView() : BaseView(ROWS) {
    add(make<SettingRow>(SOUND), ROW);
    add(make<SettingRow>(MUSIC), ROW);
    if (foundation::SystemUtil::isAppRuntime()) add(make<SettingRow>(VIBRATION), ROW);
    auto row = add(poker::Row{}, ROW);
    row->add(make<Label>(phrase("popups.settings.lang"), "style_label_myriad_pro_condensed_small"),
             {.percentWidth = 50});
    languages_ = row->add(make<PickerList>(), {.percentWidth = 50});
    languages_->setLabelFunction([](const Any& item) { return item.get<Locale>().name(); });
    languages_->setButtonInitializer(
        [](Button& button, const Any& item) { showFlag(button, item.get<Locale>()); });
    languages_->setRowFactory([] { return make<SettingsListItemRenderer>(); });
    languages_->listen(ControlEvent::CHANGE, this, [this] {
        if (!shown_.empty() && chosenLanguage() != shown_) raise(ON_LANGUAGE_LIST_CHANGE);
    });
}

void SettingsMediaView::setLanguageListCollection(const std::vector<Locale>& locales,
                                                  const std::string& current) {
    shown_.clear();
    const auto items = make<Items<Locale>>(locales);
    languages_->setDataProvider(items);
    languages_->setSelectedIndex(
        items->indexOf([&](const Locale& locale) { return locale.code() == current; }));
    shown_ = current;
}

std::string SettingsMediaView::chosenLanguage() const {
    const Any item = languages_->selectedItem();
    return item.isNone() ? "" : item.get<Locale>().code();
}

void SettingsMediaViewMediator::initialize() {
    view->setLanguageListCollection(device->locales(), device->currentLocaleCode());
    view->listen(SettingsMediaView::ON_LANGUAGE_LIST_CHANGE, this,
                 &SettingsMediaViewMediator::changeLanguage);
}

void SettingsMediaViewMediator::changeLanguage() {
    const Text code = view->chosenLanguage();
    popups->closeByClass<PopupSettingsView>();
    bus->raise(foundation::ApplicationEvent::CHANGE_LANGUAGE, {.localeCode = code});
}

SettingsGameView::SettingsGameView() : BaseView(ROWS) {
    add(make<SettingRow>(COMBINATION), ROW);
    add(make<SettingRow>(REBUY), ROW);
}

} // namespace poker::settings
