#pragma once

#include "mvc/Injector.h"

namespace poker::assets {
class AssetUtil;
}
namespace poker::game {
class CurrentGame;
}

namespace poker::lobby {

// What opens by itself in the lobby asks here first: it may have loaded for seconds, and the player sits at a
// table by now.
class OpenLobby final : public Object {
public:
    bool isOpen() const;

private:
    Inject<game::CurrentGame> game;
    Inject<assets::AssetUtil> assets;
};

} // namespace poker::lobby
