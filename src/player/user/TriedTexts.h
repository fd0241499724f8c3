#pragma once

#include "foundation/text/StringUtil.h"

namespace poker::player {

// What developers try in place of every player's nickname, and of every gift's message, on all screens.
struct TriedTexts {
    static inline Text nickName;
    static inline Text giftMessage;

    // What is to be shown: blanks try nothing.
    static const Text& orOwn(const Text& tried, const Text& own) {
        return foundation::StringUtil::isTextValid(tried) ? tried : own;
    }
    static const Text& nickNameOr(const Text& own) { return orOwn(nickName, own); }
};

} // namespace poker::player
