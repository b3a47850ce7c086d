/*
 * Checks how possessions are merged for display and how an offer's contents are resolved against a
 * catalogue. Both tests compare whole lists, so the order of the results counts too.
 */
#include <gmock/gmock.h>

#include "core/model/store/ExchangeSpecification.h"

namespace Zentile {
namespace {

using Packets = std::vector<ItemPacket>;

ItemPacket Expiring(int item, int count) {
    return {.Item = item, .Count = count, .Deadline = Engine::DateTime::FromUnixSeconds(1'800'000'000)};
}

TEST(PossesionSupport, SumsIntoTheFirstEntryUnlessThatExpires) {
    // In the first case 1 and 2 merge under id 2, 3 is renamed to 4, and the acquisition method is
    // dropped. In the last, 4,000,000,000 is capped at the largest int.
    const std::pair<Packets, Packets> cases[] = {
        {{{1, 100}, {2, 50}, {3, 10, AcquisitionMethod::PlayReward}}, {{2, 150}, {4, 10}}},
        {{{500, 1}, Expiring(500, 2)}, {{500, 3}}},
        {{Expiring(500, 1), {500, 2}, {500, 4}}, {Expiring(500, 1), {500, 2}, {500, 4}}},
        {{{3, 2'000'000'000}, {4, 2'000'000'000}}, {{4, 2'147'483'647}}},
    };
    for (const auto& [held, shown] : cases) EXPECT_EQ(PossesionSupport::Summarize(held), shown);
}

TEST(ExchangeSupport, ListsOnlyTheContentsThatTheCatalogueKnows) {
    // The index serves as the id: slot 0 holds a record whose id is 0 and slot 2 is null, so both
    // must be left out.
    const RecordList<ItemSpecification> catalogue{MakeRecord<ItemSpecification>({}),
                                                  MakeRecord<ItemSpecification>({1}), nullptr,
                                                  MakeRecord<ItemSpecification>({3})};
    const ExchangeSpecification offer{.Contents = {{3, 1}, {2, 1}, {0, 1}, {1, 1}}};
    EXPECT_THAT(ExchangeSupport::GetContents(offer, [&](int id) { return catalogue[id]; }),
                testing::ElementsAre(catalogue[3], catalogue[1]));
}

}  // namespace
}  // namespace Zentile
