#include "bonus/automate/LampPanel.h"

#include "controls/View.h"

namespace poker::bonus {

DecorLamp::DecorLamp() : Image(picture("automate_grayLamp")->texture()) {
    colors_ = {picture("automate_redLamp")->texture(), picture("automate_blueLamp")->texture(), texture(),
               picture("automate_greenLamp")->texture()};
}

LampPanel::LampPanel() {
    setTouchable(false);
    for (Ref<DecorLamp>& lamp : lamps_) {
        lamp = make<DecorLamp>();
        addChild(lamp);
    }
    garland_->ticked.add(bind(this, &LampPanel::changeGarland));
    flash_->ticked.add(bind(this, &LampPanel::changeFlash));
    flash_->completed.add(bind(this, [this] {
        changeGarland();
        garland_->start();
    }));
    changeGarland();
    garland_->start();
}

void LampPanel::draw() {
    saveMeasurements(0, 0);
    const double size = 0.05 * height();
    for (std::size_t i = 0; i < lamps_.size(); ++i) {
        lamps_[i]->setWidth(size);
        lamps_[i]->setHeight(size);
        lamps_[i]->moveTo((i < 8 ? 0.11 : 0.84) * width(),
                          (0.605 + 0.0325 * static_cast<double>(i % 8)) * height());
    }
}

void LampPanel::changeGarland() {
    ++changes_;
    for (std::size_t i = 0; i < lamps_.size(); ++i)
        lamps_[i]->show((static_cast<int>(i) + changes_) % 2 == 1 ? DecorLamp::RED : DecorLamp::BLUE);
}

void LampPanel::flash(DecorLamp::Color color, int milliseconds) {
    garland_->stop();
    flashColor_ = color;
    flash_->reset();
    flash_->setRepeatCount(milliseconds / static_cast<int>(flash_->delay()));
    flash_->start();
    changeFlash();
}

void LampPanel::changeFlash() {
    for (const Ref<DecorLamp>& lamp : lamps_)
        lamp->show(flash_->currentCount() % 2 == 0 ? DecorLamp::GRAY : flashColor_);
}

} // namespace poker::bonus
