/*
 * Checks the helpers that run an asynchronous operation over a list in a fixed number of lanes.
 * The element at index i belongs to lane i modulo the lane count, and a lane starts its next
 * element when the one before has ended. The fixture records the order of starts and lets a test
 * end each operation by hand, or beforehand to make the whole run finish at once.
 */
#include "assets/download/Parallel.h"

#include <gmock/gmock.h>

#include "engine/task/CompletionSource.h"
#include "engine/testing/TestApplication.h"

namespace Baskel {
namespace {

using namespace Engine;
using namespace ParallelAll;
using namespace ParalleCollections;
using testing::ElementsAre;
using testing::Pair;

/// Each element's operation waits until the test ends it.
struct Parallel : testing::Test {
    Testing::TestApplication app;
    const std::vector<int> seven{0, 1, 2, 3, 4, 5, 6};
    std::vector<int> started;
    std::map<int, CompletionSource<int>> operations;
    std::function<Task<int>(int)> operation = [this](int element) {
        started.push_back(element);
        // The map creates the source on first use, so a test may complete an element before it is
        // started.
        return operations[element].GetTask();
    };
};

TEST_F(Parallel, LanesAreFixedByPositionAndResultsComeInTheElementsOrder) {
    const auto list = ParallelToListAwaitAsync(seven, operation, 3);
    EXPECT_THAT(started, ElementsAre(0, 1, 2));
    // The lanes hold 0 3 6, 1 4 and 2 5. Ending 2 therefore starts 5, ending 1 starts 4, ending 0
    // starts 3 and ending 3 starts 6.
    for (const int element : {2, 5, 1, 4, 0, 3, 6}) operations[element].Complete(10 * element);
    EXPECT_THAT(started, ElementsAre(0, 1, 2, 5, 4, 3, 6));
    EXPECT_THAT(list.Result(), ElementsAre(0, 10, 20, 30, 40, 50, 60));
}

TEST_F(Parallel, AFalseEndsOnlyItsOwnLane) {
    for (const int element : seven) operations[element].Complete(element != 1);
    EXPECT_FALSE(ParallelAllAwaitAsync(seven, operation, 2).Result());
    // With all operations complete beforehand, the first lane runs through 0, 2, 4, 6 before the
    // second begins. That one ends at 1, so 3 and 5 never start.
    EXPECT_THAT(started, ElementsAre(0, 2, 4, 6, 1));
    EXPECT_TRUE(ParallelAllAwaitAsync(std::vector<int>(), operation, 2).Result());
    EXPECT_THROW(ParallelAllAwaitAsync(seven, operation, 0).Result(), OutOfRangeError);
}

TEST_F(Parallel, AnErrorFailsTheWholeAtOnceWhileTheOtherLanesRunOn) {
    const auto list = ParallelToListAwaitAsync(seven, operation, 2);
    operations[1].Fail(std::make_exception_ptr(FormatError("one")));
    // The error is there while element 0 is still pending. The failed lane starts neither 3 nor 5.
    EXPECT_THROW(list.Result(), FormatError);
    for (const int element : {0, 2, 4, 6}) operations[element].Complete(element);
    EXPECT_THAT(started, ElementsAre(0, 1, 2, 4, 6));
}

TEST_F(Parallel, AMapIsFilledLaneByLaneAndRefusesARepeatedKey) {
    for (const int element : seven) operations[element].Complete(-element);
    const auto map =
        ParallelToDictionaryAwaitAsync(std::vector{1, 2, 3}, std::identity(), operation, 2).Result();
    // The map keeps the order of insertion: the first lane adds 1 and 3, then the second adds 2.
    EXPECT_THAT(std::vector(map.begin(), map.end()), ElementsAre(Pair(1, -1), Pair(3, -3), Pair(2, -2)));
    EXPECT_THROW(ParallelToDictionaryAwaitAsync(std::vector{1, 1}, std::identity(), operation, 2).Result(),
                 ArgumentError);
}

}  // namespace
}  // namespace Baskel
