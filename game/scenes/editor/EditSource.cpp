#include "scenes/editor/EditSource.h"

#include "records/songs/EditDrafts.h"
#include "records/songs/FumenDataRecords.h"
#include "records/songs/MusicRecords.h"

namespace Zentile {
namespace {

using namespace Engine;

std::optional<EditSource> Reopen(const Record<IncompleteEditFumen>& draft) {
    if (!IdentifiableExtend::IsValid(draft)) return std::nullopt;
    return EditSource{MusicRecords::Get(draft->Music), draft->Sequence, draft->Identifier, draft->CitedFumen};
}

Task<std::optional<EditSource>> BeginFrom(Record<FumenSpecification> fumen,
                                          std::optional<std::string> cited) {
    if (!IdentifiableExtend::IsValid(fumen)) co_return std::nullopt;
    const FumenDataRecords::Chart chart = co_await FumenDataRecords::Load(fumen);
    co_return EditSource{MusicRecords::Get(fumen->Music), chart, SerializableGuid::New(), std::move(cited)};
}

}  // namespace

Task<std::optional<EditSource>> EditSource::Of(Request::EditCommand command) {
    std::optional<EditSource> source;
    switch (command.Mode) {
        case EditEntryCommand::Select: source = co_await BeginFrom(command.EditSource, command.Cited); break;
        case EditEntryCommand::Temporary: source = Reopen(command.Temporary); break;
        case EditEntryCommand::Quate: source = co_await BeginFrom(command.Fumen, command.Cited); break;
    }
    co_return source && source->song ? source : std::nullopt;
}

}  // namespace Zentile
