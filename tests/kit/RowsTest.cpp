#include "kit/Rows.h"

#include <gmock/gmock.h>

#include "kit/Label.h"
#include "support/TestScreen.h"

namespace poker {
namespace {

struct Guest : Object {
    explicit Guest(std::string text) : name(std::move(text)) {}
    std::string name;
    Signal<> greeted;
};

class GuestRow final : public RowOf<GuestRow, Ref<Guest>> {
    void commitData() override {
        setSize(100, 20);
        setName(item()->name);
    }
};

TEST(Rows, ShowItemsOfOneTypeAndTellWhichWasTapped) {
    TestScreen screen;
    const auto list = make<ListControl>();
    const auto guests = make<Items<Ref<Guest>>>(std::vector{make<Guest>("Bob"), make<Guest>("Ann")});
    guests->setSort([](const Ref<Guest>& a, const Ref<Guest>& b) { return a->name < b->name; });
    int made = 0;
    showRows<GuestRow>(*list, guests, [&](GuestRow&) { ++made; });
    list->setSize(100, 100);
    screen.stage->addChild(list);
    screen.frame();
    EXPECT_EQ(made, 2);
    EXPECT_EQ(list->rowAt(0)->name(), "Ann");

    std::string tapped;
    list->listen(GuestRow::TAPPED, unowned([&](const Ref<Guest>& guest) { tapped = guest->name; }));
    screen.tapAt({50, 30});
    EXPECT_EQ(tapped, "Bob");
}

struct GuestRowDataProvider final : BaseItemRendererDataProvider<GuestRow> {
    explicit GuestRowDataProvider(std::string& heard) : told(heard) {}
    bool isShown(const Item& other) const override { return other->name == item()->name; }
    void show() override {
        told += item()->name + " comes. ";
        shown_.listen(item()->greeted, [this] { told += item()->name + " bows. "; });
    }
    void clear() override {
        told += item()->name + " goes. ";
        row().setName("");
    }
    std::string& told;
};

TEST(Rows, DoWhatTheyDoForOneItemAfterAnother) {
    TestScreen screen;
    std::string told;
    const auto take = [&] {
        screen.frame();
        return std::exchange(told, "");
    };
    const auto list = make<ListControl>();
    list->setItemRendererDataProviderFactory([&](auto) { return make<GuestRowDataProvider>(told); });
    const auto ann = make<Guest>("Ann"), bob = make<Guest>("Bob");
    const auto guests = make<Items<Ref<Guest>>>(std::vector{ann});
    showRows<GuestRow>(*list, guests);
    list->setSize(100, 100);
    screen.stage->addChild(list);
    EXPECT_EQ(take(), "Ann comes. ");
    guests->update(0, make<Guest>("Ann"));
    ann->greeted.dispatch();
    EXPECT_EQ(take(), "Ann bows. ") << "an equal one is left alone";
    guests->update(0, bob);
    EXPECT_EQ(take(), "Ann goes. Bob comes. ");
    EXPECT_EQ(list->rowAt(0)->name(), "Bob");
    ann->greeted.dispatch();
    list->removeFromParent();
    bob->greeted.dispatch();
    EXPECT_EQ(take(), "Bob goes. ");
    screen.stage->addChild(list);
    EXPECT_EQ(take(), "Bob comes. ");
    list->dispose();
    bob->greeted.dispatch();
    EXPECT_EQ(take(), "Bob goes. ");
}

} // namespace
} // namespace poker
