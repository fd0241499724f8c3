#pragma once

#include "application/developer/SimulatedTable.h"
#include "display/DisplayContainer.h"
#include "mvc/Context.h"

namespace poker::gallery {

// The game screen with a simulated table, without window and server: for pictures and measurements. The same
// seed gives the same hand.
class SimulatedScene final : public DisplayContainer {
public:
    explicit SimulatedScene(const application::SimulateGameVO& game, std::uint64_t seed = 1);
    ~SimulatedScene() override;

protected:
    void onAddedToStage() override;

private:
    Context context_;
    application::SimulateGameVO game_;
    std::uint64_t seed_;
    bool isOpen_ = false;
};

} // namespace poker::gallery
