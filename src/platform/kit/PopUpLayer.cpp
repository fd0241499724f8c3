#include "kit/PopUpLayer.h"

#include <algorithm>
#include <map>

#include "display/Image.h"

namespace poker {

PopUpLayer& PopUpLayer::of(GpuStage& stage) {
    static std::map<GpuStage*, std::pair<Weak<GpuStage>, Ref<PopUpLayer>>> layers;
    std::erase_if(layers, [](const auto& layer) { return !layer.second.first; });
    auto& [owner, layer] = layers[&stage];
    if (!layer) {
        owner = Weak<GpuStage>(&stage);
        layer = make<PopUpLayer>();
    }
    // On top of what has come since.
    if (stage.numChildren() == 0 || stage.childAt(stage.numChildren() - 1) != layer->root_.get()) {
        stage.addChild(layer->root_);
    }
    return *layer;
}

void PopUpLayer::add(const Ref<DisplayObject>& popUp, bool isModal, const Overlay& overlay) {
    Entry entry{popUp, {}};
    if (isModal) {
        const GpuStage* stage = root_->stage();
        entry.overlay = overlay ? overlay() : Ref<DisplayObject>(make<Quad>(1, 1, 0));
        if (!overlay) entry.overlay->setAlpha(0);
        entry.overlay->setWidth(stage->stageWidth());
        entry.overlay->setHeight(stage->stageHeight());
        root_->addChild(entry.overlay);
    }
    entries_.push_back(entry);
    root_->addChild(popUp);
    popUp->listen(DisplayEvent::REMOVED_FROM_STAGE, this, [this, gone = popUp.get()] { remove(*gone); });
}

void PopUpLayer::remove(DisplayObject& popUp) {
    const auto entry = std::find_if(entries_.begin(), entries_.end(),
                                    [&](const Entry& other) { return other.popUp == &popUp; });
    if (entry == entries_.end()) return;
    const Entry gone = *entry;
    entries_.erase(entry);
    if (gone.overlay) gone.overlay->removeFromParent();
    gone.popUp->removeFromParent();
}

bool PopUpLayer::contains(const DisplayObject& popUp) const {
    return std::any_of(entries_.begin(), entries_.end(),
                       [&](const Entry& entry) { return entry.popUp == &popUp; });
}

} // namespace poker
