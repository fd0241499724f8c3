#pragma once

#include <string>

#include "kit/LayoutGroup.h"

namespace poker::foundation {
struct LocaleElement;
}

namespace poker::guide {

// Shows one element of a help page: a text, a picture, cards. What it doesn't know is left out.
void addHelpItem(LayoutGroup& page, const foundation::LocaleElement& item, const std::string& imageAddress);

} // namespace poker::guide
