#pragma once

#include "game/panel/ActionSlider.h"
#include "game/panel/BottomActionPanel.h"
#include "game/panel/IActionPanelView.h"

namespace poker::game {

// The three rows of buttons. The bet is chosen by what its subclasses add.
class BaseActionPanelView : public Styled<BaseActionPanelView, LayoutGroup>, public IActionPanelView {
public:
    BaseActionPanelView();

    // From the panel's edges to its rows; NaN leaves an edge free.
    void setPadding(double top, double right, double bottom, double left);

    void setEnableBetRaiseButton(bool isEnabled) override;
    void setBetPanelEnabled(bool) override {}
    void setBetRaiseButtonText(Words text) override;
    int autoActionSelectedIndex() const override { return armed_->selectedIndex(); }
    void setCheckCallButtonText(Words text) override;
    void setCheckCallAllInAutoActionButtonText(Words text) override;
    double betValue() const override { return 0; }
    void setEnableSlider(bool) override {}
    void showActionPanel() override { show(actions_.get()); }
    void hideActionPanel() override;
    void showActionShowDownPanel() override { show(showDown_.get()); }
    void showAutoActionPanel() override { show(autoActions_.get()); }
    void resetAutoActionSelected() override { armed_->setSelectedIndex(NO_AUTO_ACTION); }
    void updateSlider(double, double, double, double) override {}
    void updateButtonPoint(const std::string&, bool, double) override {}

protected:
    void draw() override;
    // At most one row is there.
    virtual void show(ButtonGroup* row);
    virtual void onAction(const std::string& name);
    // What the rows stand on; none: the panel's edge.
    virtual DisplayObject* base() const { return nullptr; }
    virtual Ref<Button> makeActionButton() { return make<Button>(); }
    ButtonGroup& actions() const { return *actions_; }

private:
    Ref<ButtonGroup> makeRow(const std::vector<ButtonItem>& items);

    Ref<ListCollection> actionItems_;
    Ref<ListCollection> autoActionItems_;
    Ref<ButtonGroup> actions_;
    Ref<ButtonGroup> autoActions_;
    Ref<ButtonGroup> showDown_;
    Ref<ToggleGroup> armed_;
    Style<double> paddingTop_{NAN};
    Style<double> paddingRight_{0};
    Style<double> paddingBottom_{0};
    Style<double> paddingLeft_{0};
};

// In a browser: slider and presets lie below the actions.
class ActionPanelView final : public Styled<ActionPanelView, BaseActionPanelView> {
public:
    ActionPanelView();
    void setBetPanelEnabled(bool isEnabled) override { bet_->setEnabled(isEnabled); }
    double betValue() const override { return bet_->value(); }
    void updateSlider(double minimum, double maximum, double step, double value) override;
    void updateButtonPoint(const std::string& name, bool isEnabled, double value) override;

protected:
    void show(ButtonGroup* row) override;
    DisplayObject* base() const override { return bet_->parent() ? bet_.get() : nullptr; }
    Ref<Button> makeActionButton() override;

private:
    Ref<ListCollection> presets_;
    Ref<BottomActionPanel> bet_ = make<BottomActionPanel>();
};

// Everywhere else: the first tap on bet or raise opens a slider above the actions, the second one bets.
class MobileActionPanelView final : public Styled<MobileActionPanelView, BaseActionPanelView> {
public:
    MobileActionPanelView();
    double betValue() const override { return slider_->value(); }
    void setEnableSlider(bool isEnabled) override { isSliderEnabled_ = isEnabled; }
    void updateSlider(double minimum, double maximum, double step, double value) override;
    void updateButtonPoint(const std::string& name, bool isEnabled, double value) override {
        slider_->updatePoint(name, isEnabled, value);
    }

protected:
    void draw() override;
    void show(ButtonGroup* row) override;
    void onAction(const std::string& name) override;

private:
    Ref<ActionSlider> slider_ = make<ActionSlider>();
    Ref<LayoutGroup> box_ = make<LayoutGroup>();
    bool isSliderEnabled_ = false;
};

// An action in a browser: its sign, a line, and the text in what remains.
class ExpandedButton final : public Styled<ExpandedButton, Button> {
protected:
    void draw() override;

private:
    Ref<Image> line_;
};

} // namespace poker::game
