#include "kit/Rows.h"

#include <gmock/gmock.h>

#include "kit/Label.h"
#include "support/TestScreen.h"

namespace poker {
namespace {

struct Guest : Object {
    explicit Guest(std::string text) : name(std::move(text)) {}
    std::string name;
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

} // namespace
} // namespace poker
