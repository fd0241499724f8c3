#include "kit/ToggleGroup.h"
#include "theme/Look.h"

namespace poker::market {

using namespace theme;

void dressMarket(Look& look) {
    look.style<Radio>("style_vip_radio", [](Radio& radio, const Look& with) {
        dressChoice(radio, with, "radioButtonDiamondOffSkin", "radioButtonDiamondOnSkin");
    });
}

} // namespace poker::market
