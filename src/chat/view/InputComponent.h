#pragma once

#include "chat/view/SmilePanelView.h"
#include "kit/Tap.h"
#include "mvc/Mediator.h"
#include "player/user/records/UserContracts.h"

namespace poker {
class TextInput;
}
namespace poker::foundation {
class ILocaleUtil;
}
namespace poker::popup {
class IPromptManager;
}

namespace poker::chat {

// Whom a message is for, before its text. A tap takes him off.
class ChatReceiverItem final : public Styled<ChatReceiverItem, LayoutGroup> {
public:
    explicit ChatReceiverItem(double height);
    void setNickName(const Text& nick);

private:
    Ref<Label> name_;
    Ref<Tap> tap_ = make<Tap>(*this);
};

// The text of a message, and whom it is for.
class ChatTextInput final : public Styled<ChatTextInput, LayoutGroup> {
public:
    explicit ChatTextInput(Words prompt);

    TextInput& field() const { return *field_; }
    const Maybe<player::UserBasicContract>& receiver() const noexcept { return receiver_; }
    void setReceiver(const Maybe<player::UserBasicContract>& receiver);

private:
    Maybe<player::UserBasicContract> receiver_;
    Ref<ChatReceiverItem> item_;
    Ref<TextInput> field_;
};

// Where a player writes: the text, the smiles, and the button that sends. What a tab does with it:
//
//     input_ = add(make<InputComponent>(phrase(PROMPT)), {.left = 0, .right = 0, .bottom = 0});
//     input_->listen(InputComponent::BUTTON_SEND_TRIGGERED, this, [this] {
//         if (chat->sendMessage(input_->text(), …)) input_->clear();
class InputComponent final : public Styled<InputComponent, LayoutGroup> {
public:
    static constexpr EventName<ControlEvent> BUTTON_SEND_TRIGGERED{"button_send_triggered"};

    explicit InputComponent(Words prompt);

    const std::string& text() const;
    void setText(const std::string& text);
    // At its end, where the player writes on. False: that would be too long.
    bool addText(const std::string& text);
    const Maybe<player::UserBasicContract>& receiver() const { return input_->receiver(); }
    void setReceiver(const Maybe<player::UserBasicContract>& receiver) { input_->setReceiver(receiver); }
    void clear();

    void showSmilePanel();
    void closeSmilePanel() { smiles_->removeFromParent(); }

private:
    void send();

    Ref<ChatTextInput> input_;
    Ref<SmilePanelView> smiles_ = make<SmilePanelView>();
};

// Puts the chosen smile into the text.
class InputComponentMediator final : public Mediator {
public:
    void initialize() override;
    void destroy() override { view->closeSmilePanel(); }

private:
    Inject<InputComponent> view;
    Inject<foundation::ILocaleUtil> locale;
    Inject<popup::IPromptManager> prompts;
};

} // namespace poker::chat
