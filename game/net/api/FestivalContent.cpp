/*
 * Turns festival JSON into typed values in two steps: `Content::Read` builds the part common to
 * all kinds, and `SetDetails` adds what only chart-making festivals have.
 */
#include "net/api/FestivalContent.h"

namespace Zentile::Festival {

Record<Content> Content::Read(Parser entry) {
    return MakeRecord<Content>({
        .Identifier = entry.Int("festival_id"),
        .FestivalKind = entry.Enum<Kind>("festival_kind"),
        .Title = entry.Text("title"),
        .Comments = entry.Text("comments"),
        .BannerPath = entry.Text("banner_path"),
        .HoldStatus = entry.Enum<Status>("festival_status"),
        .BeginDateTime = entry.Date("start_date"),
        .EndDateTime = entry.Date("end_date"),
    });
}

void FumenCreateContent::SetDetails(Parser detail) {
    // Checked before any member is written, so a wrong type throws with the old details intact. A
    // missing key is allowed.
    if (!detail.LeavesOut("music_list")) detail.RequireArray("music_list");
    TargetMusics = detail.Elements("music_list", [](Parser song) { return song.Int("music_id"); });
    // Any positive number counts as entered; 0 and below do not.
    IsEntry = detail.Int("entry") > 0;
}

}  // namespace Zentile::Festival
