#pragma once

#include "core/model/Music.h"
#include "core/model/UserEvaluation.h"
#include "scenes/lab/card/EditFumenCard.h"

/// What the Lab's lists do alike to fill their panels. A jacket is held by its panel, and ends with it.
namespace Zentile::LabRows {

enum class Jacket { Full, Preview };

/// Writes the chart and its song on the panel's card and marks. The fields of a song that is not known keep
/// what the template says. Gives the card, or none for a panel without one.
Engine::Ref<EditFumenCard> ShowChart(Engine::Object& panel, const FumenSpecification& chart, Jacket jacket);

/// Sets the `HoldMarkerIcon` and the `DifficultySelectImage` on the object, where it has them.
void ShowMarks(Engine::Object& object, const FumenSpecification& chart);

/// Writes the evaluation's counts on the card. Without an evaluation the counters keep what the template
/// says.
void ShowCounts(EditFumenCard& card, const Record<UserEvaluation>& evaluation);

/// Writes the song on the panel's `MusicCard`.
void ShowSong(Engine::Object& panel, const Music& song);

/// Unselects the panel's button, now and whenever it is selected.
void KeepUnselected(Engine::Object& panel);

}  // namespace Zentile::LabRows
