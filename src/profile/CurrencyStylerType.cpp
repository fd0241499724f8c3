#include "profile/CurrencyStylerType.h"

#include <algorithm>

#include "assets/AssetUtil.h"
#include "player/currencies/Currency.h"

namespace poker::profile {

using player::CurrencyType;

namespace {

struct CurrencyLook {
    int id;
    const char* icon;
    std::uint32_t color;
};
constexpr CurrencyLook LOOKS[] = {
    {CurrencyType::CHIPS, "chip_currency", 0xFFFFFF},
    {CurrencyType::COINS, "coins_currency", 0xF9A53A},
    {CurrencyType::SMS, "messages_currency", 0x01BCF0},
    {CurrencyType::RESPECTS, "respect_currency", 0x7DAE10},
};

const CurrencyLook& lookOf(int id, const char* complaint) {
    if (!CurrencyType::isValid(id)) throw Error("Currency type is not valid: " + std::to_string(id));
    const auto* look = std::ranges::find(LOOKS, id, &CurrencyLook::id);
    if (look == std::end(LOOKS)) throw Error(complaint + std::to_string(id));
    return *look;
}

} // namespace

Ref<Texture> CurrencyStylerType::getTextureByCurrencyType(int id) {
    return assets::AssetUtil::getInstance()->getTexture(lookOf(id, "Texture cannot be set: ").icon);
}

std::uint32_t CurrencyStylerType::getTextColorByCurrencyType(int id) {
    return lookOf(id, "Color cannot be set: ").color;
}

} // namespace poker::profile
