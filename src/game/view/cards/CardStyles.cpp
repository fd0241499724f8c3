#include "foundation/platform/SystemUtil.h"
#include "game/view/cards/Card.h"
#include "theme/Look.h"

namespace poker::game {

namespace {

using cards::CardModel;
using theme::Look;

CardLook::Skin stretched(const Look& look, const char* picture, std::uint32_t color, double alpha) {
    return [assets = Ref(&look.assets()), name = std::string(picture), color, alpha] {
        const Ref<Image> skin = assets->getScale9Image(name);
        skin->setColor(color);
        skin->setAlpha(alpha);
        return skin;
    };
}

} // namespace

void dressCards(Look& look) {
    const Ref<CardLook> cards = make<CardLook>();
    const Ref<assets::ResourceManager> assets(&look.assets());
    cards->backSkinFactory = [assets] { return make<Image>(assets->getTexture("cards_suit")); };
    cards->faceSkinFactory = stretched(look, "card_background", 0xFFFFFF, 1);
    cards->shadowSkinFactory = stretched(look, "card_shadow", 0, 0.4);
    cards->foldSkinFactory = stretched(look, "card_background", 0, 0.5);
    cards->comboSkinFactory = stretched(look, "card_background", 0xFFBF00, 0.9);
    cards->rewardComboSkinFactory = stretched(look, "card_shadow", 0xFFFFFF, 0.5);
    cards->rewardNoComboSkinFactory = stretched(look, "card_background", 0, 0.5);
    cards->qualityTextureFactory = [assets](int quality) {
        return assets->getTexture(CardModel::getQualityPicture(quality));
    };
    cards->suitTextureFactory = [assets](int suit) {
        return assets->getTexture(CardModel::getSuitPicture(suit));
    };
    cards->textureFactory = [assets](int quality, int suit) {
        static constexpr const char* FIGURES[] = {"_j", "_q", "_k"};
        const bool isFigure = quality >= cards::Rank::JACK && quality <= cards::Rank::KING;
        return assets->getTexture(CardModel::getSuitPicture(suit) +
                                  (isFigure ? FIGURES[quality - cards::Rank::JACK] : ""));
    };
    const bool isOnDevice = foundation::SystemUtil::isAppRuntime();
    cards->shadowBorder = {.top = 1, .right = 2, .bottom = 2, .left = 1};
    cards->comboSkinBorderPadding = isOnDevice ? 2 : 1;
    cards->rewardComboSkinBorderPadding = 2;
    cards->padding = isOnDevice ? 2 : 1;
    cards->qualityHeight = isOnDevice ? 10 : 8;
    cards->red = 0xD8232A; // pure red flickers on white
    cards->black = 0x1A1A1E;
    look.style<Card>("", [cards](Card& card, const Look&) { card.setLook(cards); });
}

} // namespace poker::game
