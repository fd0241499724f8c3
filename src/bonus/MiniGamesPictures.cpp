#include "bonus/MiniGamesPictures.h"

#include "assets/resources/BundleCommands.h"
#include "mvc/DirectCommandMap.h"

namespace poker::bonus {

struct MiniGamesPictures::Use final : Object {
    explicit Use(MiniGamesPictures& of) : pictures(&of) {}
    ~Use() override { pictures->leave(); }
    Ref<MiniGamesPictures> pictures;
};

Ref<Object> MiniGamesPictures::use(Callback<> onLoaded) {
    ++users_;
    ++loads_;
    const auto use = make<Use>(*this);
    const auto load = injector->create<assets::LoadMiniGamesAssetsCommand>();
    load->registerCompleteCallback(bind(this, [this, onLoaded = std::move(onLoaded)] {
        --loads_;
        onLoaded();
        dispose();
    }));
    load->run();
    return use;
}

void MiniGamesPictures::leave() {
    --users_;
    dispose();
}

void MiniGamesPictures::dispose() {
    if (users_ == 0 && loads_ == 0) commands->run<assets::DisposeMiniGamesAssetsCommand>();
}

} // namespace poker::bonus
