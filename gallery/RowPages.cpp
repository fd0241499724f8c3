/*
 * Shows a scrolling list whose items change under the user's hand: a timer adds and removes guests
 * while taps on the rows greet them. A row only reports the tap with its guest; the page counts it
 * in the shared Guest object and tells the collection that this place has changed. came_ numbers
 * the guests and also drives their words and the places of the changes, so these follow the same
 * order in each run.
 */
#include "Pages.h"
#include "controls/Lists.h"
#include "kernel/Loop.h"
#include "kit/Label.h"
#include "kit/Rows.h"

// A thousand guests who never stop coming and going. While the list is scrolled nothing jumps, and each tap
// counts once, for its own guest.
namespace poker::gallery {

namespace {

using namespace controls;

struct Guest final : Object {
    Guest(std::string guestName, std::string guestWords)
        : name(std::move(guestName)), words(std::move(guestWords)) {}
    std::string name;
    std::string words;
    int greetings = 0;
};

class GuestRow final : public RowOf<GuestRow, Ref<Guest>, ExtendedLayoutGroupListItemRenderer> {
public:
    static constexpr EventName<ControlEvent, Ref<Guest>> GREETED{"greeted"};

private:
    void initialize() override {
        auto row = make<HorizontalLayout>();
        row->setPadding(6);
        row->setGap(8);
        row->setVerticalAlign(VerticalAlign::MIDDLE);
        setLayout(row);
        words_->setWordWrap(true);
        // Padding, text, gap and button take 6 + 230 + 8 + 70 + 6 = 320, within the list's width
        // of 330.
        words_->setWidth(230);
        addChild(words_);
        greet_->setWidth(70);
        // item() is read at the tap, so the guest is the one that the row holds then, not the one
        // it began with.
        greet_->listen(ControlEvent::TRIGGERED, this, [this] { raise(GREETED, item()); });
        addChild(greet_);
    }
    void commitData() override {
        words_->setText(item()->name + ": " + item()->words);
        greet_->setLabel(item()->greetings == 0 ? "Hello" : "Hello " + std::to_string(item()->greetings));
    }
    Ref<Label> words_ = make<Label>();
    Ref<Button> greet_ = make<Button>();
};

class GuestPage final : public DisplayContainer {
public:
    GuestPage() {
        std::vector<Ref<Guest>> first;
        while (first.size() < 1000)
            first.push_back(newGuest());
        guests_->reset(first);
        showRows<GuestRow>(*list_, guests_, [this](GuestRow& row) {
            row.listen(GuestRow::GREETED, this, &GuestPage::onGreeted);
        });
        list_->setSize(330, 352);
        list_->moveTo(16, 16);
        addChild(list_);
        told_->moveTo(380, 16);
        addChild(told_);
        tell("Scroll, and greet somebody");
        change_->ticked.add(bind(this, &GuestPage::onChange));
        change_->start();
    }

private:
    Ref<Guest> newGuest() {
        static const std::vector<std::string> words = {
            "good evening", "Хорошая раздача, играем дальше", "who took my chips",
            "I fold, I fold, and when I have the better cards I fold too, because nobody told me",
            "iyi oyunlar"};
        std::string said;
        // One to four phrases, so that the rows differ in length. Guest 1 (came_ 0) says words[0]
        // alone; for Guest 2 (came_ 1) 7 % 4 = 3 gives four phrases, from words[3] on and round to
        // words[1].
        for (int i = 0; i <= came_ * 7 % 4; ++i)
            said += (i ? "; " : "") + words[static_cast<std::size_t>(came_ * 3 + i) % words.size()];
        return make<Guest>("Guest " + std::to_string(++came_), said);
    }
    // One comes and one goes, near to what is in sight and far from it.
    void onChange() {
        const auto place = [this](int step) {
            return static_cast<std::size_t>(came_ * step) % guests_->length();
        };
        guests_->addAt(newGuest(), came_ % 2 ? place(389) : place(7) % 40);
        // Adding came first, so the length is 1001 here and 1000 again afterwards. At came_ 1002,
        // which divides by 3, place 5010 % 1001 = 5 goes; at came_ 1003 it is 211633 % 1001 = 422.
        guests_->removeAt(came_ % 3 ? place(211) : place(5) % 40);
        tell(last_);
    }
    void onGreeted(const Ref<Guest>& guest) {
        ++guest->greetings;
        ++greetings_;
        // Places shift with the timer, so the guest is looked up now, by identity and not by name.
        guests_->updateAt(static_cast<std::size_t>(
            guests_->indexOf([&](const Ref<Guest>& other) { return other == guest; })));
        tell(guest->name + " was greeted");
    }
    void tell(const std::string& last) {
        // Kept so that onChange() can renew the counts under the same message.
        last_ = last;
        told_->setText(last_ + "\n" + std::to_string(greetings_) + " greetings\n" +
                       std::to_string(guests_->length()) + " guests, " + std::to_string(came_ - 1000) +
                       " came and went");
    }

    int came_ = 0;
    int greetings_ = 0;
    std::string last_;
    Ref<Items<Ref<Guest>>> guests_ = make<Items<Ref<Guest>>>();
    Ref<CustomList> list_ = make<CustomList>();
    Ref<Label> told_ = make<Label>();
    Ref<Timer> change_ = make<Timer>(300);
};

} // namespace

Page rowPage() {
    return {"rows", [](GpuStage&) { return make<GuestPage>(); }};
}

} // namespace poker::gallery
