#include "profile/AvatarProgress.h"
#include "profile/VideoAvatar.h"
#include "theme/Look.h"

namespace poker::profile {

using namespace theme;

namespace {

constexpr double PADDING = 3;
const Insets ABOVE_BORDER{0, 0, 3, 0}; // the name isn't covered
constexpr assets::Size SEAT_BAND{12, 9};
constexpr assets::Size BELOW_CARDS{3, 1}; // their frame reaches into the name's band

Ref<Footer> footerBelowCards() {
    auto footer = make<GameFooter>();
    footer->setPadding({BELOW_CARDS, TINY_INDENT, 0, TINY_INDENT});
    return footer;
}

template <class F>
Ref<Footer> footerInBorder() {
    auto footer = make<F>();
    footer->setPadding({1, 4, 1, 4});
    return footer;
}

// What all avatars have.
void dressPicture(Avatar& avatar, const Look& look) {
    avatar.setAvatarMask(look.texture("default_avatar_mask"));
    avatar.setBackGroundSkin(look.image("avatar_backGround"));
    avatar.setPadding(PADDING);
}

void dressBorder(Avatar& avatar, const Look& look) {
    avatar.setCustomBorderFactory([border = look.texture("avatar_border")] { return make<Image>(border); });
}

void dressAvatar(Avatar& avatar, const Look& look) {
    dressPicture(avatar, look);
    dressBorder(avatar, look);
    avatar.setMinWidth(45);
    avatar.setMinHeight(45);
}

void dressMobileLobbyAvatar(Avatar& avatar, const Look& look) {
    dressAvatar(avatar, look);
    avatar.setMinWidth(60);
    avatar.setMinHeight(60);
}

void dressExtendedAvatar(ExtendedAvatar& avatar, const Look& look) {
    dressPicture(avatar, look);
    dressBorder(avatar, look);
    avatar.setMinWidth(55);
    avatar.setMinHeight(70);
    avatar.setFooterHeight(13);
    avatar.setAvatarPadding(ABOVE_BORDER);
    avatar.setCustomFooterFactory(footerInBorder<Footer>);
    avatar.setLevelFontStyles(semiBold(SMALL));
}

// A new header each time, on a ground of its own.
template <class H>
GameAvatar::HeaderFactory headers(const Look& look, double padding) {
    return [look = Ref<const Look>(&look), padding] {
        auto header = make<H>();
        header->setBackgroundSkin(look->assets().getScale9Image("avatar_header_bg"));
        header->setPadding(padding);
        return header;
    };
}

void dressGameAvatar(GameAvatar& avatar, const Look& look) {
    dressPicture(avatar, look);
    avatar.setFooterHeight(SEAT_BAND);
    avatar.setCustomFooterFactory(footerBelowCards);
    avatar.setHeaderHeight(SEAT_BAND);
    avatar.setLevelFontStyles(semiBold(SMALL));
    avatar.setCustomHeaderFactory(headers<Header>(look, 0));
    avatar.setCustomIconVIPFactory(
        [look = Ref<const Look>(&look)] { return look->image("Avatar_VIP_icon", 15); });
    avatar.setCustomMobileIconFactory([look = Ref<const Look>(&look)] {
        auto phone = make<MobileIconAvatar>();
        phone->setIcon(look->image("avatarMobileIcon"));
        return phone;
    });
}

void dressLobbyVideoAvatar(LobbyVideoAvatar& avatar, const Look& look) {
    dressPicture(avatar, look);
    avatar.setSize(80, 130);
    avatar.setFooterHeight(18);
    avatar.setHeaderHeight(18);
    avatar.setLevelFontStyles(semiBold(SMALL));
    avatar.setCustomHeaderFactory(headers<LobbyCameraHeader>(look, TINY_INDENT));
}

void dressLobbyGameAvatar(LobbyGameAvatar& avatar, const Look& look) {
    dressPicture(avatar, look);
    dressBorder(avatar, look);
    avatar.setSize(100, 85);
    avatar.setFooterHeight(14);
    avatar.setAvatarPadding(ABOVE_BORDER);
    avatar.setCustomFooterFactory(footerInBorder<GameFooter>);
    avatar.setLevelFontStyles(semiBold(MEDIUM));
    avatar.setCustomVideoFrameFactory([shape = look.texture("lobby_video_mask")] {
        auto frame = make<VideoFrame>();
        frame->setMaskVideo(shape);
        return frame;
    });
}

void dressFooter(Footer& footer, const Look& look) {
    footer.setBackgroundSkin(look.assets().getScale9Image("avatar_footer_game_bg"));
    footer.setRayDecor(look.image("avatar_bottom_ray"));
    footer.setNickNameFontStyles(semiBold(TINY));
}

void dressHeader(Header& header, const Look& look) {
    header.setRayDecor(look.image("avatar_top_ray"));
    header.setCurrencyContainerFactory([look = Ref<const Look>(&look)] {
        auto chips = make<CurrencyContainer>();
        chips->setPadding(1);
        chips->setFontStyles(semiBold(TINY));
        chips->setDefaultIconSize(NAN); // as high as the header
        chips->setHorizontalAlign(HorizontalAlign::CENTER);
        chips->setIcon(look->image("chip_currency"));
        chips->setIconPosition(CurrencyContainer::IconSide::RIGHT);
        return chips;
    });
}

void dressLobbyCameraHeader(LobbyCameraHeader& header, const Look& look) {
    const TextFormat letters{.font = CONDENSED, .size = CONDENSED_SMALL, .color = WHITE};
    header.setRayDecor(look.image("avatar_top_ray"));
    header.setTableNameFontStyles(letters);
    header.setCurrencyContainerFactory([look = Ref<const Look>(&look), letters] {
        auto blind = make<CurrencyContainer>();
        blind->setFontStyles(letters);
        blind->setGap(2);
        blind->setHorizontalAlign(HorizontalAlign::RIGHT);
        blind->setIcon(look->image("chip_currency"));
        blind->setIconPosition(CurrencyContainer::IconSide::RIGHT);
        blind->setDefaultIconSize(SMALL_CONTROL_SIZE);
        return blind;
    });
}

void dressProgress(AvatarProgress& ring, const Look& look) {
    ring.setTouchable(false);
    ring.setStarColor(0x1BA9FF);
    ring.setEndColor(0xFF0000);
    ring.setBackGroundSkin(look.assets().getScale9Image("avatar_progress_bg"));
    ring.setMaskSkin(look.texture("avatar_progress_mask"));
}

} // namespace

void dressAvatars(Look& look) {
    look.style<Avatar>("", dressAvatar);
    look.style<Avatar>("style_mobile_lobby_avatar", dressMobileLobbyAvatar);
    look.style<ExtendedAvatar>("", dressExtendedAvatar);
    look.style<GameAvatar>("", dressGameAvatar);
    look.style<LobbyVideoAvatar>("", dressLobbyVideoAvatar);
    look.style<LobbyGameAvatar>("", dressLobbyGameAvatar);
    look.style<Footer>("", dressFooter);
    look.style<GameFooter>("", [](GameFooter& footer, const Look& with) {
        dressFooter(footer, with);
        footer.setActionTextFontStyles(semiBold(TINY));
    });
    look.style<Header>("", dressHeader);
    look.style<LobbyCameraHeader>("", dressLobbyCameraHeader);
    look.style<AvatarProgress>("", dressProgress);
}

} // namespace poker::profile
