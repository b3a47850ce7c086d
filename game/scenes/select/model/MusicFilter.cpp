/*
 * Keeps the filter rules in state that belongs to the player and not to the component, so they
 * outlast the scene. Each access goes through `RulesOf` with the mode that `Wake` stored.
 */
#include "scenes/select/model/MusicFilter.h"

#include "core/scene/SystemContext.h"
#include "engine/content/Registration.h"
#include "engine/lifetime/Services.h"
#include "records/local/OfPlayer.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<MusicFilter> registration;

struct LastingFilters {
    FilterRules normalDefault;
    FilterRules plusDefault;
};

// Every mode other than `Plus` shares the normal rules.
FilterRules& RulesOf(ActivityMode mode) {
    LastingFilters& filters = Services::State<OfPlayer<LastingFilters>>().Get();
    return mode == ActivityMode::Plus ? filters.plusDefault : filters.normalDefault;
}

}  // namespace

void MusicFilter::Wake() {
    _mode = SystemContext::CurrentMode();
}

const FilterRules& MusicFilter::Rules() const {
    return RulesOf(_mode);
}

void MusicFilter::Reset(FilterRules disabled) {
    // Stored before the signal, so a listener that calls `Rules` reads the new ones.
    RulesOf(_mode) = std::move(disabled);
    _onChangeState.Emit();
}

bool MusicFilter::IsWorking() const {
    return IsWorkingLevels() || IsWorkingCategories() || IsWorkingRatings() || IsWorkingAccessibility() ||
           IsWorkingFestivals();
}

bool MusicFilter::IsFiltered(const Record<Music>& music, PlayCapability capability) const {
    // Gathers the facts anew on each call; the temporary list lives until `IsFiltered` has
    // returned.
    return Rules().IsFiltered(SongFacts::Gather({music}).front(), capability);
}

}  // namespace Zentile
