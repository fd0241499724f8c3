#pragma once

#include "kit/ToggleGroup.h"
#include "popup/PopupMediator.h"
#include "popup/frame/BasePopupView.h"
#include "video/VideoClaim.h"

namespace poker::video {

// What the player has seen, and why he reports it.
class PopupClaimVideo final : public popup::BasePopupView {
public:
    static constexpr EventName<ControlEvent> CLAIM_BUTTON_TRIGGERED{"claim_button_triggered"};

    PopupClaimVideo();
    VideoClaim data;

    void showClaimImage(const Bitmap& bitmap);
    std::string claimReason() const { return reasons_->selectedItem()->name(); }

    void onStart() override;
    void onStop() override;

private:
    Ref<LayoutGroup> box_;
    Ref<ToggleGroup> reasons_ = make<ToggleGroup>();
};

class PopupClaimVideoMediator final : public popup::PopupMediator<PopupClaimVideo> {
public:
    void initialize() override;

private:
    void claim();
};

} // namespace poker::video
