#include "chat/view/PopupChatClaimView.h"

#include "chat/ChatBlackListService.h"
#include "chat/GameChatService.h"
#include "controls/GroupLabel.h"
#include "kit/PickerList.h"
#include "kit/Rows.h"
#include "kit/ScrollContainer.h"
#include "player/user/TriedTexts.h"
#include "popup/IPromptManager.h"

namespace poker::chat {

namespace {
// Of the stage's height, in percent.
constexpr assets::Size WIDTH{75, 60};
constexpr assets::Size HEIGHT{61, 45};
constexpr const char* TEXT = controls::GroupLabel::TEXT_STYLE;
} // namespace

PopupChatClaimView::PopupChatClaimView() {
    setSize(SHP(WIDTH), SHP(HEIGHT));
    const auto who = add(phrase("popups.chatClaim.nicknameCaption"), {.left = 0, .top = 0});
    nick_ = add(make<Label>("", TEXT), {.left = TINY_INDENT, .after = who, .right = 0, .top = 0});
    const auto what =
        add(phrase("popups.chatClaim.messageCaption"), {.left = 0, .top = TINY_INDENT, .below = who});
    box_ = add(make<LayoutGroup>(), {.left = 0, .right = 0, .top = TINY_INDENT, .below = what});
    box_->setBackgroundSkin(scale9("renderer_default_skin"));
    lines_ = box_->add(make<ScrollContainer>(), {.left = 1, .right = 1, .top = 1, .bottom = 1});
    lines_->setScrollsHorizontally(false);
    message_ = lines_->group().add(make<Label>("", TEXT), {.left = 0, .right = 0, .top = 0});
    message_->setWordWrap(true);
    reasons_ = add(make<PickerList>(), {.left = 0, .right = 0, .top = DEFAULT_INDENT, .below = box_});
    reasons_->setPrompt(phrase("popups.chatClaim.selectClaimType"));
    add(make<Button>(phrase("popups.chatClaim.claimButton"), "theme_style_name_button_action_green"),
        {.center = 0, .bottom = 0, .height = CONTROL_SIZE})
        ->listen(ControlEvent::TRIGGERED, this, [this] { raise(ON_BUTTON_CLAIM_TRIGGERED); });
}

void PopupChatClaimView::onStop() {
    BasePopupView::onStop();
    lines_->scrollTo(0, 0); // the next message is shown from its beginning
}

void PopupChatClaimView::layoutContent() {
    box_->setHeight(0.27 * mainPanelHeight());
}

void PopupChatClaimView::setClaimList(const std::vector<Text>& reasons) {
    reasons_->setDataProvider(make<Items<Text>>(reasons));
    reasons_->setSelectedIndex(-1);
}

int PopupChatClaimView::selectedClaimIndex() const {
    return reasons_->selectedIndex();
}

void PopupChatClaimViewMediator::initialize() {
    view->setTitle(phrase("popups.chatClaim.caption"));
    view->setNickname(player::TriedTexts::nickNameOr(view->data->sender().nickName));
    view->setMessage(view->data->message());
    for (const Text& reason : blackList->banReasons())
        reasons_.push_back(locale->getPhrase("view.chat.reasonsViolation." + reason));
    view->setClaimList(reasons_);
    view->listen(PopupChatClaimView::ON_BUTTON_CLAIM_TRIGGERED, this, &PopupChatClaimViewMediator::claim);
}

void PopupChatClaimViewMediator::claim() {
    const int chosen = view->selectedClaimIndex();
    if (chosen < 0)
        return prompts->showPrompt(locale->getPhrase("view.chat.selectTypeViolation"),
                                   popup::PromptIcon::WARNING);
    chat->claimMessage(view->data->id(), reasons_.at(static_cast<std::size_t>(chosen)));
    onClose();
}

} // namespace poker::chat
