#include "lobby/LobbyView.h"

#include "assets/AssetUtil.h"
#include "display/GpuStage.h"
#include "player/user/UserApplicationModel.h"

namespace poker::lobby {

void LobbyView::initialize() {
    const auto& pictures = assets::AssetUtil::getInstance();
    auto tiles = make<Image>(pictures->getTileTextureForPlatform());
    tiles->setTiled(true);
    tiles_ = tiles;
    table_ = pictures->getTableImage(stage()->stageWidth(), stage()->stageHeight());
    name_->setStyleName("style_label_myriad_pro_semi_bold_medium_centered");
    addChild(tiles_);
    addChild(table_);
    addChild(name_);
}

void LobbyView::draw() {
    saveMeasurements(stage()->stageWidth(), stage()->stageHeight());
    tiles_->setWidth(width());
    tiles_->setHeight(height());
    table_->moveTo((width() - table_->width()) / 2, (height() - table_->height()) / 2);
    name_->validate();
    name_->moveTo((width() - name_->width()) / 2, (height() - name_->height()) / 2);
}

void LobbyViewMediator::initialize() {
    view->setPlayerName(user->nickName());
}

} // namespace poker::lobby
