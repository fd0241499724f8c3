/*
 * Builds two covers for the stage: a black layer with a spinner, and a band with a line of text.
 * Both fades work on the overlay's alpha, so each starts by cancelling the one before.
 */
#include "application/view/StageCovers.h"

namespace poker::application {

TransitionView::TransitionView() {
    overlay_->setAlpha(0);
    add(overlay_, FILLING);
    spinner_->setBarSize(SHP(5));
    add(spinner_, CENTERED);
}

void TransitionView::appear() {
    Animator::current().cancelTweensOf(*overlay_);
    Animator::current().tween(*overlay_, ANIMATION_SPEED).to(property::ALPHA, ALPHA_LIMIT);
    spinner_->show();
}

void TransitionView::disappear(const Callback<>& onDisappear) {
    // A fade-in still under way would otherwise go on raising alpha against this fade-out.
    Animator::current().cancelTweensOf(*overlay_);
    Animator::current().tween(*overlay_, ANIMATION_SPEED).to(property::ALPHA, 0).onComplete(onDisappear);
    spinner_->hide();
}

ErrorView::ErrorView() {
    add(make<Quad>(1, 1, 0x000000), FILLING)->setAlpha(0.8);
    add(picture("error_bg"), {.left = 0, .right = 0, .middle = 0, .height = 50});
    auto line = add(Row{.gap = 5}, CENTERED);
    spinner_->setBarSize(LARGE_INDENT);
    line->add(spinner_);
    label_ = line->add("");
    showLoading(false);
}

void ErrorView::setLabelText(Words text) {
    label_->setText(std::move(text));
}

void ErrorView::showLoading(bool isShown) {
    isShown ? spinner_->show() : spinner_->hide();
    // Hiding is not enough: the spinner also leaves the row's layout, so the text is centred
    // alone.
    spinner_->setInLayout(isShown);
}

} // namespace poker::application
