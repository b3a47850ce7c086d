/*
 * Serialises the notes into a scripted reply of the service and returns the game's own record of
 * the chart, so a test loads them by the usual way.
 */
#include "shared/playing/testing/ScriptedChart.h"

#include "engine/data/Json.h"
#include "play/chart/FumenSerializer.h"
#include "records/songs/FumenRecords.h"

namespace Zentile::Testing {

using namespace Engine;

Record<FumenSpecification> ScriptedChart(Server::Testing::TestService& service, int song,
                                         PlayDifficulty difficulty, const FumenData& notes) {
    const Json reply = JsonObject{{"official_fumen_data", FumenSerializer::Serialize(notes)}};
    // The reply holds only the notes. Song and difficulty serve to pick the record below.
    service.script.Answer("music.GetOfficialFumenData", reply.ToText());
    return FumenRecords::GetOfficialFumen(song, difficulty);
}

}  // namespace Zentile::Testing
