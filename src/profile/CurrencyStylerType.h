#pragma once

#include "display/Texture.h"

namespace poker::profile {

// The icon and the colour by which a currency is known everywhere. Tourney chips and VIP days have neither.
struct CurrencyStylerType {
    static Ref<Texture> getTextureByCurrencyType(int id);
    static std::uint32_t getTextColorByCurrencyType(int id);
};

} // namespace poker::profile
