#include "lobby/LobbyView.h"

#include "assets/AssetUtil.h"
#include "player/user/UserApplicationModel.h"

namespace poker::lobby {

LobbyView::LobbyView() {
    const auto& pictures = assets::AssetUtil::getInstance();
    add(make<Image>(pictures->getTileTextureForPlatform()), FILLING)->setTiled(true);
    add(pictures->getTableImage(StageSize::width, StageSize::height), CENTERED);
    name_ = add(make<Label>("", "style_label_myriad_pro_semi_bold_medium_centered"), CENTERED);
}

void LobbyViewMediator::initialize() {
    view->setPlayerName(user->nickName());
}

} // namespace poker::lobby
