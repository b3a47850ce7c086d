/*
 * Sends the festival commands and hands both lists on as raw JSON arrays, without reading their
 * elements.
 */
#include "net/api/Festival.h"

#include "net/api/Command.h"

using namespace Engine;

namespace Zentile::GameRequest::Festival {

Reply<JsonArray> GetFestivalList() {
    return AskIfAny<JsonArray>("festival.GetFestivalList", {},
                               [](Parser result) { return result.Parse<JsonArray>("festival_list"); });
}

Reply<JsonArray> FumenCreateGetDetails() {
    return AskIfAny<JsonArray>("festival.FumenCreateGetDetails", {}, [](Parser result) {
        constexpr auto kList = "fumne_festival_data";
        // The key is checked before it is parsed. When `MayBeList` says no, the reader gives no
        // value instead of trying to parse something else as an array.
        return MayBeList(result, kList) ? std::optional(result.Parse<JsonArray>(kList)) : std::nullopt;
    });
}

Reply<> EntryFumenCreateFestival(int festival_id) {
    return Send("festival.FumenCreateEntry", {{"festival_id", festival_id}});
}

}  // namespace Zentile::GameRequest::Festival
