#pragma once

namespace poker::table {

// Sends the player to the lobby when he has been away for long.
class IDeactivateGameListener {
public:
    virtual ~IDeactivateGameListener() = default;
    virtual void stop() = 0;
};

} // namespace poker::table
