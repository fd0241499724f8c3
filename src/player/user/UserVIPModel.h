#pragma once

#include "foundation/models/Watched.h"
#include "player/user/UserPart.h"
#include "player/user/records/UserProfileContract.h"

namespace poker::player {

// Whether a player is VIP. It ends by itself when its time is over.
class UserVIPModel final : public UserPart {
public:
    // A date further away than this is left to the next record.
    static constexpr double LONGEST_WAIT = 24.0 * 24 * 3600 * 1000;

    using UserPart::UserPart;

    foundation::Watched<bool> isVIP;
    const Text& endDate() const { return endDate_; }
    std::uint32_t rotateCount = 0;           // free spins of the slot machine
    std::uint32_t availableProfileCount = 0; // social profiles that may be opened free of charge
    bool availableProfileOpen() const { return availableProfileCount > 0; }

    // Throws an Error when the record has no end date; it then changes nothing.
    void setVipModel(const UserVIPContract& record);

private:
    Text endDate_;
    Ref<Timer> expiry_;
};

} // namespace poker::player
