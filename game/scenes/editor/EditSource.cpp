#include "scenes/editor/EditSource.h"

#include "engine/task/Combinators.h"
#include "engine/task/Waits.h"
#include "records/songs/EditDrafts.h"
#include "records/songs/FumenDataRecords.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"

namespace Zentile {
namespace {

using namespace Engine;
using Chart = FumenDataRecords::Chart;

/// How long a chart may wait for its song's template, in seconds.
double PatienceIn(ActivityMode mode) {
    // A downloaded song can be edited without a line. Elsewhere the song itself takes longer to arrive.
    return mode == ActivityMode::Plus ? 3 : 10;
}

std::optional<EditSource> Reopen(const Record<IncompleteEditFumen>& draft) {
    if (!IdentifiableExtend::IsValid(draft)) return std::nullopt;
    return EditSource{MusicRecords::Get(draft->Music), draft->Sequence, draft->Identifier, draft->CitedFumen};
}

Task<std::optional<EditSource>> BeginFrom(Record<FumenSpecification> fumen,
                                          std::optional<std::string> cited) {
    if (!IdentifiableExtend::IsValid(fumen)) co_return std::nullopt;
    const Chart chart = co_await FumenDataRecords::Load(fumen);
    co_return EditSource{MusicRecords::Get(fumen->Music), chart, SerializableGuid::New(), std::move(cited)};
}

/// Lays the notes over the song's template, since the song may have been recorded anew after they were set.
/// The chart stays as it is while the template cannot be had.
Task<Chart> OverTemplate(Chart chart, int music, ActivityMode mode) {
    const Task<Chart> loading = FumenDataRecords::Load(FumenRecords::GetEditSource(music));
    co_await Any({loading, WaitRealSeconds(PatienceIn(mode))});
    const Chart base = loading.IsPending() ? nullptr : loading.Result();
    if (!base) co_return chart;
    co_return std::make_shared<const FumenData>(chart->ShortNotes(), chart->LongNotes(), base->Duration(),
                                                base->Tempos(), base->MusicalSigns());
}

}  // namespace

Task<std::optional<EditSource>> EditSource::Of(Request::EditCommand command, ActivityMode mode) {
    std::optional<EditSource> source;
    switch (command.Mode) {
        case EditEntryCommand::Select: source = co_await BeginFrom(command.EditSource, command.Cited); break;
        case EditEntryCommand::Temporary: source = Reopen(command.Temporary); break;
        case EditEntryCommand::Quate: source = co_await BeginFrom(command.Fumen, command.Cited); break;
    }
    if (!source || !source->song) co_return std::nullopt;
    if (source->chart) source->chart = co_await OverTemplate(source->chart, source->song->Identifier, mode);
    co_return source;
}

}  // namespace Zentile
