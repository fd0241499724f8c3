#include "table/DeactivateGameListener.h"

#include "foundation/events/ApplicationEvent.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/time/TimeUtil.h"

namespace poker::table {

using foundation::SystemUtil;

void DeactivateGameListener::start(double timeSeconds) {
    if (!(timeSeconds > 0)) throw Error("Invalid time: " + Any(timeSeconds).text());
    milliseconds_ = foundation::TimeUtil::getMillisecondsFromSeconds(timeSeconds);
    SystemUtil::addChangeActiveListener(bind(this, &DeactivateGameListener::onActiveChange));
}

void DeactivateGameListener::stop() {
    timer_ = nullptr;
    SystemUtil::removeChangeActiveListener(bind(this, &DeactivateGameListener::onActiveChange));
}

void DeactivateGameListener::onActiveChange(bool isActive) {
    if (isActive) {
        timer_ = nullptr;
    } else if (!timer_) {
        timer_ = make<Timer>(milliseconds_, 1);
        timer_->ticked.add(bind(this, &DeactivateGameListener::onEnd));
        timer_->start();
    }
}

void DeactivateGameListener::onEnd() {
    logger->warn("goto lobby");
    eventDispatcher->raise(foundation::ApplicationEvent::LEAVE_GAME);
}

} // namespace poker::table
