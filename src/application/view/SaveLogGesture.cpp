#include "application/view/SaveLogGesture.h"

#include <algorithm>

#include "display/Animator.h"
#include "display/Image.h"
#include "runtime/Capabilities.h"

namespace poker::application {

namespace {
constexpr double HOLD_MILLISECONDS = 2000;
constexpr double SECONDS_SHOWN = 0.9;
} // namespace

SaveLogGesture::SaveLogGesture(GpuStage& stage, Callback<> save) : stage_(stage), save_(std::move(save)) {
    stage.listen(TouchEvent::TOUCH, this, &SaveLogGesture::onTouch);
}

void SaveLogGesture::onTouch(TouchEvent& event) {
    switch (event.phase) {
        case TouchPhase::BEGAN: fingers_[event.id] = event.onStage; break;
        case TouchPhase::MOVED: fingers_[event.id] = event.onStage; return;
        case TouchPhase::ENDED:
        case TouchPhase::CANCELLED: fingers_.erase(event.id); break;
        default: return;
    }
    if (holding_) holding_->remove();
    holding_ = nullptr;
    if (fingers_.size() == 2)
        holding_ = Loop::current().after(HOLD_MILLISECONDS, bind(this, &SaveLogGesture::onHeld));
}

void SaveLogGesture::onHeld() {
    const double side = Capabilities::current().screenDPI / 2 / stage_.contentScale(); // half an inch
    const double top = stage_.stageHeight() - side;
    std::vector<Rectangle> corners = {{0, top, side, side}, {stage_.stageWidth() - side, top, side, side}};
    for (const Rectangle& corner : corners) {
        auto mark = make<Quad>(side, side, 0xFFFFFF);
        mark->moveTo(corner.x, corner.y);
        mark->setAlpha(0.5);
        mark->setTouchable(false);
        stage_.addChild(mark);
        Animator::current().delayedCall(SECONDS_SHOWN, Callback<>([mark] { mark->dispose(); }));
    }
    for (const auto& [id, place] : fingers_) {
        const auto touched =
            std::find_if(corners.begin(), corners.end(),
                         [at = place](const Rectangle& corner) { return corner.contains(at); });
        if (touched != corners.end()) corners.erase(touched);
    }
    if (corners.empty()) save_();
}

} // namespace poker::application
