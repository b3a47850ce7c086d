/*
 * Keeps the chosen song order both in the player's lasting state and in a field, so that a later
 * sorter wakes with it.
 */
#include "scenes/select/model/MusicSorter.h"

#include "engine/content/Registration.h"
#include "engine/lifetime/Services.h"
#include "records/local/OfPlayer.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<MusicSorter> registration;

struct LastingSort {
    SortRule defaultSort;
};

}  // namespace

void MusicSorter::Wake() {
    _rule = Services::State<OfPlayer<LastingSort>>().Get().defaultSort;
}

void MusicSorter::Reset(SortMethod method, SortOrder order) {
    // Both copies are set before the emit, since listeners may read `Rule` during it.
    _rule = Services::State<OfPlayer<LastingSort>>().Get().defaultSort = {method, order};
    _onChangeState.Emit({method, order});
}

}  // namespace Zentile
