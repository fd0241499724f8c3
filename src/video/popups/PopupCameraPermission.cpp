#include "video/popups/PopupCameraPermission.h"

#include "controls/View.h"
#include "foundation/platform/EnvironmentUtil.h"
#include "popup/CloseViewManager.h"

namespace poker::video {

PopupCameraPermission::PopupCameraPermission() {
    setSize(SHP(105), SHP(80));
    setButtonExitVisible(false);
    auto ok = add(make<Button>(phrase("popups.cameraPermNeed.okButton")),
                  {.center = 0, .bottom = 0, .height = CONTROL_SIZE});
    ok->setMinWidth(0.2 * explicitWidth());
    ok->listen(ControlEvent::TRIGGERED, this, [this] { raise(BUTTON_OK_TRIGGERED); });
    auto row = add(
        Row{.gap = SMALL_INDENT, .horizontal = HorizontalAlign::CENTER, .vertical = VerticalAlign::MIDDLE},
        {.left = 0, .right = 0, .top = 0, .bottom = 0, .above = ok});
    const auto icon = picture("popupDestroySession_icon");
    icon->setScale(2);
    row->add(icon);
    row->add(make<Label>(
                 phrase("popups.cameraPermNeed.description", foundation::EnvironmentUtil::applicationName()),
                 "style_label_myriad_pro_semi_bold_big_centered"),
             {.width = 0.52 * explicitWidth()})
        ->setWordWrap(true);
}

void PopupCameraPermissionMediator::initialize() {
    view->setTitle(phrase("popups.cameraPermNeed.title"));
    view->listen(PopupCameraPermission::BUTTON_OK_TRIGGERED, this, [this] { onClose(); });
    popup::CloseViewManager::getInstance().blockFor(*view);
}

} // namespace poker::video
