#pragma once

#include "kernel/Loop.h"
#include "mvc/ILogger.h"
#include "mvc/Injector.h"
#include "video/ITableVideoService.h"

namespace poker::connection {
class IKeepAliveService;
}

namespace poker::game {

// Judges the line by the game server's last answers, every five seconds.
class StreamsBehaviourService final : public Object, public video::IStreamsBehaviourService {
public:
    // After each check: whether the line is good enough for live pictures.
    explicit StreamsBehaviourService(Callback<bool> onCheck) : onCheck_(std::move(onCheck)) {}
    void postConstruct() { timer_->ticked.add(bind(this, &StreamsBehaviourService::check)); }

    // Whether so many answers have taken too long; not before there were any.
    static bool isSlow(const connection::IKeepAliveService& keepAlive);

    bool connected() const override { return isGood_; }
    void start() override;
    void stop() override { timer_->stop(); }
    void destroy() override {
        stop();
        onCheck_ = {};
    }

private:
    void check();

    Inject<ILogger> logger;
    Inject<connection::IKeepAliveService> keepAlive;
    Callback<bool> onCheck_;
    Ref<Timer> timer_ = make<Timer>(5000);
    bool isGood_ = true;
};

} // namespace poker::game
