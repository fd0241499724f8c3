/*
 * Builds the pages for windows and covers that belong to the session and the application rather
 * than to a game: notices, the preloader, the error band and stacked popups. The builders that
 * need a live stage add their container to it themselves before they show anything in it, and
 * return the same container. The list is fetched by pages() through languagePages(), not
 * registered at startup.
 */
#include "Pages.h"
#include "application/view/PreloaderView.h"
#include "application/view/StageCovers.h"
#include "controls/View.h"
#include "foundation/locale/LocaleUtil.h"
#include "popup/PopupRootContainer.h"
#include "popup/prompt/PromptManager.h"
#include "runtime/Files.h"
#include "runtime/ProgramFiles.h"
#include "session/popups/SessionPopups.h"

namespace poker::gallery {

namespace {

// Three popups are placed and scaled by hand to fit side by side, with a prompt in a layer of its
// own below them.
Ref<DisplayObject> windows(GpuStage& stage) {
    auto all = make<DisplayContainer>();
    const auto add = [&all](const Ref<Control>& window, double x, double y) {
        window->moveTo(x, y);
        window->setScale(0.8);
        all->addChild(window);
    };
    auto works = make<session::PopupTechnicalWorksView>();
    works->setTitle(phrase("popups.technicalWorks.title"));
    add(works, 4, 4);
    auto ban = make<session::GameBanPopupView>();
    ban->setBanReason("obscene");
    ban->setBanEndDate("31.12.2026 23:59");
    ban->setTitle(phrase("popups.gameBan.title"));
    add(ban, 350, 4);
    auto elsewhere = make<session::PopupDestroySession>();
    elsewhere->setTitle(phrase("popups.destroySession.title"));
    add(elsewhere, 350, 180);
    // The manager is made on the first opening and kept for the rest of the run, so opening the
    // page in another language uses the same one again.
    static const auto prompts = make<popup::PromptManager>();
    auto layer = make<DisplayContainer>();
    layer->setY(330);
    all->addChild(layer);
    // The tree is on the stage before the prompt is shown, so the layer already has a stage at
    // that moment.
    stage.addChild(all);
    // Needed at every opening: the manager outlives the page, and the layer is a new one each
    // time.
    prompts->setPromptContainer(*layer);
    prompts->showPrompt(phrase("Errors.changeLanguage"), popup::PromptIcon::ERROR);
    return all;
}

// Also serves as the background of transition(), which passes its own stage on.
Ref<DisplayObject> signIn(GpuStage&) {
    auto preloader = make<application::PreloaderView>();
    preloader->showProgress(false);
    preloader->showSocialAuthPanel({"GUEST", "VK", "FB", "GOOGLE_PLAY", "OK"});
    return preloader;
}

Ref<DisplayObject> failure(GpuStage&) {
    auto preloader = make<application::PreloaderView>();
    preloader->showStatus(phrase("errors.timeShiftError"));
    return preloader;
}

Ref<DisplayObject> connection(GpuStage&) {
    auto band = make<application::ErrorView>();
    band->setLabelText(phrase("popups.error_view.error"));
    return band;
}

// A window over another, and the cover that a change of the language brings.
Ref<DisplayObject> layers(GpuStage& stage) {
    auto layer = make<popup::PopupRootContainer>();
    stage.addChild(layer);
    auto works = make<session::PopupTechnicalWorksView>();
    works->setTitle(phrase("popups.technicalWorks.title"));
    layer->showPopup(*works);
    auto elsewhere = make<session::PopupDestroySession>();
    elsewhere->setTitle(phrase("popups.destroySession.title"));
    layer->showPopup(*elsewhere);
    return layer;
}
Ref<DisplayObject> transition(GpuStage& stage) {
    auto all = make<DisplayContainer>();
    // The sign-in view goes in first, so that the cover added after it is drawn over something.
    all->addChild(signIn(stage));
    auto cover = make<application::TransitionView>();
    cover->appear();
    all->addChild(cover);
    return all;
}

} // namespace

// The names are only stems. As every entry asks for EACH_LANGUAGE, pages() appends a dash and the
// language to each, and two languages never share a name.
std::vector<Page> languagePages() {
    return std::vector<Page>{{"windows", windows, EACH_LANGUAGE}, {"signIn", signIn, EACH_LANGUAGE},
                             {"failure", failure, EACH_LANGUAGE}, {"connection", connection, EACH_LANGUAGE},
                             {"layers", layers, EACH_LANGUAGE},   {"transition", transition, EACH_LANGUAGE}};
}

} // namespace poker::gallery
