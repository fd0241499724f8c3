#include "lobby/BottomLobbyView.h"

#include "foundation/events/ApplicationEvent.h"
#include "foundation/format/NumberFormatter.h"
#include "foundation/platform/EnvironmentUtil.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/sound/SoundService.h"
#include "game/PokerGameModel.h"
#include "lobby/GameTypeView.h"
#include "lobby/MarketClick.h"

namespace poker::lobby {

using foundation::ApplicationEvent;
using foundation::EnvironmentUtil;
using foundation::SoundService;
using foundation::SystemUtil;

namespace {

struct BarButton {
    EventName<ControlEvent> event;
    const char* label;
    const char* style;
};
constexpr BarButton BUTTONS[] = {
    {BottomLobbyView::BUTTON_LUCK_TRIGGERED, "view.bottomLobby.luck", "theme_style_name_button_lobby_luck"},
    {BottomLobbyView::BUTTON_MARKET_TRIGGERED, "view.bottomLobby.market",
     "theme_style_name_button_lobby_market"},
    {BottomLobbyView::BUTTON_TOP_TRIGGERED, "view.bottomLobby.tops", "theme_style_name_button_lobby_top"},
    {BottomLobbyView::BUTTON_SETTINGS_TRIGGERED, "view.bottomLobby.settings",
     "theme_style_name_button_lobby_settings"}};

double gap() {
    if (EnvironmentUtil::isPoker2()) return SystemUtil::isIOS() ? TINY_INDENT : SMALL_INDENT;
    // A desktop's window may have a tablet's shape, but not its room.
    return isTablet() && !SystemUtil::isDesktopOS() ? 1.5 * SMALL_INDENT : SMALL_INDENT;
}

} // namespace

BottomLobbyView::BottomLobbyView() {
    setLayout(Row{.gap = gap(), .horizontal = HorizontalAlign::CENTER});
    for (const BarButton& row : BUTTONS) {
        auto button = add(make<Button>(phrase(row.label), row.style));
        button->setName(std::string(row.event.name));
        button->listen(ControlEvent::TRIGGERED, this, [this, &row] { raise(row.event); });
        buttons_.push_back(button);
    }
}

void BottomLobbyView::draw() {
    // On a desktop the settings stand apart, as far as there is room.
    if (EnvironmentUtil::isPoker2() && SystemUtil::isDesktopOS() && isInvalid(SIZE | LAYOUT)) {
        const auto row = layout().as<LinearLayout>();
        double left = explicitWidth() - 2 * row->gap() - 2 * SMALL_INDENT;
        for (const Ref<Button>& button : buttons_) {
            button->validate();
            left -= button->width();
        }
        row->setLastGap(std::max(row->gap(), std::min(5 * EXTRA_INDENT, left)));
    }
    LayoutGroup::draw();
}

TableInfoPanel::TableInfoPanel(double height) {
    const auto plate = add(picture("LobbyBottomInfoPanel"), {.left = 0, .top = 0});
    plate->setScale(height / plate->height());
    setSize(plate->width(), height);
    auto lines = add(Column{.gap = TINY_INDENT, .horizontal = HorizontalAlign::CENTER}, CENTERED);
    table_ = lines->add(make<Label>("", "style_label_myriad_pro_semi_bold_small_mint"));
    pokerType_ = lines->add(make<Label>("", "style_label_myriad_pro_semi_bold_small_mint"));
}

void TableInfoPanel::setGameModel(const game::PokerGameModel& game) {
    const auto blind = [](double amount) { return foundation::NumberFormatter::format(amount, 3); };
    const table::TableModel& table = game.table();
    table_->setText(table.name() + " - " + blind(table.minBlind()) + "/" + blind(2.0 * table.minBlind()));
    pokerType_->setText(table.pokerType());
}

void TableInfoPanel::clear() {
    table_->setText("");
    pokerType_->setText("");
}

WebCamBottomLobbyView::WebCamBottomLobbyView(double height) {
    setBackgroundSkin(picture("LobbyBottomBackGround"));
    info_ = make<TableInfoPanel>(height);
    addChildAt(info_, 2);
}

template <class Opening>
void BottomLobbyViewMediator::lead(const EventName<ControlEvent>& button, const Window<Opening>& window,
                                   void (*click)()) {
    view->listen(button, this, [&window, click] {
        click();
        window->open();
    });
}

void BottomLobbyViewMediator::initialize() {
    const auto click = [] { SoundService::getInstance()->vibroClick(); };
    lead(BottomLobbyView::BUTTON_LUCK_TRIGGERED, luck, click);
    lead(BottomLobbyView::BUTTON_MARKET_TRIGGERED, market, marketClick);
    lead(BottomLobbyView::BUTTON_TOP_TRIGGERED, tops, click);
    lead(BottomLobbyView::BUTTON_SETTINGS_TRIGGERED, settings, [] {});
}

void WebCamBottomLobbyViewMediator::initialize() {
    rememberedEvents->listen(
        ApplicationEvent::CREATE_WEBCAM_POKER_GAME, this,
        [this](const Ref<game::PokerGameModel>& game) { view->info().setGameModel(*game); });
    bus->listen(ApplicationEvent::CHANGE_WEBCAM_POKER_GAME, this, [this] { view->info().clear(); });
}

} // namespace poker::lobby
