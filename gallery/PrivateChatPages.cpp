#include "ChatLines.h"
#include "GalleryTheme.h"
#include "PageOf.h"
#include "Pages.h"
#include "chat/view/PrivateChatRows.h"
#include "chat/view/PrivateChatView.h"
#include "inbox/Informers.h"

// The player's private conversations, in both windows of the inbox.
namespace poker::gallery {

namespace {

using namespace chat;

constexpr const char* PARTNERS[] = {"Anna",
                                    "Wilhelmina Mooreland-Featherstone",
                                    "Константин Щукин-Широкий",
                                    "Ben",
                                    "Carla",
                                    "Dmitri",
                                    "Eva",
                                    "Fritz",
                                    "Gülay",
                                    "Hélène",
                                    "Iñaki",
                                    "Jo"};

PrivateChatView::Topics topics() {
    PrivateChatView::Topics all;
    for (const char* name : PARTNERS) {
        all.push_back(make<PrivateTopic>(make<UserChatModel>(Program::get().user(name))));
        if (all.size() % 3 == 2) all.back()->addNewMessage(said(name, "Hi"));
    }
    return all;
}

// The page has no mediator here, as that would ask a server: show() fills it instead.
struct Room final : PageGroup {
    bool hasMediators(DisplayObject& view) const override { return !dynamic_cast<PrivateChatView*>(&view); }
    void onAddedToStage() override {
        PageGroup::onAddedToStage();
        Loop::current().after(
            0, bind(this, [this] {
                auto& view = pageOf<PrivateChatView>(*this);
                Injector& to = Program::get().to;
                controls::provideRows<PrivateChatUserListItemRendererDataProvider>(view.topics(), to);
                controls::provideRows<PrivateChatMessageRendererDataProvider>(view.messages(), to);
                show(view);
                ValidationQueue::get().validateAll();
            }));
    }
    void (*show)(PrivateChatView& view) = nullptr;
};

template <class Window>
Page::Build tab(void (*show)(PrivateChatView& view)) {
    return [=]() -> Ref<DisplayObject> {
        beginEvening();
        const auto window = make<Window>();
        window->data.openPage = PrivateChatView::CAPTION;
        const auto room = make<Room>();
        room->show = show;
        room->add(window, CENTERED);
        return room;
    };
}

void openFirst(PrivateChatView& view) {
    const auto all = topics();
    view.setTopics(all);
    view.setSelectedTopic(all[0]);
}

void nobody(PrivateChatView& view) {
    view.setTopics({});
}
void awaitPartners(PrivateChatView& view) {
    view.setShowLoadingBar(true);
}
void awaitHistory(PrivateChatView& view) {
    openFirst(view);
    view.setTopicLoading(true);
}
void missHistory(PrivateChatView& view) {
    openFirst(view);
    view.messages().showMessages({said("Anna", "Are you there?")});
}
void talk(PrivateChatView& view) {
    openFirst(view);
    TopicMessages::Messages lines{
        said("Anna", "Hi! Shall we play at the same table tonight? (rose)"),
        said(ME, "Yes, why not =d"),
        said("Anna", "Something that nobody should read"),
        said(ME, std::string(100, 'W')),
        said("Anna", ":gold::gold::chip:(beer)"),
        said(ME,
             "What a lovely evening that was, and what a river, I didn't expect that card at all, really!"),
    };
    lines[2]->deleteMessage(phrase("view.chat.removedByModerator").text());
    view.messages().showMessages(lines);
}
void readFurtherUp(PrivateChatView& view) {
    talk(view);
    view.messages().validate();
    view.messages().scrollToBegin();
}
void tapLine(PrivateChatView& view) {
    talk(view);
    static const auto callout = Program::get().to.get<MessageCallout>();
    callout->open(view.messages().messages()->at(0), MessageCallout::Chat::PRIVATE, *view.stage());
}

const bool isAdded = addPages([] {
    using inbox::PopupNotificationView;
    using inbox::PopupOnGameInformerView;
    return std::vector<Page>{{"privatechat-empty", tab<PopupNotificationView>(nobody), EACH_LANGUAGE},
                             {"privatechat-awaited", tab<PopupNotificationView>(awaitPartners), "ru"},
                             {"privatechat-history-awaited", tab<PopupNotificationView>(awaitHistory), "ru"},
                             {"privatechat-history-missed", tab<PopupOnGameInformerView>(missHistory), "ru"},
                             {"privatechat-full", tab<PopupOnGameInformerView>(talk), EACH_LANGUAGE},
                             {"privatechat-begin", tab<PopupNotificationView>(readFurtherUp)},
                             {"privatechat-callout", tab<PopupNotificationView>(tapLine), "de"}};
});

} // namespace

} // namespace poker::gallery
