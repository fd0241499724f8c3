#pragma once

#include "connection/messaging/LoadingModel.h"
#include "player/respects/records/RespectContracts.h"

namespace poker::player {

// The stars that respects are shown by.
class RespectsService final : public connection::LoadingModel {
public:
    Promise<RespectsConfigContract> loadConfigs();
    Maybe<RespectModel> getRespectModelByAmount(int amount) const;

private:
    Load<RespectsConfigContract> load_{foundation::Rejected::FORGOTTEN};
    List<RespectModel> stars_;
};

} // namespace poker::player
