#pragma once

#include "profile/GameAvatar.h"
#include "profile/VideoFrame.h"

namespace poker::profile {

// A player whose camera shows over his picture.
class VideoAvatar : public Styled<VideoAvatar, GameAvatar> {
public:
    // None: his picture shows again.
    void setStreamObject(const Ref<IVideoSource>& source) { setProperty(source_, source); }
    void setPause(bool isPaused) { setProperty(isPaused_, isPaused); }
    void setShowLoadingBar(bool isShown) { setProperty(isBarShown_, isShown); }
    void setLoadingBarSize(double size) { setProperty(barSize_, size); }
    Maybe<Bitmap> snapShot() const { return frame_ ? frame_->snapShot() : Maybe<Bitmap>(); }
    // Asked once.
    void setCustomVideoFrameFactory(std::function<Ref<VideoFrame>()> factory) {
        setStyle(frameFactory_, std::move(factory));
    }

protected:
    void initialize() override;
    void draw() override;

private:
    Ref<IVideoSource> source_;
    bool isPaused_ = false;
    bool isBarShown_ = false;
    double barSize_ = 10;
    Style<std::function<Ref<VideoFrame>()>> frameFactory_;
    Ref<VideoFrame> frame_;
    Ref<controls::LoadingBar> bar_;
};

// The header of a web-cam in the lobby: the player's table, and its blind.
class LobbyCameraHeader : public Styled<LobbyCameraHeader, Header> {
public:
    void setTableName(const Text& name) { setProperty(tableName_, std::string(name)); }
    void setTableNameFontStyles(const TextFormat& format) { setStyle(tableNameFontStyles_, format); }

protected:
    void layOutAmount(CurrencyContainer& amount) override;

private:
    std::string tableName_;
    Style<TextFormat> tableNameFontStyles_;
    Ref<TextRenderer> tableNameText_;
};

class LobbyVideoAvatar : public Styled<LobbyVideoAvatar, VideoAvatar> {
public:
    void setTableName(const Text& name) { setProperty(tableName_, name); }

protected:
    Ref<Header> defaultHeaderFactory() override { return make<LobbyCameraHeader>(); }
    void refreshHeader(Header& header) override;

private:
    Text tableName_;
};

// A seat of the lobby's table, with or without a camera.
class LobbyGameAvatar : public Styled<LobbyGameAvatar, VideoAvatar> {
public:
    void setVideo(bool isVideo) { setProperty(isVideo_, isVideo, STYLES); }

protected:
    void draw() override;
    Ref<Header> defaultHeaderFactory() override { return make<EmptyHeader>(); }
    bool hasMobileIcon() const override { return false; }

private:
    bool isVideo_ = false;
};

} // namespace poker::profile
