#pragma once

#include "kit/ToggleGroup.h"
#include "profile/CurrencyContainer.h"

namespace poker::profile {

// A tile of the exchange with an amount along its lower edge, framed while it is selected.
class RadioExchange : public Styled<RadioExchange, Radio> {
public:
    const std::string& text() const { return text_; }
    void setText(Words text) { setProperty(text_, std::move(text), STYLES); }
    void setSelectedBorderSkin(Ref<DisplayObject> skin) { setStyle(border_, std::move(skin), SKIN); }

protected:
    void draw() override;

private:
    Words text_;
    Style<Ref<DisplayObject>> border_;
    Ref<RayCurrencyContainer> amount_ = make<RayCurrencyContainer>();
};

} // namespace poker::profile
