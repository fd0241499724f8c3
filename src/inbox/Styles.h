#pragma once

namespace poker::theme {
class Look;
}

namespace poker::inbox {

void dressInbox(theme::Look& look);

} // namespace poker::inbox
