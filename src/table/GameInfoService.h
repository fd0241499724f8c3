#pragma once

#include "connection/messaging/LoadingModel.h"
#include "table/records/BlindContracts.h"

namespace poker::table {

// What is true of all cash tables.
class GameInfoService final : public connection::LoadingModel {
public:
    using Blinds = std::vector<BlindModel>;

    // In the server's order. The rooms have their limits before any caller hears of the blinds.
    Promise<Blinds> getTableBlinds();

private:
    void setRoomLimits(const Blinds& blinds);

    Load<Blinds> blinds_{foundation::Rejected::FORGOTTEN};
};

} // namespace poker::table
