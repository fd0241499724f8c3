#pragma once

#include "profile/Band.h"

namespace poker::profile {

// The band with a player's name.
class Footer : public Styled<Footer, Band> {
public:
    Footer() : Styled(false) { setPadding(1); }

    const std::string& nickName() const { return nickName_; }
    void setNickName(const Text& name) { setProperty(nickName_, std::string(name)); }
    void setNickNameFontStyles(const TextFormat& format) { setStyle(nickNameFontStyles_, format); }

protected:
    void initialize() override;
    void draw() override;
    TextRenderer& nickNameText() const { return *nickNameText_; }

private:
    std::string nickName_;
    Style<TextFormat> nickNameFontStyles_;
    Ref<TextRenderer> nickNameText_;
};

// An avatar that says who it is.
class ExtendedAvatar : public Styled<ExtendedAvatar, Avatar> {
public:
    using FooterFactory = std::function<Ref<Footer>()>;

    const Text& nickName() const noexcept { return nickName_; }
    void setNickName(const Text& name) { setProperty(nickName_, name); }
    void clear() override;

    // NaN: as high as the footer needs.
    void setFooterHeight(double height) { setStyle(footerHeight_, height); }
    void setCustomFooterFactory(FooterFactory factory);
    void setCustomFooterStyleName(const std::string& name) { setStyle(footerStyleName_, name); }

protected:
    void layOutBands() override;
    Rectangle pictureArea() const override;
    // It runs down behind the footer.
    Rectangle maskArea() const override;
    double levelBottom() const override { return footer_->y(); }
    virtual Ref<Footer> defaultFooterFactory() { return make<Footer>(); }
    virtual void refreshFooter(Footer& footer) { footer.setNickName(nickName_); }

private:
    Text nickName_;
    Style<double> footerHeight_{NAN};
    Style<FooterFactory> footerFactory_;
    Style<std::string> footerStyleName_;
    Ref<Footer> footer_;
};

} // namespace poker::profile
