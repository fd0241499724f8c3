#include "lobby/OpenLobby.h"

#include "assets/AssetUtil.h"
#include "game/flow/CurrentGame.h"

namespace poker::lobby {

bool OpenLobby::isOpen() const {
    // Without a screen there are no pictures.
    return !*game && assets->hasTextureAtlas("lobby");
}

} // namespace poker::lobby
