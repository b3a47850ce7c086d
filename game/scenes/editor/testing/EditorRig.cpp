/*
 * Opens the editor on a new chart or a stored draft by way of the lab, and turns ticks into song
 * positions and places on the screen for the tests.
 */
#include "scenes/editor/testing/EditorRig.h"

#include "records/songs/FumenDataRecords.h"
#include "records/songs/FumenRecords.h"

namespace Zentile::Testing {

using namespace Engine;

namespace {

constexpr int kSong = 1;

}  // namespace

Record<FumenSpecification> EditorRig::SpecificationOf(FumenKind kind) {
    for (const auto& fumen : FumenRecords::Fumens()) {
        if (fumen->Music == kSong && fumen->Kind == kind) return fumen;
    }
    throw Error("the song has no chart of that kind");
}

void EditorRig::OpenNew() {
    PassThrough(Request::LabCommand{});
    Open(Request::EditCommand{.Mode = EditEntryCommand::Select,
                              .EditSource = SpecificationOf(FumenKind::EditBase)});
}

void EditorRig::OpenDraft(FumenData chart, std::optional<std::string> cited) {
    Await(FumenRecords::SaveTemporary(SerializableGuid::New(), kSong,
                                      std::make_shared<const FumenData>(std::move(chart)), std::move(cited)));
    PassThrough(Request::LabCommand{});
    // The draft stored just now is taken to be the last of the list.
    Open(Request::EditCommand{.Mode = EditEntryCommand::Temporary,
                              .Temporary = FumenRecords::Temporaries().back()});
}

FumenData EditorRig::Load(FumenKind kind) {
    return *Await(FumenDataRecords::Load(SpecificationOf(kind)));
}

Vector2 EditorRig::PlaceOf(Sector time) {
    // The content moves along with the song, so a place is good only until the next seek.
    return Timeline().Content()->WorldBounds().At({time.Time() / Timeline().Duration().Time(), 0.5f});
}

void EditorRig::SeekTo(Sector time) {
    // Tick 1355 lies at 4516.67 ms. Cut to 4516, the position would still count as tick 1354; one
    // millisecond more puts it inside 1355.
    Song().Seek(time.MillisecondTime() + 1);
    Wait(0.1);
}

}  // namespace Zentile::Testing
