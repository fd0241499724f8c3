/*
 * Plays an endless animation made of steps that wait for one another. The constructor creates
 * cards, chips and label once; play() then resets them, queues the whole sequence on the current
 * Animator, and has itself called again at the end.
 */
#include "GalleryTheme.h"
#include "Pages.h"
#include "controls/View.h"
#include "display/Movements.h"

namespace poker::gallery {

namespace {

// Three cards are dealt, the chips fly into the pot, and only then it says how much it holds. And again.
class Deal final : public LayoutGroup {
public:
    Deal() {
        // Made before the cards and chips, and hidden at the start of every round.
        pot_ = add("The pot: 1,111", {.center = 0, .top = 300});
        const auto card = roundedBox(9, 3);
        for (int i = 0; i < 3; ++i) {
            cards_.push_back(add(make<Image>(card)));
            cards_.back()->setWidth(44);
            cards_.back()->setHeight(62);
            cards_.back()->centerPivot();
        }
        for (const char* name : {"chips_1000", "chips_100", "chips_10", "chips_1"})
            chips_.push_back(add(picture(name)));
        play();
    }

private:
    void play() {
        pot_->setAlpha(0);
        Movements& deal = Animator::current().together(*this, 0.1);
        for (std::size_t i = 0; i < cards_.size(); ++i) {
            deal.move(*cards_[i], 0.4)
                .fromTo(property::X, 340, 280 + 60 * static_cast<double>(i))
                .fromTo(property::Y, 30, 130)
                .fromTo(property::ALPHA, 0, 1);
        }
        // The chips' movement names only its end, so they have to be put back here before every
        // round.
        for (const Ref<Image>& chip : chips_)
            chip->moveTo(100, 200);
        deal.then();
        for (std::size_t i = 0; i < chips_.size(); ++i) {
            deal.move(*chips_[i], 0.5)
                .to(property::X, 325)
                .to(property::Y, 270 - 4 * static_cast<double>(i))
                .ease(ease::backOut);
        }
        deal.then().move(*pot_, 0.3).to(property::ALPHA, 1);
        // Starting the next round from here means that two rounds never run over each other.
        deal.then(1).onComplete(bind(this, &Deal::play));
    }

    std::vector<Ref<Image>> cards_;
    std::vector<Ref<Image>> chips_;
    Ref<DisplayObject> pot_;
};

} // namespace

Page movementsPage() {
    return {"movements", [](GpuStage&) {
                auto deal = make<Deal>();
                deal->setSize(683, 384);
                return deal;
            }};
}

} // namespace poker::gallery
