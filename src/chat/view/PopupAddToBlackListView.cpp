#include "chat/view/PopupAddToBlackListView.h"

#include "chat/ChatBlackListService.h"
#include "player/user/TriedTexts.h"
#include "player/user/UserService.h"

namespace poker::chat {

namespace {
// Of the stage's height, in percent.
constexpr assets::Size WIDTH{84, 70};
constexpr assets::Size HEIGHT{45, 32};
} // namespace

PopupAddToBlackListView::PopupAddToBlackListView() {
    setSize(SHP(WIDTH), SHP(HEIGHT));
    question_ = add(make<Label>("", "style_label_myriad_pro_semi_bold_small_centered_safe_font_styles"),
                    {.left = 0, .right = 0, .top = 0, .percentHeight = 60});
    question_->setWordWrap(true);
    const auto answers = add(Row{.gap = EXTRA_INDENT}, {.center = 0, .bottom = 0});
    const auto addAnswer = [&](const char* label, const char* style, const auto& event) {
        const auto button = answers->add(make<Button>(phrase(label), style), {.height = CONTROL_SIZE});
        button->setMinWidth(EXTRA_INDENT);
        button->listen(ControlEvent::TRIGGERED, this, [this, event] { raise(event); });
    };
    addAnswer("popups.toggleSwitch.on", "theme_style_name_button_action_green", ON_BUTTON_OK_TRIGGERED);
    addAnswer("popups.toggleSwitch.off", "theme_style_name_button_action_red", popup::HeaderEvent::CLOSE);
}

void PopupAddToBlackListViewMediator::initialize() {
    view->setTitle(phrase("popups.addToBlackList.caption"));
    view->setNickname(player::TriedTexts::nickNameOr(view->data->sender().nickName));
    view->listen(PopupAddToBlackListView::ON_BUTTON_OK_TRIGGERED, this, [this] {
        if (const auto user = users->getOrCreateUserChatModelByContract(view->data->sender()))
            blackList->addUserToBlackList(user);
        onClose();
    });
}

} // namespace poker::chat
