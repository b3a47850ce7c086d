/*
 * Adds a new player to the rig and uploads the notes in that player's name, then hands back the
 * record from the reply.
 */
#include "shared/playing/testing/PlayersChart.h"

#include "net/api/Lab.h"

namespace Zentile::Testing {

Record<FumenSpecification> PlayersChart(SceneRig& rig, int song, const FumenData& notes) {
    const GameRequest::Lab::Upload upload{.music = song, .level = 5, .authorName = "作者", .title = "小品"};
    Record<FumenSpecification> published;
    rig.As(rig.AddPlayer(upload.authorName),
           [&] { published = rig.Await(GameRequest::Lab::UploadSeq(upload, notes, nullptr)).Contents; });
    // Stops the test here, so that callers can rely on a record that is not null.
    if (!published) throw Engine::Error("the Lab has refused the chart");
    return published;
}

}  // namespace Zentile::Testing
