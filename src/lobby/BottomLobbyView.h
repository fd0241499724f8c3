#pragma once

#include "controls/View.h"
#include "mvc/Mediator.h"
#include "popup/Windows.h"

namespace poker::game {
class PokerGameModel;
}

namespace poker::lobby {

// The row of buttons at the lower edge of the lobby.
class BottomLobbyView : public Styled<BottomLobbyView, LayoutGroup> {
public:
    static constexpr EventName<ControlEvent> BUTTON_LUCK_TRIGGERED{"button_luck_triggered"};
    static constexpr EventName<ControlEvent> BUTTON_MARKET_TRIGGERED{"button_market_triggered"};
    static constexpr EventName<ControlEvent> BUTTON_TOP_TRIGGERED{"button_top_triggered"};
    static constexpr EventName<ControlEvent> BUTTON_SETTINGS_TRIGGERED{"button_settings_triggered"};

    BottomLobbyView();

protected:
    void draw() override;

private:
    std::vector<Ref<Button>> buttons_;
};

// Names the table that the lobby shows, as wide as its picture at the bar's height.
class TableInfoPanel final : public Styled<TableInfoPanel, LayoutGroup> {
public:
    explicit TableInfoPanel(double height);
    void setGameModel(const game::PokerGameModel& game);
    void clear();
    const std::string& tableLine() const { return table_->text(); }
    const std::string& pokerTypeLine() const { return pokerType_->text(); }

private:
    Ref<Label> table_;
    Ref<Label> pokerType_;
};

// Has the panel in its middle.
class WebCamBottomLobbyView final : public Styled<WebCamBottomLobbyView, BottomLobbyView> {
public:
    explicit WebCamBottomLobbyView(double height);
    TableInfoPanel& info() const { return *info_; }

private:
    Ref<TableInfoPanel> info_;
};

// Leads to the windows.
class BottomLobbyViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    template <class Opening>
    using Window = Inject<popup::Window<Opening>>;
    template <class Opening>
    void lead(const EventName<ControlEvent>& button, const Window<Opening>& window, void (*click)());

    Inject<BottomLobbyView> view;
    Window<popup::BonusGamesOpening> luck;
    Window<popup::MarketOpening> market;
    Window<popup::TopPlayersOpening> tops;
    Window<popup::SettingsOpening> settings;
};

class WebCamBottomLobbyViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    Inject<WebCamBottomLobbyView> view;
};

} // namespace poker::lobby
