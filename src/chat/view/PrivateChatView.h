#pragma once

#include "chat/PrivateTopic.h"
#include "chat/view/InputComponent.h"
#include "chat/view/MessageCallout.h"
#include "chat/view/MessageList.h"
#include "popup/Windows.h"
#include "popup/frame/BaseView.h"

namespace poker::controls {
class LoadingBar;
}
namespace poker::notifications {
class NotificationService;
}

namespace poker::chat {

class PrivateChatService;
class UnsentMessages;

// The player's conversations at the left, and the one that he reads. A page of the inbox.
class PrivateChatView final : public popup::PageWith<popup::InboxOpening> {
public:
    static constexpr const char* CAPTION = "privatechat.caption";
    using Topics = std::vector<Ref<PrivateTopic>>;

    PrivateChatView();

    controls::CustomList& topics() const { return *topicList_; }
    MessageList& messages() const { return *messages_; }
    InputComponent& input() const { return *input_; }

    void setTopics(const Topics& topics);
    void setSelectedTopic(const Ref<PrivateTopic>& topic);
    // The latest conversation comes first, also a new one.
    void moveTopicUp(const Ref<PrivateTopic>& topic);
    // Its history is on its way.
    bool isTopicLoading() const;
    void setTopicLoading(bool isLoading);
    void clear();

private:
    Ref<controls::CustomList> topicList_;
    Ref<Items<Ref<PrivateTopic>>> topics_ = make<Items<Ref<PrivateTopic>>>();
    Ref<MessageList> messages_;
    Ref<controls::LoadingBar> loadingBar_;
    Ref<InputComponent> input_;
};

class PrivateChatViewMediator final : public Mediator {
public:
    void initialize() override;
    void destroy() override;

private:
    void loadTopics();
    void showTopics();
    void changeCurrentTopic(const Ref<PrivateTopic>& topic);
    void leaveTopic();
    // With a text that is kept for this conversation, unless the player writes something else there.
    void fillInput();
    void showMessages();
    void onNewMessage(const Ref<PrivateTopic>& topic, const Ref<ChatMessageModel>& message);
    void send();

    Inject<PrivateChatView> view;
    Inject<PrivateChatService> chats;
    Inject<UnsentMessages> unsent;
    Inject<notifications::NotificationService> notifications;
    Inject<Injector> injector;
    Inject<MessageCallout> callout;
    Ref<PrivateTopic> topic_;
    Subject history_{this}; // of that topic
};

} // namespace poker::chat
