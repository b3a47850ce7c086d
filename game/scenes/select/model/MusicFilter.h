#pragma once

#include "core/scene/ActivityScene.h"
#include "engine/object/Component.h"
#include "engine/stream/Subject.h"
#include "scenes/select/model/FilterRules.h"

namespace Zentile {

/// Holds the rules by which the song list hides songs. Each `ActivityMode` has rules of its own, which last
/// until the game ends or the device gets another account; a filter takes those of the mode in which it
/// wakes.
class MusicFilter final : public Engine::Component {
public:
    const FilterRules& Rules() const;
    /// Replaces the rules and emits `OnChangeState`, also when they are the old ones.
    void Reset(FilterRules disabled);
    Engine::Stream<> OnChangeState() const { return _onChangeState.AsStream(); }

    const std::set<int>& DisableLevels() const { return Rules().levels; }
    const std::set<GenreCategory>& DisableCategories() const { return Rules().category; }
    const std::set<ScoreRank>& DisableRatings() const { return Rules().rating; }
    const std::set<Accessibility>& DisableAccessibility() const { return Rules().accessibility; }
    const std::set<FestivalStatus>& DisableFestival() const { return Rules().festival; }

    /// Whether any value is switched off: `IsWorking` asks all rules, and each of the others asks one.
    bool IsWorking() const;
    bool IsWorkingLevels() const { return !DisableLevels().empty(); }
    bool IsWorkingCategories() const { return !DisableCategories().empty(); }
    bool IsWorkingRatings() const { return !DisableRatings().empty(); }
    bool IsWorkingAccessibility() const { return !DisableAccessibility().empty(); }
    bool IsWorkingFestivals() const { return !DisableFestival().empty(); }

    /// Whether a rule hides the song, by the records as they are now.
    bool IsFiltered(const Record<Music>& music, PlayCapability capability) const;

private:
    void Wake() override;

    ActivityMode _mode = ActivityMode::Normal;
    Engine::Subject<> _onChangeState{*this};
};

}  // namespace Zentile
