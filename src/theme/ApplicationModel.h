#pragma once

#include "foundation/models/Model.h"
#include "theme/PokerTheme.h"

namespace poker::theme {

// What the program has one of from its first moment to its last.
class ApplicationModel final : public foundation::Model {
public:
    ApplicationModel();
    PokerTheme& theme() const { return *theme_; }

private:
    Ref<PokerTheme> theme_;
};

} // namespace poker::theme
