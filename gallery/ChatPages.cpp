/*
 * Builds gallery pages of a table's chat and its popups, and adds them to the gallery's list. Most
 * come from tab(), whose builder sets the clock and the player, fills the chat service with lines
 * and returns a Room. Once on the stage, the Room shows the chat tab and then runs the page's act,
 * such as writing a message or opening the list of users. The claim and blacklist windows are
 * built without a chat behind them.
 */
#include "ChatLines.h"
#include "GalleryTheme.h"
#include "PageOf.h"
#include "Pages.h"
#include "chat/GameChatService.h"
#include "chat/view/ChatMessageRow.h"
#include "chat/view/ChatView.h"
#include "chat/view/PopupAddToBlackListView.h"
#include "chat/view/PopupChatClaimView.h"
#include "chat/view/SmilesDataModel.h"
#include "kit/PickerList.h"
#include "popup/frame/PopupMultiView.h"

// The chat of a table, and what lies over it.
namespace poker::gallery {

namespace {

using namespace chat;

constexpr const char* LONG_NAME = "Wilhelmina Mooreland-Featherstone";
constexpr const char* RUSSIAN = "Константин Щукин-Широкий";

TopicMessages::Messages talk() {
    // Braces are evaluated from left to right, so said() numbers the lines in this order. It
    // counts through the whole run, so which of them are dated a day earlier depends on how many
    // were made before.
    TopicMessages::Messages lines{
        said(LONG_NAME, "What a lovely table this is, and what a river (rose) I didn't expect that"),
        said(RUSSIAN, "Всем привет :)", LONG_NAME),
        said("Anna", "Something that nobody should read"),
        said(ME, "Hi, good luck =d", "Anna"),
    };
    lines[2]->deleteMessage(phrase("view.chat.removedByModerator").text());
    return lines;
}

// Hard cases for the layout: 100 letters without a blank, smiles without words, and a line of two
// blanks.
TopicMessages::Messages oddLines() {
    return {said("Anna", std::string(100, 'W')), said(ME, ":gold::gold::chip:(beer)"), said("Ben", "  ")};
}

// All smiles, as others see them.
TopicMessages::Messages allSmiles() {
    std::string codes;
    for (const Smile& smile : SmilesDataModel::instance()->smiles())
        codes += smile.textRepresentation;
    return {said("Anna", codes)};
}

struct Informer final : popup::PopupMultiView<> {
    Informer() {
        setSize(SHP(assets::Size(130, 100)), SHP(assets::Size(86, 70)));
        setTabPanelVerticalAlign(VerticalAlign::JUSTIFY);
        // The second tab has a name and an icon but no page; Room shows the first.
        setSidePanelDataProvider(
            {page<ChatView>({.type = ChatView::CAPTION,
                             .titleLocaleTag = "popups.onGameInformer.chat.caption",
                             .defaultIconTexture = "button_icon_chat"}),
             {.type = "privatechat.caption", .defaultIconTexture = "button_icon_privateChat"}});
    }
};

// The list of users has no mediator here: that would ask a server who is at the table.
struct Room final : PageGroup {
    bool hasMediators(DisplayObject& view) const override {
        return !dynamic_cast<ChatBoardUsersListPopupContent*>(&view);
    }
    void onAddedToStage() override {
        PageGroup::onAddedToStage();
        // What lies over the page comes after it.
        Loop::current().after(0, bind(this, [this] {
                                  // The tab is shown and validated first, so that act finds a
                                  // finished ChatView.
                                  window->showViewByType(ChatView::CAPTION);
                                  ValidationQueue::get().validateAll();
                                  if (act) act(pageOf<ChatView>(*this));
                              }));
    }
    Ref<Informer> window = add(make<Informer>(), CENTERED);
    // tab() sets it before the room reaches the stage. Null leaves the chat as it is.
    void (*act)(ChatView& view) = nullptr;
};

// The tab in its window; then something is done there.
Page::Build tab(TopicMessages::Messages (*messages)(), void (*act)(ChatView& view) = {}) {
    // The function pointers are copied, so the builder still works after tab() has returned.
    return [=]() -> Ref<DisplayObject> {
        Program& program = Program::get();
        beginEvening();
        program.user("Anna", 7, 3);
        program.user(LONG_NAME, 42, 5);
        // The lines are made anew for each build, after beginEvening() has said who the player is
        // and before the room exists.
        program.to.get<GameChatService>()->topic().setMessages(messages());
        const auto room = make<Room>();
        room->act = act;
        return room;
    };
}

void write(ChatView& view) {
    view.input().addText("To you, and to you alone ");
    view.input().setReceiver(player::UserBasicContract{LONG_NAME, LONG_NAME});
    view.input().showSmilePanel();
}

void readFurtherUp(ChatView& view) {
    // The list is brought up to date before it is told to scroll.
    view.messages().validate();
    view.messages().scrollToBegin();
}

void tapFirst(ChatView& view) {
    // As if the first row had been tapped. The list needs at least one line for this; talk() gives
    // four.
    view.messages().raise(ChatViewListItemRenderer::TAPPED, view.messages().messages()->at(0));
}

ChatBoardUsersListPopupContent& openPeople(ChatView& view) {
    view.showUserListPopup();
    // Searches the whole stage, not just the view. The popup must be there by now, so it is opened
    // first, and the reference is good only as long as the popup lives.
    return *present<ChatBoardUsersListPopupContent>(*view.stage()).at(0);
}

void showPeople(ChatView& view) {
    std::vector<Ref<UserChatModel>> people;
    for (const char* name : {"Anna", LONG_NAME, RUSSIAN, "Ben", "Carla"})
        people.push_back(make<UserChatModel>(Program::get().user(name)));
    openPeople(view).setListModel(people);
}

void awaitPeople(ChatView& view) {
    openPeople(view).setLoading(true);
}

void missPeople(ChatView& view) {
    openPeople(view).setErrorText(phrase("popups.loadError"));
}

Ref<PopupChatClaimView> complaint() {
    const auto window = make<PopupChatClaimView>();
    window->setTitle(phrase("popups.chatClaim.caption"));
    window->setNickname(LONG_NAME);
    window->setMessage(
        "What a lovely table this is, and what a river (rose) I didn't expect that card at all, really!!");
    std::vector<Text> reasons;
    // Each tag completes a key: "spam" gives view.chat.reasonsViolation.spam.
    for (const char* tag : {"unfair", "spam", "other", "obscene", "insult", "advertising"})
        reasons.push_back(phrase(std::string("view.chat.reasonsViolation.") + tag).text());
    window->setClaimList(reasons);
    return window;
}

Ref<DisplayObject> claim() {
    return inTheMiddle(complaint());
}

Ref<DisplayObject> chooseReason() {
    const auto window = complaint();
    // The window isn't on the stage yet, so its list is opened later, from the loop. view refers
    // to the window itself and not to the local Ref, which is gone by then.
    Loop::current().after(
        0, bind(window.get(), [&view = *window] { present<PickerList>(view).at(0)->openList(); }));
    return inTheMiddle(window);
}

Ref<DisplayObject> blackList() {
    const auto window = make<PopupAddToBlackListView>();
    window->setTitle(phrase("popups.addToBlackList.caption"));
    window->setNickname(LONG_NAME);
    return inTheMiddle(window);
}

// tab() runs when this list is made and returns a builder, while claim, chooseReason and blackList
// are builders themselves.
const bool isAdded = addPages([] {
    return std::vector<Page>{{"chat-empty", tab([] { return TopicMessages::Messages(); }), "ru"},
                             {"chat-full", tab(talk)},
                             {"chat-odd", tab(oddLines)},
                             {"chat-smiles", tab(allSmiles)},
                             {"chat-smiles-begin", tab(allSmiles, readFurtherUp)},
                             {"chat-writing", tab(talk, write), EACH_LANGUAGE},
                             {"chat-callout", tab(talk, tapFirst), EACH_LANGUAGE},
                             {"chat-people", tab(talk, showPeople)},
                             {"chat-people-awaited", tab(talk, awaitPeople)},
                             {"chat-people-missed", tab(talk, missPeople), "de"},
                             {"chat-claim", claim, EACH_LANGUAGE},
                             {"chat-claim-reasons", chooseReason},
                             {"chat-blacklist", blackList, EACH_LANGUAGE}};
});

} // namespace

} // namespace poker::gallery
