#include "game/video/StreamsBehaviourService.h"

#include <cmath>

#include "connection/IKeepAliveService.h"

namespace poker::game {

namespace {
constexpr std::size_t ANSWERS = 3;
constexpr double SLOW = 1000; // milliseconds
} // namespace

bool StreamsBehaviourService::isSlow(const connection::IKeepAliveService& keepAlive) {
    return keepAlive.getLastAverageData(ANSWERS) > SLOW;
}

void StreamsBehaviourService::start() {
    timer_->start();
    check();
}

void StreamsBehaviourService::check() {
    const double ping = keepAlive->getLastAverageData(ANSWERS);
    logger->debug("current ping: {0}", ping);
    if (std::isnan(ping)) return;
    isGood_ = ping <= SLOW;
    onCheck_(isGood_);
}

} // namespace poker::game
