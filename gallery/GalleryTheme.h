#pragma once

#include "theme/Look.h"

namespace poker::popup {
class CloseViewManager;
}

namespace poker::gallery {

// As the program does, on a device or in a browser's page, with the main pictures at the texture scale 1, 2
// or 3.
const theme::Look& dressTheControls(int scale, bool isInBrowser);

// English to begin with.
void speak(const std::string& language);
const std::string& spokenLanguage();
inline constexpr const char* LANGUAGES[] = {"en", "ru", "de", "es", "fr", "it", "tr"};

// There can be only one: all pages that are open share it.
Ref<popup::CloseViewManager> backKey();

Ref<Texture> roundedBox(double radius, double scale);
Ref<Texture> disc(double radius, double scale);
// Grows darker clockwise: a mask that wipes open.
Ref<Texture> sweep(double radius, double scale);

} // namespace poker::gallery
