#pragma once

#include "bonus/wheel/WheelOfFortuneView.h"
#include "popup/MultiViewMediator.h"
#include "popup/Windows.h"

namespace poker::bonus {

class MiniGamesPictures;

// The slot machine and the paid wheel, each on a page.
class PopupBonusView final : public popup::PopupMultiView<MiniGameData> {
public:
    PopupBonusView();
    popup::BonusGamesOpening data;
};

class PopupBonusViewMediator final : public popup::MultiViewMediator<PopupBonusView> {
public:
    void initialize() override;
    void destroy() override;

private:
    void showFirstPage();

    Inject<MiniGamesPictures> pictures;
    Ref<Object> loaded_;
};

} // namespace poker::bonus
