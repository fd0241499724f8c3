#pragma once

#include "bonus/Bonus.h"
#include "bonus/popups/DailyBonus.h"
#include "popup/PopupMediator.h"
#include "popup/frame/BasePopupView.h"

namespace poker {
class DirectCommandMap;
}
namespace poker::foundation {
class SettingsManager;
}

namespace poker::bonus {

class BonusService;
class DailyBonusModel;
class MiniGamesPictures;
class WheelOfFortuneView;

// The week of bonuses beside today's: an amount to collect, or a wheel to spin.
class PopupDailyBonusView final : public Styled<PopupDailyBonusView, popup::BasePopupView> {
public:
    static constexpr EventName<ControlEvent> ON_BUTTON_COLLECT_TRIGGERED{"on_button_collect_triggered"};
    static constexpr const char* COINS = "coins";
    static constexpr const char* CHIPS = "chips";
    static constexpr const char* VIP = "vip";

    PopupDailyBonusView();

    // By day, the first first.
    void setDailyBonusList(const std::vector<Bonus>& bonusList, int currentDay);
    // Throws an Error for any other type.
    void showDailyBonusAmount(double amount, const std::string& type);
    void addWheel(const Text& wheelType);
    void hideWheel();
    const Ref<WheelOfFortuneView>& wheel() const noexcept { return wheel_; }
    // The prize and the button; the prize only once it is known.
    void setVisibleDailyBonus(bool isVisible);
    void setCollectButtonLabel(Words label) { collect_->setLabel(std::move(label)); }
    void setHeightItemDays(double height);
    const DayItem& day(int number) const { return *days_.at(static_cast<std::size_t>(number - 1)); }
    Button& collectButton() const { return *collect_; }

protected:
    void layoutContent() override;

private:
    std::vector<Ref<DayItem>> days_;
    double dayHeight_ = 0;
    bool hasPrize_ = false;
    Ref<Image> icon_;
    Ref<DailyBonus> prize_;
    Ref<Button> collect_;
    Ref<WheelOfFortuneView> wheel_;
};

class PopupDailyBonusViewMediator final : public popup::PopupMediator<PopupDailyBonusView> {
public:
    void initialize() override;
    void destroy() override;

private:
    void showPrize(const Bonus& prize);
    void onCollect();
    void onClose() override;
    void inviteToPhone(); // when the player closes it; not when a table does

    Inject<BonusService> bonuses;
    Inject<DirectCommandMap> commands;
    Inject<foundation::SettingsManager> settings;
    Inject<MiniGamesPictures> pictures;
    Ref<DailyBonusModel> daily_;
    Ref<Object> loaded_;
};

} // namespace poker::bonus
