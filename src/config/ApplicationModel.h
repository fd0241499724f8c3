#pragma once

#include "assets/theme/PokerTheme.h"
#include "foundation/models/Model.h"

namespace poker::config {

// What the program has one of from its first moment to its last.
class ApplicationModel final : public foundation::Model {
public:
    ApplicationModel();
    assets::PokerTheme& theme() const { return *theme_; }

private:
    Ref<assets::PokerTheme> theme_;
};

} // namespace poker::config
