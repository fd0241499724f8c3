#pragma once

#include "controls/ImageContainer.h"
#include "kit/Tap.h"
#include "kit/TextRenderer.h"

namespace poker::player {
class UserBaseModel;
}

namespace poker::profile {

struct Insets {
    double top = 0;
    double right = 0;
    double bottom = 0;
    double left = 0;
    Insets() = default;
    Insets(double all) : Insets(all, all, all, all) {}
    Insets(double t, double r, double b, double l) : top(t), right(r), bottom(b), left(l) {}
    friend bool operator==(const Insets&, const Insets&) = default;
};

// Holds the photo, which covers it all.
class AvatarContainer : public Styled<AvatarContainer, controls::ImageContainer> {
public:
    AvatarContainer() { setScaleMode(foundation::ScaleMode::PROPORTIONAL_OUTSIDE); }
};

// A player's picture: his photo, or the default one, in a shape and a frame. It answers taps.
//
//     auto face = add(make<Avatar>(), {.left = 0, .top = 0, .width = 60, .height = 60});
//     face->setData(user);
//
// The mediator does the rest, whoever is shown, and whenever the avatar comes and goes.
class Avatar : public Styled<Avatar, Control> {
public:
    static constexpr int NO_LEVEL = -1;

    Avatar();
    ~Avatar() override;

    const Ref<player::UserBaseModel>& data() const noexcept { return data_; }
    // Raises "change" with the new one. None is nobody.
    void setData(const Ref<player::UserBaseModel>& user);
    const Ref<Texture>& avatarTexture() const noexcept { return texture_; }
    // None: there is no photo, and none is waited for.
    void setAvatarTexture(const Ref<Texture>& texture);
    int level() const noexcept { return level_; }
    void setLevel(int level) { setProperty(level_, std::max(level, NO_LEVEL)); }
    // As it was before it showed anybody; the user stays.
    virtual void clear();
    void clearAll();

    // Round the picture.
    void setAvatarPadding(const Insets& padding) { setStyle(avatarPadding_, padding); }
    // Round the level in its corner.
    void setPadding(const Insets& padding) { setStyle(padding_, padding); }
    void setCustomBorderFactory(std::function<Ref<DisplayObject>()> factory);
    // The picture of who has no photo.
    void setBackGroundSkin(Ref<DisplayObject> skin) { setStyle(backGroundSkin_, std::move(skin)); }
    // The shape of both pictures.
    void setAvatarMask(Ref<Texture> shape) { setStyle(shape_, std::move(shape)); }
    void setLevelFontStyles(const TextFormat& format) { setStyle(levelFontStyles_, format); }
    void setLongPressEnabled(bool isEnabled) { setStyle(isLongPressEnabled_, isEnabled); }
    void setLongPressDuration(double seconds) { setStyle(longPressSeconds_, seconds); }

protected:
    void initialize() override;
    void draw() override;
    // What lies at the edges, before the picture takes the rest.
    virtual void layOutBands() {}
    virtual Rectangle pictureArea() const { return innerArea(); }
    virtual Rectangle maskArea() const { return innerArea(); }
    // The level stands on it.
    virtual double levelBottom() const { return height() - padding_->bottom; }

    // All of the avatar without the padding.
    Rectangle innerArea() const;
    AvatarContainer& container() const { return *container_; }
    // The default picture and the photo, in their shape.
    DisplayContainer& picture() const { return *picture_; }

private:
    void drawPicture();
    void drawBorder();
    void drawLevel();

    Ref<player::UserBaseModel> data_;
    Ref<Texture> texture_;
    int level_ = NO_LEVEL;
    bool isWaiting_ = true; // for a photo
    Style<Insets> avatarPadding_;
    Style<Insets> padding_;
    Style<std::function<Ref<DisplayObject>()>> borderFactory_;
    Style<Ref<DisplayObject>> backGroundSkin_;
    Style<Ref<Texture>> shape_;
    Style<TextFormat> levelFontStyles_;
    Style<bool> isLongPressEnabled_{false};
    Style<double> longPressSeconds_{0.5};

    Ref<DisplayContainer> picture_;
    Ref<AvatarContainer> container_;
    Ref<DisplayObject> shownSkin_;
    Ref<DisplayObject> border_;
    bool isBorderStale_ = false;
    Ref<TextRenderer> levelText_;
    Ref<Tap> tap_;
};

} // namespace poker::profile
