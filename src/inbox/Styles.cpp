#include "inbox/Styles.h"

#include "kit/Label.h"
#include "theme/Look.h"

namespace poker::inbox {

using namespace theme;

namespace {

void dressHeader(Label& label, const Look& look) {
    label.setTouchable(false);
    label.setFontStyles(semiBold(SMALL, LIGHT_BLUE));
    label.setBackgroundSkin(look.tile());
    label.setPadding(TINY_INDENT, CONTROL_SIZE, TINY_INDENT, GAP); // clear of the cross
}

void dressPictureButton(Button& button, const Look& look, const char* picture) {
    button.setSkin(look.skin(picture));
    button.setHasLabel(false);
    button.setScaleWhenDown(0.99);
}

} // namespace

void dressInbox(Look& look) {
    look.style<Label>("zo-notification-header-label", dressHeader);
    look.style<Button>("style_button_notification_close", [](Button& button, const Look& with) {
        dressPictureButton(button, with, "buttonClosePopup");
        button.setMinTouchWidth(CONTROL_SIZE);
        button.setMinTouchHeight(CONTROL_SIZE);
    });
    look.style<Button>("style_button_notification_share", [](Button& button, const Look& with) {
        dressPictureButton(button, with, "share_fb");
    });
}

} // namespace poker::inbox
