#include "foundation/platform/SystemUtil.h"
#include "game/view/cards/Card.h"
#include "theme/Look.h"

namespace poker::game {

namespace {

using theme::Look;

std::string suitName(int suit) {
    static constexpr const char* NAMES[] = {"clubs", "diamonds", "hearts", "peaks"};
    return std::string("cards_") + NAMES[suit];
}

std::string qualityName(int quality) {
    std::string name = cards::CardModel::getQualityString(quality);
    for (char& letter : name)
        letter = static_cast<char>(std::tolower(letter));
    return name;
}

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
        return assets->getTexture("cards_font_" + qualityName(quality));
    };
    cards->suitTextureFactory = [assets](int suit) { return assets->getTexture(suitName(suit)); };
    cards->textureFactory = [assets](int quality, int suit) {
        const bool isFigure = quality >= cards::Rank::JACK && quality <= cards::Rank::KING;
        return assets->getTexture(suitName(suit) + (isFigure ? "_" + qualityName(quality) : ""));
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
