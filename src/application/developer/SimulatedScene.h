#pragma once

#include "application/developer/SimulatedTable.h"
#include "display/DisplayContainer.h"
#include "mvc/Context.h"

namespace poker::application {

// The game screen with a simulated table, without window and server: for pictures and measurements. The same
// seed gives the same hand.
class SimulatedScene final : public DisplayContainer {
public:
    explicit SimulatedScene(const SimulateGameVO& game, std::uint64_t seed = 1);
    ~SimulatedScene() override;

protected:
    void onAddedToStage() override;

private:
    Context context_;
    SimulateGameVO game_;
    std::uint64_t seed_;
};

} // namespace poker::application
