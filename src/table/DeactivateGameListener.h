#pragma once

#include "foundation/models/Model.h"
#include "kernel/Loop.h"
#include "table/IDeactivateGameListener.h"

namespace poker::table {

class DeactivateGameListener final : public foundation::Model, public IDeactivateGameListener {
public:
    // Throws an Error unless the time is above 0.
    void start(double timeSeconds);
    void stop() override;

private:
    void onActiveChange(bool isActive);
    void onEnd();

    double milliseconds_ = 0;
    Ref<Timer> timer_;
};

} // namespace poker::table
