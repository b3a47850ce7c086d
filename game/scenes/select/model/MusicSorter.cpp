#include "scenes/select/model/MusicSorter.h"

#include "engine/content/Registration.h"
#include "engine/lifetime/Services.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<MusicSorter> registration;

struct LastingSort {
    SortRule defaultSort;
};

}  // namespace

void MusicSorter::Wake() {
    _rule = Services::State<LastingSort>().defaultSort;
}

void MusicSorter::Reset(SortMethod method, SortOrder order) {
    _rule = Services::State<LastingSort>().defaultSort = {method, order};
    _onChangeState.Emit({method, order});
}

}  // namespace Zentile
