#include "scenes/select/start/DeletedChart.h"

#include "records/RefreshLater.h"
#include "records/songs/FumenRecords.h"

namespace Zentile {

using namespace Engine;

Task<> LeaveDeletedChart(PlayEntryParts& parts, PlaySelection chosen, Net::StatusCode answer) {
    const bool isMadeByPlayer =
        IdentifiableExtend::IsValid(chosen.fumen) && !EnumExtend::IsOfficial(chosen.fumen->Kind);
    if (answer != Net::StatusCode::DataError || !isMadeByPlayer) co_return;
    parts.playModePopup->Close();
    // The bookmarks come last: with them the list of charts is made anew, and it keeps the chosen one.
    parts.selection.SetCurrentFumen(FumenRecords::GetOfficialFumen(
        chosen.music->Identifier, EnumExtend::ToDifficulty(chosen.fumen->Kind)));
    co_await RefreshNowOrLater({FumenRecords::Reload});
}

}  // namespace Zentile
