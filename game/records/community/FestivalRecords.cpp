/*
 * Keeps the chart-making festivals, which come from the server in two replies: a list with the
 * common part of each festival, then the details. `Reset` asks for both, `UpdateDetails` only for
 * the second, and both end in `UpdateDetailsOf`, which joins the parts by id, stores the result
 * and emits it.
 */
#include "records/community/FestivalRecords.h"

#include "engine/content/Registration.h"
#include "net/api/Festival.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<FestivalRecords> registration;

using Festival::Content;
using Festival::FumenCreateContent;

RecordList<Content> ChartFestivalsIn(const JsonArray& entries) {
    RecordList<Content> festivals;
    for (const Parser entry : entries) {
        const Record<Content> festival = Content::Read(entry);
        if (festival->FestivalKind == Content::Kind::FumenCreate) festivals.push_back(festival);
    }
    return festivals;
}

// Joins in the order of `contents`. With festivals 3 and 5 and details only for 5, the result
// holds 5 alone. Of two details with the same id, the first counts.
RecordList<FumenCreateContent> WithDetails(const RecordList<Content>& contents, const JsonArray& details) {
    RecordList<FumenCreateContent> festivals;
    for (const Record<Content>& common : contents) {
        const auto detail = std::ranges::find(details, common->Identifier,
                                              [](Parser entry) { return entry.Int("festival_id"); });
        if (detail == details.end()) continue;
        FumenCreateContent festival{common};
        festival.SetDetails(*detail);
        festivals.push_back(MakeRecord(std::move(festival)));
    }
    return festivals;
}

}  // namespace

Record<FumenCreateContent> FestivalRecords::GetFumenCreate(int id) {
    return FirstOf(FumenCreateContents(),
                   [id](const FumenCreateContent& festival) { return festival.Identifier() == id; });
}

RecordList<Content> FestivalRecords::Contents() {
    RecordList<Content> contents;
    for (const auto& festival : FumenCreateContents()) contents.push_back(festival->Common);
    return contents;
}

Task<bool> FestivalRecords::Reset() {
    co_await InProcessHome();
    // Lives in the coroutine's frame, so `keep` can fill it through its reference while the reply
    // is awaited. `_festivals` is untouched until the details come.
    RecordList<Content> contents;
    const auto keep = [&](const JsonArray& entries) { contents = ChartFestivalsIn(entries); };
    // The `&&` matters twice: the details are not asked for when the list failed, and `contents`
    // is passed on only after `keep` has filled it.
    co_return co_await Refresh(GameRequest::Festival::GetFestivalList(), keep) &&
        co_await UpdateDetailsOf(contents);
}

Task<bool> FestivalRecords::UpdateDetails() {
    return UpdateDetailsOf(Contents());
}

Task<bool> FestivalRecords::UpdateDetailsOf(RecordList<Content> contents) {
    // The callback owns the list, since this function returns before the reply is there.
    return Refresh(GameRequest::Festival::FumenCreateGetDetails(),
                   [contents = std::move(contents)](const JsonArray& details) {
                       Instance()->_festivals = WithDetails(contents, details);
                       // Emitted after the assignment, because `Contents` is built from
                       // `_festivals`.
                       Instance()->_onChange.Emit(Contents());
                   });
}

}  // namespace Zentile
