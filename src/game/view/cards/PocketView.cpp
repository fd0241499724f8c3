#include "game/view/cards/PocketView.h"

#include <algorithm>
#include <numbers>

#include "controls/View.h"
#include "display/Movements.h"
#include "foundation/sound/SoundService.h"
#include "kernel/Error.h"

namespace poker::game {

using foundation::SoundName;
using foundation::SoundService;

namespace {

constexpr double FAN = 15; // degrees from one card to the next
constexpr double DEAL_TURN = 10;
constexpr double DEAL = 0.4;
constexpr double FOLD_ROTATION = 5;
constexpr double REFUND_ROTATION = 1;
constexpr double SIGNS = 0.65; // of a card's height, from above
constexpr double LEAST_HINT = 0.7;
constexpr double OWN = 0.9; // of a card on the board
constexpr double ABOVE_A_BET = 0.79;

void play(const char* sound) {
    SoundService::getInstance()->playSound(sound, 0, true);
}

double withinATurn(double angle) {
    return std::remainder(angle, 2 * std::numbers::pi);
}

} // namespace

PocketView::PocketView(Ref<DisplayContainer> cardsContainer, Ref<CardPool> pool)
    : cardsContainer_(std::move(cardsContainer)),
      pool_(std::move(pool)),
      openCardsContainer_(make<DisplayContainer>()),
      hint_(make<Label>("", "style_label_myriad_pro_semi_bold_small_centered")) {
    addChild(openCardsContainer_);
    hint_->setBackgroundSkin(scale9("chipCountContainer_bg"));
    hint_->setPadding(0, 4, 0, 4);
    hint_->setTouchable(false);
    hint_->setVisible(false);
    hint_->listen(ControlEvent::RESIZE, this, &PocketView::placeHint);
    addChild(hint_);
}

void PocketView::init(Point pocketCardsPoint, const Rectangle& face, Point seatPoint, int cardsAmount) {
    pocketCardsPoint_ = pocketCardsPoint;
    face_ = face;
    seatPoint_ = seatPoint;
    cardsAmount_ = cardsAmount;
    placeHint();
}

void PocketView::take(int value, double delay, bool animate) {
    // A fan whose cards point away from the player.
    const double outwards =
        std::atan2(seatPoint_.y - pocketCardsPoint_.y, seatPoint_.x - pocketCardsPoint_.x);
    const double place = static_cast<double>(pocketCards_.size()) - cardsAmount_ / 2.0;
    const double angle = withinATurn(outwards - (90 + place * FAN) * std::numbers::pi / 180);

    const Ref<Card> card = pool_->createPlayerHandCard(value);
    cardsContainer_->addChild(card);
    pocketCards_.push_back(card);
    if (!animate) {
        card->moveTo(pocketCardsPoint_.x, pocketCardsPoint_.y);
        card->setRotation(angle);
        return arrive(false);
    }
    play(SoundName::DEALER_CARD_MOVE);
    const Point croupier = pool_->measures().croupierPoint();
    Animator::current()
        .tween(*card, DEAL)
        .fromTo(property::X, croupier.x, pocketCardsPoint_.x)
        .fromTo(property::Y, croupier.y, pocketCardsPoint_.y)
        .fromTo(property::ROTATION, withinATurn(angle - DEAL_TURN), angle)
        .fromTo(property::ALPHA, 0, 1)
        .delay(delay)
        .onStart([] { play(SoundName::DEALER_CARD_MOVE); })
        .onComplete(bind(this, [this] { arrive(true); }));
}

void PocketView::arrive(bool animate) {
    ++arrived_;
    if (isCardsDistributed()) cardsDistributed.dispatch(animate);
}

void PocketView::fold() {
    if (!isCardsDistributed()) return;
    sendToCroupier(FOLD_ROTATION);
    for (const Ref<Card>& card : openCards_)
        card->setFold(true);
    opened_.renew();
    combo_->clear();
}

void PocketView::refundCards() {
    if (!isCardsDistributed()) return;
    for (const Ref<Card>& card : pocketCards_)
        card->setAlpha(0.5);
    sendToCroupier(REFUND_ROTATION);
}

void PocketView::sendToCroupier(double rotation) {
    if (pocketCards_.empty()) return;
    const Point croupier = pool_->measures().croupierPoint();
    Movements& way = Animator::current().together(*this, 0.2);
    for (const Ref<Card>& card : pocketCards_) {
        Animator::current().cancelTweensOf(*card); // it may be on its way already
        way.move(*card, 1)
            .to(property::X, croupier.x)
            .to(property::Y, croupier.y)
            .to(property::ALPHA, 0)
            .to(property::ROTATION, rotation)
            .ease(ease::backInOut)
            .onStart([] { play(SoundName::DISCARD); });
    }
    way.onComplete(bind(this, &PocketView::releasePocketCards));
}

void PocketView::releasePocketCards() {
    pool_->release(pocketCards_);
    arrived_ = 0;
}

void PocketView::open(const std::vector<int>& values, bool animate) {
    if (values.empty()) throw ArgumentError("There are no cards to open");
    opened_.renew();
    pool_->release(openCards_);
    const Rectangle place = openPlace();
    const double half = place.width / (cardsAmount_ + 1);
    for (const int value : values) {
        const Ref<Card> card = pool_->createPlayerHandOpenCard(value);
        card->setSize(2 * half, place.height);
        card->moveTo(place.x + half * static_cast<double>(1 + openCards_.size()), place.bottom());
        openCardsContainer_->addChild(card);
        openCards_.push_back(card);
    }
    placeHint();
    for (const Ref<Card>& card : openCards_)
        opened_.listen(card->animationStateChanged, [this] { reportOpened(); });
    for (const Ref<Card>& card : std::vector(openCards_))
        card->open(animate);
}

void PocketView::reportOpened() {
    const bool areOpen = std::ranges::all_of(openCards_, [](const Ref<Card>& card) {
        return card->animationState() == CardAnimationState::OPENED;
    });
    if (!areOpen) return;
    opened_.renew();
    cardsOpened.dispatch();
}

void PocketView::clearOpenCards() {
    isHintActive_ = false;
    placeHint();
    opened_.renew();
    combo_->clear();
    showdown_->clear();
    pool_->release(openCards_);
}

void PocketView::showdown(const std::vector<int>& rewardCards, const std::vector<int>& comboCards) {
    showdown_->show(openCards_, rewardCards, comboCards);
}

void PocketView::showComboBackLight(const std::vector<int>& comboCards) {
    combo_->setCards(openCards_);
    combo_->showBackLight(comboCards);
}

void PocketView::setComboHint(Words name) {
    hasHint_ = name.isPhrase() || !std::string(name).empty();
    hint_->setText(std::move(name));
    placeHint();
}

void PocketView::setComboVisible(bool isVisible) {
    isHintActive_ = isVisible;
    combo_->setVisible(isVisible);
    placeHint();
}

void PocketView::clearCombo() {
    isHintActive_ = false;
    setComboHint("");
    combo_->clear();
}

void PocketView::clear() {
    clearOpenCards();
    releasePocketCards();
}

void PocketView::dispose() {
    clear();
    DisplayContainer::dispose();
}

// Each open card lies half over the one before, and most of the last one beside the player. His own ones,
// which are larger, reach further over him.
Rectangle PocketView::openPlace() const {
    const TableMeasures& all = pool_->measures();
    const double cards = (cardsAmount_ + 1) / 2.0;
    const double beside = (0.5 + 0.1 * cardsAmount_) * all.handOpenCardWidth;
    const auto place = [&](double width, double height) -> Rectangle {
        return {face_.right() + beside - width, face_.bottom() - height, width, height};
    };
    if (!isOwn_) return place(cards * all.handOpenCardWidth, all.handOpenCardHeight);
    Rectangle own =
        place(cards * OWN * all.boardCardWidth, std::min(OWN * all.boardCardHeight, face_.height));
    // At the right edge of the screen the bet's slider rises there, and its highest amount reaches over the
    // upper player. His cards lie on the table then, and end above his bet.
    if (seatPoint_.x > all.tableWidth) {
        own.x = std::min(face_.x - beside, face_.right() - own.width);
        if (seatPoint_.y < all.tableHeight / 2) {
            own.x = std::min(own.x, face_.x - own.width);
            own.height = std::min(own.height, ABOVE_A_BET * all.boardCardHeight);
        }
    }
    return own;
}

// Over the lower edge of the open cards: it leaves their signs free, and the name below them. Beside the
// table a long one reaches over the player, not over his bet.
void PocketView::placeHint() {
    hint_->setVisible(isHintActive_ && hasHint_);
    const Rectangle cards = openPlace();
    const double free = (1 - SIGNS) * cards.height - 1;
    const double scale = hint_->height() > 0 ? std::clamp(free / hint_->height(), LEAST_HINT, 1.0) : 1;
    const double width = scale * hint_->width();
    double x = cards.x + (cards.width - width) / 2;
    if (seatPoint_.x < 0) x = std::min(x, cards.right() - width);
    if (seatPoint_.x > pool_->measures().tableWidth) x = std::max(x, cards.x);
    hint_->setScale(scale);
    hint_->moveTo(x, cards.bottom() - scale * hint_->height() - 1);
}

} // namespace poker::game
