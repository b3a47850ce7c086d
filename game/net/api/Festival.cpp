#include "net/api/Festival.h"

#include "net/api/Command.h"

using namespace Engine;

namespace Zentile::GameRequest::Festival {

Reply<JsonArray> GetFestivalList() {
    return Ask<JsonArray>("festival.GetFestivalList", {},
                          [](Parser result) { return result.Parse<JsonArray>("festival_list"); });
}

Reply<JsonArray> FumenCreateGetDetails() {
    return Ask<JsonArray>("festival.FumenCreateGetDetails", {}, [](Parser result) {
        const auto* details = result.Find<JsonArray>("fumne_festival_data");
        return details ? std::optional(*details) : std::nullopt;
    });
}

Reply<> EntryFumenCreateFestival(int festival_id) {
    return Send("festival.FumenCreateEntry", {{"festival_id", festival_id}});
}

}  // namespace Zentile::GameRequest::Festival
