#include "game/view/TableView.h"

#include <cmath>

#include "assets/AssetUtil.h"
#include "display/Animator.h"
#include "foundation/platform/EnvironmentUtil.h"
#include "game/view/MetaTable.h"
#include "game/view/chips/ChipsContainer.h"
#include "game/view/pots/BankView.h"
#include "game/view/pots/BoardCardsComponent.h"
#include "game/view/seats/PlaceView.h"

namespace poker::game {

using foundation::EnvironmentUtil;

namespace {
constexpr double CHAIR_SIZE = 45;
constexpr double SPEECH_SECONDS = 4;
} // namespace

TableView::TableView() {
    for (const Ref<DisplayObject>& layer : std::initializer_list<Ref<DisplayObject>>{
             layers_.chairs, layers_.info, layers_.croupier, layers_.pocketCards, layers_.chips,
             layers_.boardCards, layers_.flyingChips, layers_.dealerChips, layers_.seats})
        add(layer);
    setSize(layers_.info->explicitWidth(), layers_.info->explicitHeight());
}

void TableView::init(const MetaTable& layout, const TableMeasures& measures) {
    cards_ = make<CardPool>(measures);
    chips_ = make<ChipsContainer>(layers_.flyingChips, measures.chipSize);
    layers_.chips->addChild(chips_);
    layers_.chips->addChild(make<BankView>(chips_, measures.croupierPoint(), layout.pots));
    for (const PlaceMeta& place : layout.placesMeta)
        addChair(place.chair, place.sight);
    addCroupier(measures.croupierBounds);
    board_ = make<BoardCardsComponent>(cards_);
    layers_.boardCards->addChild(board_);
    for (int index = 0; index < static_cast<int>(layout.placesMeta.size()); ++index) {
        seats_.push_back(make<PlaceView>(
            index, layout, measures, PlaceView::Layers{layers_.pocketCards, layers_.dealerChips, cards_}));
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
    const bool isHer = EnvironmentUtil::isPoker2() || EnvironmentUtil::isPoker3();
    const Ref<Image> croupier = picture(isHer ? "croupier" : "croupier4");
    croupier->setPivot(croupier->width() / 2, croupier->height());
    croupier->setWidth(isHer ? bounds.width : 0.85 * bounds.width);
    croupier->setHeight(bounds.height);
    croupier->moveTo(bounds.x, bounds.y);
    layers_.croupier->addChild(croupier);

    speech_ = make<Label>("", "style_label_myriad_pro_semi_bold_small_safe");
    speech_->setBackgroundSkin(assets::AssetUtil::getInstance()->getScale3Image("croupierSpeechHint"));
    speech_->setPadding(0, 6, 0, 10);
    speech_->setHeight(SHP(4));
    speech_->setTouchable(false);
    speech_->moveTo(bounds.x + bounds.width / 4, bounds.y - 0.9 * bounds.height); // beside her face
}

void TableView::showCroupierSpeech(Words message) {
    const auto hide = bind(this, &TableView::hideCroupierSpeech);
    Animator::current().cancelCallsOf(hide);
    Animator::current().delayedCall(SPEECH_SECONDS, hide);
    speech_->setText(std::move(message));
    add(speech_);
}

void TableView::hideCroupierSpeech() {
    Animator::current().cancelCallsOf(bind(this, &TableView::hideCroupierSpeech));
    if (speech_) speech_->removeFromParent();
}

} // namespace poker::game
