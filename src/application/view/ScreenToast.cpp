#include "application/view/ScreenToast.h"

#include "controls/View.h"
#include "kernel/Loop.h"

namespace poker::application {

void ScreenToast::show(std::string_view text) {
    constexpr double MILLISECONDS = 3500;
    if (const auto old = shown_.lock()) old->dispose();
    const Ref<GpuStage> stage = stage_.lock();
    if (!stage) return;
    const auto line = make<Label>(std::string(text));
    line->setFontStyles({.size = 12, .color = 0xFFFFFF});
    line->setBackgroundSkin(make<Quad>(1, 1, 0x333333));
    line->setPadding(GAP);
    line->setTouchable(false);
    stage->addChild(line);
    line->validate();
    line->moveTo((stage->stageWidth() - line->width()) / 2, stage->stageHeight() - line->height() - SHP(20));
    shown_ = Weak<Label>(line.get());
    Loop::current().after(MILLISECONDS, bind(line.get(), [label = line.get()] { label->dispose(); }));
}

} // namespace poker::application
