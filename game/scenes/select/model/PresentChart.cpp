#include "scenes/select/model/PresentChart.h"

#include "records/player/PlayerProperty.h"
#include "records/songs/FumenRecords.h"

namespace Zentile {

Record<FumenSpecification> PresentChart(const Record<FumenSpecification>& chosen) {
    if (!IdentifiableExtend::IsValid(chosen)) return chosen;
    if (const Record<FumenSpecification> known = FumenRecords::Get(chosen->Identifier)) return known;
    if (chosen->Author != PlayerProperty::PlayerIdentifier()) return chosen;
    return FumenRecords::GetOfficialFumen(chosen->Music, EnumExtend::ToDifficulty(chosen->Kind));
}

}  // namespace Zentile
