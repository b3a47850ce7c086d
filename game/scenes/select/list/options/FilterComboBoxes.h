#pragma once

#include "scenes/select/list/options/ComboBox.h"
#include "scenes/select/model/SongFacts.h"

/// The switches of each rule of the `MusicFilter`.
namespace Zentile {

class LevelComboBox final : public ComboBox<int> {
public:
    LevelComboBox();
    /// The switches' states for the levels 1 to 10.
    Status LevelStatus() const { return States(); }

private:
    void LogUnknown(int) const override { Debug::Log("このレベルは存在しません"); }
};

class CategoryComboBox final : public ComboBox<GenreCategory> {
public:
    CategoryComboBox();
    Status CategoryStatus() const { return States(); }
};

class ScoreRankComboBox final : public ComboBox<ScoreRank> {
public:
    ScoreRankComboBox();
    /// The switches' states, from the best rank down to `None`.
    Status ScoreRankStatus() const { return States(); }
};

class AccessibilityComboBox final : public ComboBox<Accessibility> {
public:
    AccessibilityComboBox();
    Status LockStatus() const { return States(); }
};

class FestivalComboBox final : public ComboBox<FestivalStatus> {
public:
    FestivalComboBox();
    Status LockStatus() const { return States(); }
};

}  // namespace Zentile
