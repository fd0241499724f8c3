/*
 * Dresses the controls in the device's or the browser's theme, loads the texts of a language and
 * draws simple shapes as textures. dressTheControls picks the platform first, then adds the
 * pictures, initialises the theme and its controls, and ends by speaking English; a caller who
 * wants another language calls speak afterwards. The shapes share one routine, draw, which asks a
 * function for the opacity and light of each pixel.
 */
#include "GalleryTheme.h"

#include "application/Features.h"
#include "assets/AssetUtil.h"
#include "foundation/locale/LocaleUtil.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/view/ViewUtil.h"
#include "popup/CloseViewManager.h"
#include "runtime/Files.h"
#include "runtime/ProgramFiles.h"
#include "support/ProgramLooks.h"
#include "support/TestStage.h"
#include "theme/PokerTheme.h"

namespace poker::gallery {

namespace {

// Draws white ink whose coverage the function tells for a place in stage units.
template <class Coverage>
Ref<Texture> draw(double width, double height, double scale, Coverage coverage) {
    // Rounded up so that a partly covered last row or column still gets its pixels: 9 units at
    // scale 1.5 make 13.5, so 14.
    Bitmap bitmap(static_cast<int>(std::ceil(width * scale)), static_cast<int>(std::ceil(height * scale)));
    for (int y = 0; y < bitmap.height; ++y) {
        for (int x = 0; x < bitmap.width; ++x) {
            const auto [alpha, light] = coverage((x + 0.5) / scale, (y + 0.5) / scale);
            std::uint8_t* p = bitmap.at(x, y);
            p[3] = static_cast<std::uint8_t>(std::clamp(alpha, 0.0, 1.0) * 255);
            // Colour is multiplied by alpha, so it can't exceed it.
            p[0] = p[1] = p[2] = static_cast<std::uint8_t>(p[3] * std::clamp(light, 0.0, 1.0));
        }
    }
    return Texture::fromBitmap(std::move(bitmap), scale);
}

struct Browser final : foundation::SystemUtil {
    bool readIsAppRuntime() const override { return false; }
};

struct Ink2 {
    double alpha;
    double light;
};

} // namespace

// Two corners with one unit between them. The grid stretches that middle unit, so the corners keep
// their shape when the box grows.
Ref<Texture> roundedBox(double radius, double scale) {
    const double size = 2 * radius + 1;
    auto texture = draw(size, size, scale, [&](double x, double y) {
        const double dx = std::max(std::abs(x - size / 2) - 0.5, 0.0);
        const double dy = std::max(std::abs(y - size / 2) - 0.5, 0.0);
        // Distance to the edge in pixels plus a half: on the edge coverage is 0.5, and it runs
        // from 0 to 1 across one pixel.
        return Ink2{(radius - std::hypot(dx, dy)) * scale + 0.5, 1 - 0.14 * y / size};
    });
    texture->setScale9Grid({radius, radius, 1, 1});
    return texture;
}

Ref<Texture> disc(double radius, double scale) {
    return draw(2 * radius, 2 * radius, scale, [&](double x, double y) {
        return Ink2{(radius - std::hypot(x - radius, y - radius)) * scale + 0.5, 1 - 0.1 * y / radius};
    });
}

Ref<Texture> sweep(double radius, double scale) {
    return draw(2 * radius, 2 * radius, scale, [&](double x, double y) {
        // With the arguments this way round, zero is at the top and angles grow clockwise: right
        // gives 0.25, left gives -0.25, which becomes 0.75 below.
        const double turn = std::atan2(x - radius, radius - y) / (2 * std::numbers::pi);
        const double inside =
            std::clamp((radius - std::hypot(x - radius, y - radius)) * scale + 0.5, 0.0, 1.0);
        return Ink2{inside * (0.02 + 0.98 * (turn < 0 ? turn + 1 : turn)), 1};
    });
}

namespace {
std::string spoken;
}

void speak(const std::string& language) {
    spoken = language;
    using foundation::LocaleUtil;
    const auto& texts = LocaleUtil::getInstance();
    const auto read = [](const std::string& name) {
        return *readFile(programFile("packs/locale/" + name + ".xml"));
    };
    texts->clearLocaleData();
    texts->addLocaleData(LocaleUtil::sectionOf(read("Preloader_locale"), language));
    texts->addLocaleData(read("Locale_" + language));
    texts->setGlobalVolatileWordsTag("common.words.");
    foundation::GUIUtil::setLocale(language);
}

const std::string& spokenLanguage() {
    return spoken;
}

Ref<popup::CloseViewManager> backKey() {
    // Weak, so the manager goes with the last page that holds it, and the next call makes a new
    // one.
    static Weak<popup::CloseViewManager> shared;
    Ref<popup::CloseViewManager> backKey = shared.lock();
    if (!backKey) backKey = make<popup::CloseViewManager>(*make<TestStage>());
    shared = Weak<popup::CloseViewManager>(backKey.get());
    return backKey;
}

const theme::Look& dressTheControls(int scale, bool isInBrowser) {
    // Views ask for it too.
    foundation::SystemUtil::setInstance(isInBrowser ? make<Browser>() : Ref<foundation::SystemUtil>());
    // Both themes are built at the first call and kept; later calls choose between them and
    // initialise the chosen one again.
    static theme::PokerMobileTheme device;
    static theme::PokerWebTheme browser;
    theme::PokerTheme& theme = isInBrowser ? static_cast<theme::PokerTheme&>(browser) : device;
    addProgramPictures(scale);
    theme.initialize();
    Context context;
    theme.initializeControls(*assets::AssetUtil::getInstance(), *application::wireFeatures(context));
    speak("en");
    return theme.look();
}

} // namespace poker::gallery
