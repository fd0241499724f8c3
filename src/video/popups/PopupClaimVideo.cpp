#include "video/popups/PopupClaimVideo.h"

#include "controls/View.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/view/ViewUtil.h"
#include "table/GameEvent.h"

namespace poker::video {

namespace {
constexpr const char* REASONS[] = {"obscene_gesture", "spam", "porn"};
}

PopupClaimVideo::PopupClaimVideo() {
    const bool isApplication = foundation::SystemUtil::isAppRuntime();
    setSize(SHP(isApplication ? 87 : 65), SHP(isApplication ? 60 : 44));
    box_ = add(make<LayoutGroup>(), {.left = 0, .top = 0});
    const auto column = add(Column{.gap = SHP(3)}, {.left = SHP(4), .after = box_, .top = 0});
    for (const char* reason : REASONS) {
        auto radio =
            column->add(make<Radio>(phrase(std::string("popups.claimVideo.reasonsViolation.") + reason)));
        radio->setName(reason);
        reasons_->addItem(radio);
    }
    add(make<Button>(phrase("popups.claimVideo.claimButton")),
        {.center = 0, .bottom = 0, .height = CONTROL_SIZE})
        ->listen(ControlEvent::TRIGGERED, this, [this] { raise(CLAIM_BUTTON_TRIGGERED); });
}

void PopupClaimVideo::onStart() {
    BasePopupView::onStart();
    reasons_->setSelectedIndex(0);
}

void PopupClaimVideo::showClaimImage(const Bitmap& bitmap) {
    const auto image = make<Image>(Texture::fromBitmap(bitmap));
    foundation::ViewUtil::scale(*image, 0.7 * explicitWidth(), 0.4 * explicitHeight(),
                                foundation::ScaleMode::PROPORTIONAL_INSIDE);
    box_->removeChildren();
    box_->add(image);
}

void PopupClaimVideo::onStop() {
    box_->removeChildren();
    BasePopupView::onStop();
}

void PopupClaimVideoMediator::initialize() {
    view->setTitle(phrase("popups.claimVideo.caption"));
    view->showClaimImage(view->data.picture);
    view->listen(PopupClaimVideo::CLAIM_BUTTON_TRIGGERED, this, [this] { claim(); });
}

void PopupClaimVideoMediator::claim() {
    VideoClaim claim = view->data;
    claim.reason = view->claimReason();
    popups->closePopup(*view);
    bus->raise(table::GameEvent::CLAIM_VIDEO_USER, claim);
}

} // namespace poker::video
