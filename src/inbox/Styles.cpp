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

// A network's own colours, with its sign and a word.
void dressNetworkShare(Button& button, const Look& look, const char* skin, const char* icon,
                       const Tints& tints) {
    dressBaseButton(button);
    button.setPadding(TINY_INDENT);
    button.setSkin(look.skin(skin, tints));
    button.setHeight(CONTROL_SIZE);
    button.setIcon(look.icon(icon, CONTROL_SIZE - 2 * TINY_INDENT));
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
    look.style<Button>("style_button_notification_share_vk", [](Button& button, const Look& with) {
        dressNetworkShare(button, with, "vk_button_skin", "vk_button_icon", {WHITE, 0xCCCCCC, 0xE6E6E6});
    });
    look.style<Button>("style_button_notification_share_fb", [](Button& button, const Look& with) {
        dressNetworkShare(button, with, "facebook_button", "facebook_button_icon",
                          {WHITE, 0xE6E6E6, 0xCCCCCC});
    });
}

} // namespace poker::inbox
