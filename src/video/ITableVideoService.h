#pragma once

namespace poker::video {

// The web-cams of the open table.
class ITableVideoService {
public:
    virtual ~ITableVideoService() = default;
    // Closes every media connection of the table.
    virtual void destroy() = 0;
};

class IVideoBanService {
public:
    virtual ~IVideoBanService() = default;
    // Listens to the server's video bans.
    virtual void start() = 0;
    // Takes the player off the open table.
    virtual void bannedForGame() = 0;
};

} // namespace poker::video
