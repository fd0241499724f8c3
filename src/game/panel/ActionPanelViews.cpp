#include "game/panel/ActionPanelViews.h"

#include "controls/View.h"

namespace poker::game {

namespace {

constexpr const char* CALL_STYLE = "theme_style_name_button_game_action_call";
constexpr const char* FOLD_STYLE = "theme_style_name_button_game_action_fold";
constexpr const char* RAISE_STYLE = "theme_style_name_button_game_action_raise";

template <class E>
std::string nameOf(const EventName<E>& event) {
    return std::string(event.name);
}

struct PresetLabel {
    const char* name;
    const char* label;
};
constexpr PresetLabel PRESETS[] = {{BetPoint::FIVE, "1/2"},
                                   {BetPoint::SEVEN_FIVE, "3/4"},
                                   {BetPoint::BANK, "BANK"},
                                   {BetPoint::ALL_IN, "ALL IN"}};

} // namespace

BaseActionPanelView::BaseActionPanelView() : armed_(make<ToggleGroup>()) {
    armed_->setSelectionRequired(false);
    actions_ = makeRow({{.name = nameOf(ActionPanelEvent::FOLD),
                         .label = phrase("view.actionPanel.fold"),
                         .styleName = FOLD_STYLE},
                        {.name = nameOf(ActionPanelEvent::CHECK_CALL),
                         .label = phrase("view.actionPanel.check"),
                         .styleName = CALL_STYLE},
                        {.name = nameOf(ActionPanelEvent::BET_RAISE),
                         .label = phrase("view.actionPanel.raise"),
                         .styleName = RAISE_STYLE}});
    actions_->setButtonFactory([this] { return makeActionButton(); });
    actionItems_ = actions_->dataProvider();
    autoActions_ = makeRow({{.name = std::to_string(CHECK_FOLD),
                             .label = phrase("view.actionPanel.checkOrFold"),
                             .styleName = FOLD_STYLE,
                             .isToggle = true},
                            {.name = std::to_string(CHECK_CALL_ALLIN),
                             .label = phrase("view.actionPanel.check"),
                             .styleName = CALL_STYLE,
                             .isToggle = true},
                            {.name = std::to_string(CALL_ANY_CHECK),
                             .label = phrase("view.actionPanel.callAnyOrCheck"),
                             .styleName = RAISE_STYLE,
                             .isToggle = true}});
    autoActions_->setButtonFactory([this] {
        auto toggle = make<ToggleButton>();
        armed_->addItem(toggle);
        return Ref<Button>(toggle);
    });
    autoActionItems_ = autoActions_->dataProvider();
    showDown_ = makeRow({{.name = nameOf(ActionPanelEvent::SHOW),
                          .label = phrase("view.actionPanel.show"),
                          .styleName = CALL_STYLE},
                         {.name = nameOf(ActionPanelEvent::MUCK),
                          .label = phrase("view.actionPanel.muck"),
                          .styleName = FOLD_STYLE}});
}

Ref<ButtonGroup> BaseActionPanelView::makeRow(const std::vector<ButtonItem>& items) {
    auto row = make<ButtonGroup>();
    row->setStyleName("theme_style_name_game_action_button_group");
    row->setDataProvider(make<ListCollection>(std::vector<Any>(items.begin(), items.end())));
    row->listen(ButtonGroup::TRIGGERED, this, [this](const Any& button, ControlEvent& event) {
        event.stopPropagation();
        const auto& item = button.get<ButtonItem>();
        if (!item.isToggle) onAction(item.name);
    });
    return row;
}

void BaseActionPanelView::setPadding(double top, double right, double bottom, double left) {
    setStyle(paddingTop_, top);
    setStyle(paddingRight_, right);
    setStyle(paddingBottom_, bottom);
    setStyle(paddingLeft_, left);
}

void BaseActionPanelView::setEnableBetRaiseButton(bool isEnabled) {
    actionItems_->changeField(nameOf(ActionPanelEvent::BET_RAISE), &ButtonItem::isEnabled, isEnabled);
}
void BaseActionPanelView::setBetRaiseButtonText(Words text) {
    actionItems_->changeField(nameOf(ActionPanelEvent::BET_RAISE), &ButtonItem::label, text);
}
void BaseActionPanelView::setCheckCallButtonText(Words text) {
    actionItems_->changeField(nameOf(ActionPanelEvent::CHECK_CALL), &ButtonItem::label, text);
}
void BaseActionPanelView::setCheckCallAllInAutoActionButtonText(Words text) {
    autoActionItems_->changeField(std::to_string(CHECK_CALL_ALLIN), &ButtonItem::label, text);
}

void BaseActionPanelView::hideActionPanel() {
    setVisible(false);
    if (!isInitialized()) return;
    resetAutoActionSelected();
    show(nullptr);
    setVisible(false);
}

void BaseActionPanelView::show(ButtonGroup* row) {
    setVisible(true);
    for (const Ref<ButtonGroup>& other : {actions_, autoActions_, showDown_}) {
        if (other.get() == row) {
            add(other);
        } else {
            other->removeFromParent();
        }
    }
    invalidate(STYLES);
}

void BaseActionPanelView::onAction(const std::string& name) {
    for (const auto& event : {ActionPanelEvent::FOLD, ActionPanelEvent::CHECK_CALL,
                              ActionPanelEvent::BET_RAISE, ActionPanelEvent::SHOW, ActionPanelEvent::MUCK}) {
        if (event.name == name) return raise(event);
    }
}

void BaseActionPanelView::draw() {
    if (isInvalid(STYLES)) {
        for (const Ref<ButtonGroup>& row : {actions_, autoActions_, showDown_})
            row->setPlace({.left = *paddingLeft_,
                           .right = *paddingRight_,
                           .top = *paddingTop_,
                           .bottom = *paddingBottom_,
                           .above = Weak<DisplayObject>(base())});
    }
    LayoutGroup::draw();
}

// --- in a browser

ActionPanelView::ActionPanelView() {
    std::vector<Any> items;
    for (const PresetLabel& preset : PRESETS)
        items.emplace_back(ButtonItem{.name = preset.name,
                                      .label = preset.label,
                                      .styleName = "THEME_STYLE_NAME_BUTTON_GAME_ACTION_BANK"});
    presets_ = make<ListCollection>(items);
    bet_->setButtonDataProvider(presets_);
    bet_->listen(ControlEvent::CHANGE, this, [this](ControlEvent& event) {
        event.stopPropagation();
        raise(ActionPanelEvent::ON_BET_CHANGE);
    });
    bet_->listen(ButtonGroup::TRIGGERED, this, [this](const Any& button, ControlEvent& event) {
        event.stopPropagation();
        raise(BetPresetEvent::ON_BET_CHANGE_TRIGGERED_VALUE, button.get<ButtonItem>().name);
    });
}

Ref<Button> ActionPanelView::makeActionButton() {
    return make<ExpandedButton>();
}

void ActionPanelView::updateSlider(double minimum, double maximum, double step, double value) {
    bet_->setRange(minimum, maximum, step);
    bet_->setValue(value);
}

void ActionPanelView::updateButtonPoint(const std::string& name, bool isEnabled, double) {
    presets_->changeField(name, &ButtonItem::isEnabled, isEnabled);
}

void ActionPanelView::show(ButtonGroup* row) {
    if (row == &actions()) {
        add(bet_, {.left = 5, .right = 5, .bottom = 3});
    } else {
        bet_->removeFromParent();
    }
    BaseActionPanelView::show(row);
}

void ExpandedButton::draw() {
    if (labelRenderer()) labelRenderer()->setScale(1);
    Button::draw();
    DisplayObject* const icon = shownIcon();
    if (!icon || !labelRenderer()) return; // an action without a sign is laid out like any button
    const double square = height();
    if (!line_) addChild(line_ = picture("actionPanel_icon_verticalLine"));
    line_->setHeight(square - 6);
    icon->moveTo((square - icon->width()) / 2, icon->y());
    line_->moveTo(square, (height() - line_->height()) / 2);
    // No digit of an amount may be missing: a long one gets smaller.
    TextRenderer& text = *labelRenderer();
    const double room = width() - square - 2 * TINY_INDENT;
    text.setMaxWidth(INFINITY);
    text.validate();
    const double scale = std::min(1.0, room / text.width());
    text.setScale(scale);
    text.moveTo((width() - scale * text.width() + square) / 2, (height() - scale * text.height()) / 2);
}

// --- everywhere else

MobileActionPanelView::MobileActionPanelView() {
    box_->setBackgroundSkin(scale9("actionPanel_fon"));
    slider_->setSize(50, 200);
    box_->add(slider_);
    for (auto preset = std::rbegin(PRESETS); preset != std::rend(PRESETS); ++preset)
        slider_->addPoint(preset->name, preset->label);
    slider_->listen(ControlEvent::CHANGE, this, [this](ControlEvent& event) {
        event.stopPropagation();
        raise(ActionPanelEvent::ON_BET_CHANGE);
    });
}

void MobileActionPanelView::updateSlider(double minimum, double maximum, double step, double value) {
    slider_->setMinimum(minimum);
    slider_->setMaximum(maximum);
    slider_->setStep(step);
    slider_->setStrictly(value);
}

void MobileActionPanelView::draw() {
    slider_->validate();
    const double half = slider_->thumbSize() / 2; // so far it reaches over the slider's ends
    slider_->setPlace({.left = 0, .right = 0, .top = half, .bottom = half});
    slider_->setMinTouchHeight(slider_->height() + 2 * half);
    BaseActionPanelView::draw();
}

void MobileActionPanelView::show(ButtonGroup* row) {
    if (row != &actions()) box_->removeFromParent();
    BaseActionPanelView::show(row);
}

void MobileActionPanelView::onAction(const std::string& name) {
    if (name != ActionPanelEvent::BET_RAISE.name || !isSliderEnabled_)
        return BaseActionPanelView::onAction(name);
    if (!box_->parent()) {
        add(box_, {.right = DEFAULT_INDENT, .above = Ref<DisplayObject>(&actions())});
        return;
    }
    box_->removeFromParent();
    BaseActionPanelView::onAction(name);
}

} // namespace poker::game
