#pragma once

#include "assets/AssetUtil.h"
#include "display/Animator.h"
#include "display/GpuContext.h"
#include "display/GpuStage.h"
#include "display/Painter.h"
#include "display/Png.h"
#include "mvc/MediatorMap.h"
#include "popup/CloseViewManager.h"
#include "popup/PopupManager.h"
#include "popup/PopupRootContainer.h"
#include "popup/Windows.h"
#include "runtime/Files.h"
#include "runtime/ProgramFiles.h"
#include "support/TestPlayer.h"
#include "support/TestStage.h"
#include "theme/PokerTheme.h"

namespace poker {

// Windows as the program dresses them, with all that stands behind them, over an empty screen.
template <class Test>
struct OpenWindowsOf {
    OpenWindowsOf() {
        test.logs->threshold = LogLevel::ERROR;
        auto& pictures = *assets::AssetUtil::getInstance();
        const auto sheet = [](const std::string& pack) {
            return Texture::fromBitmap(readPng(pack + ".png"), 2);
        };
        pictures.setScaleFactor(2);
        for (const std::string atlas : {"main", "market"}) {
            const std::string pack = programFile("packs/texture/2x/" + atlas).string();
            pictures.addTextureAtlas(atlas, sheet(pack), *readFile(pack + ".xml"));
        }
        for (const std::string font : {"semibold_letters", "bold_condensed_shadow"}) {
            const std::string pack = programFile("packs/font/2x/" + font).string();
            pictures.addBitmapFont(font, sheet(pack), *readFile(pack + ".fnt"));
        }
        theme.initialize();
        theme.initializeControls(pictures, *test.template get<foundation::Looks>());

        test.injector().template map<popup::CloseViewManager>().toValue(
            make<popup::CloseViewManager>(*native));
        const auto mediators = test.template get<MediatorMap>();
        stage->objectAdded.add(bind(mediators.get(), &MediatorMap::mediate));
        stage->objectRemoved.add(bind(mediators.get(), &MediatorMap::unmediate));
        stage->addChild(layer);
        popups = test.template get<popup::PopupManager>();
        popups->setRoot(layer);
    }
    ~OpenWindowsOf() { popups->closeAll(true); }

    Test test;
    HiddenGpu gpu;
    Painter painter;
    Animator animator;
    theme::PokerMobileTheme theme;
    Ref<TestStage> native = make<TestStage>();
    Ref<GpuStage> stage = make<GpuStage>(683, 384);
    Ref<popup::PopupRootContainer> layer = make<popup::PopupRootContainer>();
    Ref<popup::PopupManager> popups;
};
using OpenWindows = OpenWindowsOf<TestPlayer>;

} // namespace poker
