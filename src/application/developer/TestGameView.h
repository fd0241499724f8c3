#pragma once

#include "application/developer/SimulatedTable.h"
#include "kit/PickerList.h"
#include "kit/TextInput.h"
#include "kit/ToggleSwitch.h"
#include "mvc/Mediator.h"
#include "popup/frame/BaseView.h"

namespace poker::popup {
class PopupManager;
}

namespace poker::application {

// Describes a table to be looked at without the server.
class TestGameView final : public popup::BaseView {
public:
    static constexpr const char* TYPE = "testGame";
    static constexpr EventName<ControlEvent> ON_SIMULATE_TRIGGERED{"on_simulate_triggered"};

    TestGameView();
    // None while the kind of the table isn't chosen.
    Maybe<SimulateGameVO> game() const;
    void setGame(const SimulateGameVO& game);

private:
    Ref<PickerList> pokerType_;
    Ref<PickerList> placeType_;
    Ref<ToggleSwitch> isVideo_;
    Ref<ToggleSwitch> isVIP_;
    Ref<TextInput> tableName_;
    Ref<TextInput> betAmount_;
    Ref<TextInput> potAmount_;
};

class TestGameViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    void simulate();

    Inject<TestGameView> view;
    Inject<popup::PopupManager> popups;
    Inject<SimulatedTable> table;
};

} // namespace poker::application
