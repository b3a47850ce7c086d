/*
 * Looks the chosen chart up again by its id and, if it is unknown, decides by whether it was once
 * bookmarked.
 */
#include "scenes/select/model/PresentChart.h"

#include "records/songs/FumenRecords.h"

namespace Zentile {

Record<FumenSpecification> PresentChart(const Record<FumenSpecification>& chosen) {
    if (!IdentifiableExtend::IsValid(chosen)) return chosen;
    if (const Record<FumenSpecification> known = FumenRecords::Get(chosen->Identifier)) return known;
    // A `RegistDate` that is still the default marks a chart that was never bookmarked.
    const bool wasBookmarked = chosen->RegistDate != Engine::DateTime();
    if (!wasBookmarked) return chosen;
    return FumenRecords::GetOfficialFumen(chosen->Music, EnumExtend::ToDifficulty(chosen->Kind));
}

}  // namespace Zentile
