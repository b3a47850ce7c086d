/*
 * Fetches the store's packs and asks for its banners. The pack reader goes through "music_list"
 * twice, once for the song ids and once for the charts nested in each song, and puts the charts of
 * the whole pack into one flat list.
 */
#include "net/api/Store.h"

#include "core/util/SerializableGuid.h"
#include "net/api/Command.h"

using namespace Engine;

namespace Zentile::GameRequest::Store {
namespace {

// The ids keep the order of the reply, but not which song they belong to. Two songs with 2 and 3
// charts give 5 ids, and a song with an empty list adds none.
std::vector<std::string> ReadChartIds(Parser pack) {
    std::vector<std::string> ids;
    for (const Parser song : pack.Array("music_list")) {
        for (const Json& id : song.Array("fumen_list")) {
            // The trip through `SerializableGuid` gives each id the one spelling that `ToString`
            // writes, however the server spelled it.
            ids.push_back(SerializableGuid(Parser::ParseElement<std::string>(id)).ToString());
        }
    }
    return ids;
}

Record<MusicPack> ReadPack(Parser entry) {
    return MakeRecord<MusicPack>({
        .Identifier = entry.Int("pack_id"),
        .Name = entry.Text("pack_name"),
        .DispName = entry.Text("disp_pack_name"),
        .Musics = entry.Objects("music_list", Int("music_id")),
        .Fumens = ReadChartIds(entry),
        .Categories = entry.Integers<MusicPackGenre>("category"),
        .IsNew = entry.Int("new_flag") == 1,
        .Comment = entry.Text("comment"),
        .ShortComment = entry.Text("short_comment"),
        .SmallJacketPath = entry.Text("pack_small_jacket"),
        .JacketPath = entry.Text("pack_big_jacket"),
        .OrderRank = entry.Int("order_rank"),
        .ArtistLinker = entry.Text("artist_url"),
        .ArtistLinkerLabel = entry.Text("artist_url_label"),
        .Copyright = entry.Text("copyright"),
        .BuyZBlockType = entry.Enum<MusicPackBuyZBlockType>("zblock_flg"),
        .Recommends = entry.Integers("recommended_pack"),
        .Price = entry.Int("price"),
        .JacketDisable = entry.Int("jacket_disable") == 1,
    });
}

}  // namespace

Reply<RecordList<MusicPack>> GetPackInfo() {
    // The list lies one level down, within the "pack_info" object, so the reader steps into that
    // before it looks for "pack_info_list".
    return AskIfAny<RecordList<MusicPack>>(
        "music.GetPackInfo", {{"platform", PlatformParam()}},
        [](Parser result) { return ListIn(ObjectIn(result, "pack_info"), "pack_info_list", ReadPack); });
}

Reply<std::optional<JsonArray>> GetBannerInfo() {
    // `Send` gives a response without contents, which has to be converted to the declared type.
    // That is why this awaits the task and does not simply return it.
    co_return co_await Send("music.GetBannerInfo");
}

}  // namespace Zentile::GameRequest::Store
