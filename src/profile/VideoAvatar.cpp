#include "profile/VideoAvatar.h"

namespace poker::profile {

void VideoAvatar::initialize() {
    GameAvatar::initialize();
    bar_ = make<controls::LoadingBar>();
    container().setHideLoadingBar(true); // one is enough
}

void VideoAvatar::draw() {
    GameAvatar::draw();
    if (!frame_) frame_ = *frameFactory_ ? (*frameFactory_)() : make<VideoFrame>();
    frame_->setTouchable(false);
    frame_->moveTo(container().x(), container().y());
    frame_->setSize(container().width(), container().height());
    frame_->setStreamObject(source_);
    frame_->setPause(isPaused_);
    const auto above = static_cast<std::size_t>(childIndex(picture())) + 1;
    addChildAt(frame_, above);
    bar_->setBarSize(barSize_);
    bar_->moveTo((width() - barSize_) / 2, (height() - barSize_) / 2);
    addChildAt(bar_, above + 1);
    isBarShown_ ? bar_->show() : bar_->hide();
}

void LobbyCameraHeader::layOutAmount(CurrencyContainer& amount) {
    const double inside = height() - padding().top - padding().bottom;
    amount.setSize(width() / 2, inside);
    amount.moveTo(width() - width() / 2 - padding().right, padding().top);
    if (!tableNameText_) {
        tableNameText_ = TextRenderer::defaultFactory()();
        addChild(tableNameText_);
    }
    tableNameText_->setText(tableName_);
    tableNameText_->setFontStyles(*tableNameFontStyles_);
    tableNameText_->setMaxWidth(std::max(0.0, amount.x() - padding().left));
    tableNameText_->validate();
    tableNameText_->moveTo(padding().left, (height() - tableNameText_->height()) / 2);
}

void LobbyVideoAvatar::refreshHeader(Header& header) {
    VideoAvatar::refreshHeader(header);
    if (auto* camera = dynamic_cast<LobbyCameraHeader*>(&header)) camera->setTableName(tableName_);
}

void LobbyGameAvatar::draw() {
    container().setHideLoadingBar(isVideo_);
    VideoAvatar::draw();
}

} // namespace poker::profile
