#pragma once

namespace poker::theme {
class Look;
}

namespace poker::profile {

void dressAmounts(theme::Look& look);
void dressAvatars(theme::Look& look);

} // namespace poker::profile
