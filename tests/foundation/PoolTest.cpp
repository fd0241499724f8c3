/*
 * Checks that pools hand out their oldest spare first, and that the popup pool picks by exact
 * class.
 */
#include "foundation/pools/Pool.h"

#include <gtest/gtest.h>

#include "popup/AbstractPopup.h"
#include "popup/PopupPool.h"

namespace poker::foundation {
namespace {

// Two objects are made in advance and the third get() makes one more. Returned as b, a, they come
// out as b, a.
TEST(Pool, HandsOutTheOldestSpareAndMakesWhatIsMissing) {
    int made = 0;
    Pool<Object> pool(2, [&] {
        ++made;
        struct Chip : Object {};
        return Ref<Object>(make<Chip>());
    });
    EXPECT_EQ(made, 2);
    const auto a = pool.get();
    const auto b = pool.get();
    const auto c = pool.get();
    EXPECT_EQ(made, 3);
    EXPECT_FALSE(pool.contains(a));
    pool.set(b);
    pool.set(a);
    EXPECT_TRUE(pool.contains(a));
    EXPECT_EQ(pool.get(), b);
    EXPECT_EQ(pool.get(), a);
    EXPECT_EQ(pool.length(), 0);
}

struct Base : popup::AbstractPopup {};
struct Derived : Base {};

// The Derived popup is older but no match for Base, so get() skips it; shift() takes the oldest
// whatever its class. Three in and two out leave one.
TEST(PopupPool, MatchesTheExactClass) {
    popup::PopupPool pool;
    const auto first = make<Derived>();
    const auto second = make<Base>();
    pool.set(first);
    pool.set(second);
    pool.set(make<Base>());
    EXPECT_EQ(pool.get(typeid(Base)), second.get());
    EXPECT_EQ(pool.shift(), first.get());
    EXPECT_FALSE(pool.get(typeid(Derived)));
    EXPECT_EQ(pool.length(), 1);
}

} // namespace
} // namespace poker::foundation
