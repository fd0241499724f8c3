#include "game/view/TableView.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "display/Animator.h"
#include "foundation/platform/EnvironmentUtil.h"
#include "foundation/platform/SystemUtil.h"
#include "game/view/MetaTable.h"
#include "game/view/chips/ChipsContainer.h"
#include "game/view/pots/BankView.h"
#include "game/view/pots/BoardCardsComponent.h"
#include "game/view/seats/VideoPlaceView.h"
#include "profile/PopUpMenu.h"

namespace poker::game {

using foundation::EnvironmentUtil;
using foundation::SystemUtil;
using profile::PopUpMenu;
using profile::PopUpMenuItem;

namespace {
constexpr double CHAIR_SIZE = 45;
constexpr double LEAST_SPEECH = 0.75; // of its size: smaller letters can't be read
constexpr double SPEECH_SECONDS = 4;
constexpr double CORNER = 64; // of the screen, where it has a key
constexpr double MENU_ANGLE = -7 * std::numbers::pi / 6;
} // namespace

Ref<Image> croupierPicture(double width, double height) {
    const bool isHer = EnvironmentUtil::isPoker2() || EnvironmentUtil::isPoker3();
    const Ref<Image> figure = picture(isHer ? "croupier" : "croupier4");
    figure->setWidth(isHer ? width : 0.85 * width);
    figure->setHeight(height);
    return figure;
}

TableView::TableView() {
    for (const Ref<DisplayObject>& layer : std::initializer_list<Ref<DisplayObject>>{
             layers_.chairs, layers_.info, layers_.croupier, layers_.pocketCards, layers_.chips,
             layers_.boardCards, layers_.flyingChips, layers_.dealerChips, layers_.seats})
        add(layer);
    setSize(layers_.info->explicitWidth(), layers_.info->explicitHeight());
}

void TableView::init(const MetaTable& layout, bool isVideo) {
    const TableMeasures& measures = layout.measures;
    // The felt may have been laid before the window took another shape.
    layers_.info->setScale(measures.tableWidth / layers_.info->explicitWidth());
    setSize(measures.tableWidth, measures.tableHeight);
    cards_ = make<CardPool>(measures);
    chips_ = make<ChipsContainer>(layers_.flyingChips, measures.chipSize, measures.stackScale);
    layers_.chips->addChild(chips_);
    layers_.chips->addChild(make<BankView>(chips_, measures.croupierPoint(), layout.pots));
    for (const PlaceMeta& place : layout.placesMeta)
        addChair(place.chair, place.sight);
    addCroupier(measures.croupierBounds);
    playerSize_ = {layout.avatarWidth, layout.avatarHeight};
    board_ = make<BoardCardsComponent>(cards_);
    layers_.boardCards->addChild(board_);
    for (int index = 0; index < static_cast<int>(layout.placesMeta.size()); ++index) {
        const PlaceView::Layers shared{layers_.pocketCards, layers_.dealerChips, cards_};
        seats_.push_back(isVideo ? Ref<PlaceView>(make<VideoPlaceView>(index, layout, shared))
                                 : make<PlaceView>(index, layout, shared));
        layers_.seats->addChild(seats_.back());
    }
}

void TableView::addChair(Point place, Point sight) {
    const Ref<Image> chair = picture("armchair", CHAIR_SIZE);
    chair->centerPivot();
    chair->moveTo(place.x, place.y);
    chair->setRotation(std::atan2(sight.x - place.x, place.y - sight.y)); // its open side is up
    layers_.chairs->addChild(chair);
}

void TableView::addCroupier(const Rectangle& bounds) {
    const Ref<Image> figure = croupierPicture(bounds.width, bounds.height);
    const double width = figure->width();
    const auto croupier = make<Button>();
    croupier->setHasLabel(false);
    croupier->setPadding(0);
    croupier->setSkin(figure);
    croupier->setSize(width, bounds.height);
    croupier->moveTo(bounds.x - width / 2, bounds.y - bounds.height);
    layers_.croupier->addChild(croupier);

    croupierMenu_ = make<PopUpMenu>();
    croupierMenu_->setStartAngle(MENU_ANGLE);
    croupierMenu_->setDefaultButtonSize(DEFAULT_POPUP_BUTTON_SIZE);
    croupierMenu_->setOpening(SystemUtil::isAppRuntime() ? PopUpMenu::Opening::TRIGGERED
                                                         : PopUpMenu::Opening::HOVER);
    croupierMenu_->setTarget(croupier.get());
    croupierMenu_->listen(ControlEvent::TRIGGERED, this, [this](ControlEvent& event) {
        raise(TableViewEvent::CROUPIER_BUTTON_TRIGGERED, event.data.get<PopUpMenuItem>());
    });

    speech_ = make<Label>("", "style_label_myriad_pro_semi_bold_small_safe");
    speech_->setBackgroundSkin(scale9("croupierSpeechHint"));
    speech_->setPadding(0, 6, 0, 10);
    speech_->setMinHeight(SHP(4));
    speech_->setWordWrap(true);
    speech_->setTouchable(false);
    speechPlace_ = {bounds.x + bounds.width / 4, bounds.y - 0.9 * bounds.height}; // beside her face
}

void TableView::setCroupierMenu(const Ref<ListCollection>& items) {
    croupierMenu_->setDataProvider(items);
}

void TableView::showCroupierSpeech(Words message) {
    const auto hide = bind(this, &TableView::hideCroupierSpeech);
    Animator::current().cancelCallsOf(hide);
    Animator::current().delayedCall(SPEECH_SECONDS, hide);
    speech_->setText(std::move(message));
    add(speech_);
    placeSpeech();
}

// In one line, if the screen has room for it. It covers no player: it ends above him, and grows upwards.
void TableView::placeSpeech() {
    if (!speech_ || !speech_->parent()) return;
    const Point corner = globalToLocal({StageSize::width - CORNER, 0});
    // A table grows with its window, and leaves her no more room above it: her letters stay as they are.
    const double unit = globalToLocal({StageSize::width, 0}).x - globalToLocal({StageSize::width - 1, 0}).x;
    speech_->setMaxWidth((corner.x - speechPlace_.x) / unit);
    speech_->validate();
    const Point size{unit * speech_->width(), unit * speech_->height()};
    double bottom = speechPlace_.y + size.y;
    for (const Ref<PlaceView>& seat : seats_) {
        const double left = seat->x() - playerSize_.x / 2;
        if (left < speechPlace_.x + size.x && left + playerSize_.x > speechPlace_.x)
            bottom = std::min(bottom, seat->y() - playerSize_.y / 2);
    }
    // Two lines may need a little more than there is above him.
    const double room = (bottom - corner.y) / size.y;
    const double scale = room < LEAST_SPEECH ? 1 : std::min(room, 1.0);
    speech_->setScale(scale * unit);
    speech_->moveTo(speechPlace_.x, std::max(bottom - scale * size.y, corner.y));
}

void TableView::hideCroupierSpeech() {
    Animator::current().cancelCallsOf(bind(this, &TableView::hideCroupierSpeech));
    if (speech_) speech_->removeFromParent();
}

} // namespace poker::game
