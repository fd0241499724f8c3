#pragma once

#include "controls/ShiftingTextField.h"
#include "profile/CurrencyContainer.h"
#include "profile/ExtendedAvatar.h"

namespace poker::profile {

// The band with a player's chips, which count to each new amount.
class Header : public Styled<Header, Band> {
public:
    using AmountFactory = std::function<Ref<CurrencyContainer>()>;

    Header() : Styled(true) {}

    void updateBalance(double amount, bool withAnimation);
    // The next amount counts from 0: it is another player's.
    void setPendingClearBalance();
    void setLocale(const std::string& locale);
    void setCurrencyContainerFactory(AmountFactory factory);

protected:
    void draw() override;
    virtual void layOutAmount(CurrencyContainer& amount);

private:
    void makeAmount();
    void showBalance();

    Style<AmountFactory> amountFactory_;
    bool isAmountStale_ = true;
    Ref<CurrencyContainer> amountText_;
    Ref<controls::ShiftingTextField> counter_;
    double amount_ = 0;
    bool isAnimated_ = false;
    bool isCleared_ = false;
};

// For avatars without a header: it shows nothing, and is as high as that.
class EmptyHeader final : public Styled<EmptyHeader, Header> {
protected:
    void draw() override { saveMeasurements(0, 0); }
};

// The name or, for a while, what the player has done.
class GameFooter : public Styled<GameFooter, Footer> {
public:
    void setAction(std::uint32_t color, const Words& text);
    void setActionTextFontStyles(const TextFormat& format) { setStyle(actionTextFontStyles_, format); }

protected:
    void initialize() override;
    void draw() override;

private:
    std::uint32_t actionColor_ = 0xFFFFFF;
    Words actionText_;
    Style<TextFormat> actionTextFontStyles_;
    Ref<TextRenderer> actionLabel_;
};

// Tells that a player sits at a phone.
class MobileIconAvatar : public Styled<MobileIconAvatar, Control> {
public:
    void setIcon(Ref<DisplayObject> icon) { setProperty(icon_, std::move(icon)); }

protected:
    void draw() override;

private:
    Ref<DisplayObject> icon_;
    Ref<DisplayObject> shown_;
};

// A player in his seat: chips above his picture, his name or his last action beneath.
class GameAvatar : public Styled<GameAvatar, ExtendedAvatar> {
public:
    using HeaderFactory = std::function<Ref<Header>()>;

    void updateBalance(double amount, bool withAnimation);
    void showAction(std::uint32_t color, const Words& actionText);
    void hideAction() { showAction(0, {}); }
    // Shades over the picture: he is away, or hasn't won.
    void setShowAwayView(bool isShown) { setProperty(isAway_, isShown, STYLES); }
    void setShowLossView(bool isShown) { setProperty(isLoss_, isShown, STYLES); }
    void setVIP(bool isVIP);
    void setMobile(bool isMobile) { setProperty(isMobile_, isMobile, STYLES); }
    void setMobileIconToolTip(Words text) { setProperty(mobileIconToolTip_, std::move(text), STYLES); }
    void setLocale(const std::string& locale) { setProperty(locale_, locale); }
    void clear() override;

    // NaN: as high as the header needs.
    void setHeaderHeight(double height) { setStyle(headerHeight_, height); }
    void setCustomHeaderFactory(HeaderFactory factory);
    void setCustomHeaderStyleName(const std::string& name) { setStyle(headerStyleName_, name); }
    void setCustomIconVIPFactory(std::function<Ref<DisplayObject>()> factory);
    void setCustomMobileIconFactory(std::function<Ref<Control>()> factory) {
        setStyle(mobileIconFactory_, std::move(factory));
    }

protected:
    void initialize() override;
    void draw() override;
    void layOutBands() override;
    Rectangle pictureArea() const override;
    Ref<Footer> defaultFooterFactory() override { return make<GameFooter>(); }
    void refreshFooter(Footer& footer) override;
    virtual Ref<Header> defaultHeaderFactory() { return make<Header>(); }
    virtual void refreshHeader(Header& header);
    virtual bool hasMobileIcon() const { return true; }
    void drawMobileIcon();

private:
    void drawShade(DisplayObject& shade, bool isShown);
    void drawIconVIP();

    double balance_ = 0;
    bool isAnimated_ = false;
    bool isCleared_ = false;
    std::uint32_t actionColor_ = 0;
    Words actionText_;
    bool isAway_ = false;
    bool isLoss_ = false;
    bool isVIP_ = false;
    bool isMobile_ = false;
    Words mobileIconToolTip_;
    std::string locale_;
    Style<double> headerHeight_{NAN};
    Style<HeaderFactory> headerFactory_;
    Style<std::string> headerStyleName_;
    Style<std::function<Ref<DisplayObject>()>> iconVIPFactory_;
    Style<std::function<Ref<Control>()>> mobileIconFactory_;

    Ref<Header> header_;
    Ref<DisplayObject> awayView_;
    Ref<DisplayObject> lossView_;
    Ref<DisplayObject> iconVIP_;
    Ref<Control> mobileIcon_;
};

} // namespace poker::profile
