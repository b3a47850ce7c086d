#include "records/community/FestivalRecords.h"

#include "engine/content/Registration.h"
#include "net/api/Festival.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<FestivalRecords> registration;

using Festival::Content;
using Festival::FumenCreateContent;

RecordList<FumenCreateContent> ChartFestivalsIn(const JsonArray& entries) {
    RecordList<FumenCreateContent> festivals;
    for (const Parser entry : entries) {
        const Record<Content> common = Content::Read(entry);
        if (common->FestivalKind == Content::Kind::FumenCreate)
            festivals.push_back(MakeRecord<FumenCreateContent>({common}));
    }
    return festivals;
}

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
    const auto replace = [](const JsonArray& entries) { Instance()->_festivals = ChartFestivalsIn(entries); };
    co_return co_await Refresh(GameRequest::Festival::GetFestivalList(), replace) && co_await UpdateDetails();
}

Task<bool> FestivalRecords::UpdateDetails() {
    return Refresh(GameRequest::Festival::FumenCreateGetDetails(), [](const JsonArray& details) {
        Instance()->_festivals = WithDetails(Contents(), details);
        Instance()->_onChange.Emit(Contents());
    });
}

}  // namespace Zentile
