/*
 * Gives tests of the song selection player-made charts without hand-written notes. UploadLabChart
 * copies an official chart into the Lab under another player's name, and Bookmark then puts such a
 * chart on the list of the device's player.
 */
#include "scenes/select/testing/LabCharts.h"

#include "net/api/Lab.h"
#include "net/api/LabLists.h"
#include "records/songs/FumenDataRecords.h"
#include "records/songs/FumenRecords.h"

namespace Zentile::Testing {

Record<FumenSpecification> UploadLabChart(SceneRig& rig, const OtherPlayer& author, int music,
                                          PlayDifficulty notesOf, std::string title) {
    const Record<FumenSpecification> official = FumenRecords::GetOfficialFumen(music, notesOf);
    const FumenDataRecords::Chart notes = rig.Await(FumenDataRecords::Load(official));
    // The cast to int drops the fraction, so an official level of 9.7 is uploaded as 9.
    const GameRequest::Lab::Upload upload{.music = music,
                                          .level = static_cast<int>(static_cast<double>(official->Level)),
                                          .title = std::move(title)};
    Record<FumenSpecification> uploaded;
    rig.As(author,
           [&] { uploaded = rig.Await(GameRequest::Lab::UploadSeq(upload, *notes, nullptr)).Contents; });
    if (!uploaded) throw Engine::Error("the Lab has refused the chart");
    return uploaded;
}

void Bookmark(SceneRig& rig, const Record<FumenSpecification>& chart) {
    rig.Await(GameRequest::Lab::SetMyList(chart->Identifier));
    // The list changes on the server, so the device's records are loaded again to include the
    // chart.
    rig.Await(FumenRecords::Reload());
}

}  // namespace Zentile::Testing
