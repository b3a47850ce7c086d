/*
 * Pins down how the collection helpers treat ties, NaN, replaced and removed keys, and the end of
 * the number range.
 */
#include <gmock/gmock.h>

#include <limits>

#include "core/util/LinqExtension.h"
#include "core/util/NumberingCounter.h"
#include "core/util/OrderedMap.h"

using testing::ElementsAre;
using testing::Key;
using testing::Pair;

namespace Zentile {
namespace {

TEST(LinqExtension, GivesAllTiesInSourceOrder) {
    using Entry = std::pair<char, float>;
    std::vector<Entry> entries{{'a', 3}, {'b', 1}, {'c', 2}, {'d', 1}, {'e', 3}};
    EXPECT_THAT(LinqExtension::MinBy(entries, &Entry::second), ElementsAre(Key('b'), Key('d')));
    EXPECT_THAT(LinqExtension::MaxBy(entries, &Entry::second), ElementsAre(Key('a'), Key('e')));
    EXPECT_TRUE(LinqExtension::MinBy(std::vector<Entry>(), &Entry::second).empty());

    // Now b and c are NaN, which ranks below the numbers: both are the minimum, ahead of d with 1,
    // and the maximum stays with a and e.
    entries[1].second = entries[2].second = NAN;
    EXPECT_THAT(LinqExtension::MinBy(entries, &Entry::second), ElementsAre(Key('b'), Key('c')));
    EXPECT_THAT(LinqExtension::MaxBy(entries, &Entry::second), ElementsAre(Key('a'), Key('e')));
}

TEST(OrderedMap, KeepsTheOrderOfFirstPutsAcrossReplacementAndRemoval) {
    OrderedMap<std::string, int> map;
    for (const char* key : {"z", "m", "a", "k"}) map.Put(key, 1);
    map.Put("z", 2);
    // A refused `TryAdd` leaves the old value, so k is still 1 below.
    EXPECT_FALSE(map.TryAdd("k", 9));
    EXPECT_TRUE(map.Remove("m"));
    EXPECT_FALSE(map.Remove("m"));
    map["a"] = 3;
    // The removed m starts again from 0 and goes to the end instead of its old second place.
    map["m"] += 4;
    EXPECT_THAT(std::vector(map.begin(), map.end()),
                ElementsAre(Pair("z", 2), Pair("a", 3), Pair("k", 1), Pair("m", 4)));
    EXPECT_EQ(map.Find("b"), nullptr);
}

TEST(NumberingCounter, StartsAtZeroAndNeverWrapsAround) {
    NumberingCounter fresh;
    EXPECT_EQ(fresh.Latest(), std::nullopt);
    EXPECT_EQ(fresh.Next(), 0);

    constexpr int kLast = std::numeric_limits<int>::max();
    // The argument counts as the latest number given out, so one number is left before `Next`
    // gives none.
    NumberingCounter spent(kLast - 1);
    EXPECT_EQ(spent.Next(), kLast);
    EXPECT_EQ(spent.Next(), std::nullopt);
    EXPECT_EQ(spent.Latest(), kLast);
}

}  // namespace
}  // namespace Zentile
