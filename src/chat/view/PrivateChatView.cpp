#include "chat/view/PrivateChatView.h"

#include "chat/NotificationPrivateMessage.h"
#include "chat/PrivateChatService.h"
#include "chat/UnsentMessages.h"
#include "chat/view/PrivateChatRows.h"
#include "controls/LoadingBar.h"
#include "notifications/NotificationService.h"

namespace poker::chat {

namespace {
constexpr double TOPICS_WIDTH = 27; // of the page's, in percent
}

PrivateChatView::PrivateChatView() {
    const double aboveInput = CONTROL_SIZE + TINY_INDENT;
    topicList_ = add(make<controls::CustomList>(),
                     {.left = 0, .top = 0, .bottom = aboveInput, .percentWidth = TOPICS_WIDTH});
    topicList_->setBackgroundSkin(scale9("chat_message_bg"));
    topicList_->setScrollBars(ScrollBars::FIXED_FLOAT);
    showRows<PrivateChatUserListItemRenderer>(*topicList_, topics_);

    const auto conversation = add(
        make<LayoutGroup>(), {.left = SMALL_INDENT, .after = topicList_, .right = 0, .top = 0, .bottom = 0});
    messages_ =
        conversation->add(make<MessageList>(), {.left = 0, .right = 0, .top = 0, .bottom = aboveInput});
    messages_->setArrangement({.gap = TINY_INDENT});
    messages_->showIn<PrivateChatViewListItemRenderer>();
    loadingBar_ =
        conversation->add(make<controls::LoadingBar>(), {.center = 0, .middle = 0, .width = CONTROL_SIZE});

    input_ = add(make<InputComponent>(phrase("popups.onGameInformer.privatechat.prompt")),
                 {.left = 0, .right = 0, .bottom = 0});
}

void PrivateChatView::setTopics(const Topics& topics) {
    topics_->reset(topics);
    checkEmptyContent(topics_.get(), phrase("popups.onGameInformer.privatechat.noMessages"));
}

void PrivateChatView::setSelectedTopic(const Ref<PrivateTopic>& topic) {
    topicList_->setSelectedIndex(topics_->indexOf([&](const auto& listed) { return listed == topic; }));
}

void PrivateChatView::moveTopicUp(const Ref<PrivateTopic>& topic) {
    if (topics_->length() > 0 && topics_->at(0) == topic) return;
    Topics all{topic};
    for (std::size_t i = 0; i < topics_->length(); ++i) {
        if (topics_->at(i) != topic) all.push_back(topics_->at(i));
    }
    setTopics(all);
}

bool PrivateChatView::isTopicLoading() const {
    return loadingBar_->isShowing();
}
void PrivateChatView::setTopicLoading(bool isLoading) {
    isLoading ? loadingBar_->show() : loadingBar_->hide();
}

void PrivateChatView::clear() {
    setTopicLoading(false);
    messages_->removeAllMessages();
    topics_->removeAll();
}

void PrivateChatViewMediator::initialize() {
    controls::provideRows<PrivateChatUserListItemRendererDataProvider>(view->topics(), *injector);
    controls::provideRows<PrivateChatMessageRendererDataProvider>(view->messages(), *injector);
    view->topics().listen(PrivateChatUserListItemRenderer::TAPPED, this,
                          &PrivateChatViewMediator::changeCurrentTopic);
    view->messages().listen(PrivateChatViewListItemRenderer::TAPPED, this,
                            [this](const Ref<ChatMessageModel>& message) {
                                callout->open(message, MessageCallout::Chat::PRIVATE, *view->stage());
                            });
    view->input().listen(InputComponent::BUTTON_SEND_TRIGGERED, this, &PrivateChatViewMediator::send);
    view->listen(PrivateChatView::SHOWN_ANEW, this, &PrivateChatViewMediator::loadTopics);
    unsent->changed.add(bind(this, &PrivateChatViewMediator::fillInput));
    loadTopics();
}

void PrivateChatViewMediator::destroy() {
    leaveTopic();
    view->clear();
}

void PrivateChatViewMediator::loadTopics() {
    view->setShowLoadingBar(true);
    chats->getPrivateUsers().then(bind(this, &PrivateChatViewMediator::showTopics),
                                  bind(this, [this] { view->setShowLoadingBar(false); }));
}

void PrivateChatViewMediator::showTopics() {
    view->setShowLoadingBar(false);
    chats->addMessageSignal.add(bind(this, &PrivateChatViewMediator::onNewMessage));
    view->setTopics(chats->topics());
    const Text& wanted = view->data.topicId;
    const Ref<PrivateTopic> topic = !wanted.empty()           ? chats->getTopicByReceiverGlobalId(wanted)
                                    : chats->topics().empty() ? Ref<PrivateTopic>()
                                                              : chats->topics().front();
    if (!topic) return;
    view->moveTopicUp(topic);
    view->topics().scrollToBegin();
    changeCurrentTopic(topic);
}

void PrivateChatViewMediator::changeCurrentTopic(const Ref<PrivateTopic>& topic) {
    if (topic_ == topic) return;
    leaveTopic();
    topic_ = topic;
    fillInput();
    history_.renew();
    view->messages().removeAllMessages();
    view->setSelectedTopic(topic_);
    view->setTopicLoading(true);
    topic_->markTopicAsRead();
    // Without what was said before, it shows what has come since.
    chats->getMessages(topic_).then(history_.bind(&PrivateChatViewMediator::showMessages),
                                    history_.bind([this](const Ref<Error>&) { showMessages(); }));
    if (const auto notice =
            notifications->getNotification<NotificationPrivateMessage>(topic_->globalUserId()))
        notifications->removeNotification(notice);
}

void PrivateChatViewMediator::leaveTopic() {
    const Ref<PrivateTopic> left = std::exchange(topic_, nullptr);
    if (!left) return;
    unsent->leave(left->globalUserId(), view->input().text());
    view->input().clear();
}

void PrivateChatViewMediator::fillInput() {
    if (topic_) view->input().setText(unsent->textFor(topic_->globalUserId(), view->input().text()));
}

void PrivateChatViewMediator::showMessages() {
    view->setTopicLoading(false);
    view->messages().showMessages(topic_->messages());
    topic_->markTopicAsRead();
}

void PrivateChatViewMediator::onNewMessage(const Ref<PrivateTopic>& topic,
                                           const Ref<ChatMessageModel>& message) {
    if (topic == topic_) {
        message->setRead(true);
        if (!view->isTopicLoading()) view->messages().addNewMessage(message);
    }
    view->moveTopicUp(topic);
    if (chats->topics().size() == 1) changeCurrentTopic(topic);
}

void PrivateChatViewMediator::send() {
    if (!topic_ || !chats->sendPrivateMessage(view->input().text(), *topic_->user)) return;
    view->input().clear();
    fillInput();
}

} // namespace poker::chat
