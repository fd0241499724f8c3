#pragma once

namespace poker::tourney {

// The sit-and-go that the player waits for, or plays.
class IRegisteredTourney {
public:
    virtual ~IRegisteredTourney() = default;
    virtual int tableId() const = 0; // 0: none
};

} // namespace poker::tourney
