/*
 * Fetches the catalogues of songs, charts, editor sources, headlines and audio resources, and the
 * notes of a single official chart. The first three lists lie one level deeper, inside an object
 * of their own, so their readers step into that object before they read the list. The readers for
 * a song and for a chart are open to other code, and a change to their keys therefore reaches
 * beyond these requests.
 */
#include "net/api/Music.h"

#include "net/api/Command.h"

using namespace Engine;

namespace Zentile::GameRequest::Music {
namespace {

// The array holds the lowest tempo and then the highest; a song of steady tempo may give just one
// number, which then serves as both. So [120, 180] gives 120 to 180, and [150] gives 150 to 150.
// Further elements are ignored. The check for an empty array must come before `bpm[0]` is read.
RangeValue ReadBpm(Parser song) {
    const auto bpm = song.Integers<float>("bpm");
    if (bpm.empty()) throw FormatError("a song has no \"bpm\"");
    return {.Min = bpm[0], .Max = bpm.size() > 1 ? bpm[1] : bpm[0]};
}

// Each difficulty has a release key of its own in the song's object, so this takes the whole song
// and not a nested part.
DifficultyElements<ContentAccessibility> ReadUnlockedCharts(Parser song) {
    return {
        .Basic = song.Enum<ContentAccessibility>("bsc_release"),
        .Advance = song.Enum<ContentAccessibility>("adv_release"),
        .Extreme = song.Enum<ContentAccessibility>("ext_release"),
    };
}

Record<EditSourceSpecification> ReadEditSource(Parser entry) {
    return MakeRecord<EditSourceSpecification>({
        .Identifier = entry.Text("fumen_id"),
        .Music = entry.Int("music_id"),
        .Kind = entry.Enum<FumenKind>("kind"),
    });
}

// A headline may leave its album list out, but a list that is there must be an array, which is
// checked before the record is built. The flag counts as a recommendation at exactly 1, so a value
// of 2 would not.
Record<AlbumGroupSpecification> ReadHeadline(Parser entry) {
    if (!entry.LeavesOut("gacha_id_list")) entry.RequireArray("gacha_id_list");
    return MakeRecord<AlbumGroupSpecification>({
        .Identifier = entry.Int("headline_id"),
        .Name = entry.Text("headline_name"),
        .Albums = entry.Integers("gacha_id_list"),
        .IsRecommend = entry.Int("recommended_flg") == 1,
    });
}

// The sizes are read as long integers, unlike the id. Each of the two files, playable and preview,
// has its own size and hash.
ResourceSpecification ReadResource(Parser entry) {
    return {
        .Identifier = entry.Int("music_id"),
        .PlayableSize = entry.Long("playable_resource_size"),
        .PlayableResourceHash = entry.Text("playable_resource_hash"),
        .PreviewSize = entry.Long("preview_resource_size"),
        .PreviewResourceHash = entry.Text("preview_resource_hash"),
    };
}

}  // namespace

// The list is a required one, and `ReadMusic` throws on a bad song, so one such song fails the
// whole catalogue instead of being skipped.
Reply<RecordList<Zentile::Music>> GetMusicInfo() {
    return Ask<RecordList<Zentile::Music>>("music.GetMusicInfo", {}, [](Parser result) {
        return RequiredListIn(result.Object("music_info"), "music_info_list", ReadMusic);
    });
}

Reply<RecordList<FumenSpecification>> GetFumenInfo() {
    return Ask<RecordList<FumenSpecification>>("music.GetFumenInfo", {}, [](Parser result) {
        return RequiredListIn(result.Object("fumen_info"), "fumen_info_list", ReadFumen);
    });
}

Reply<RecordList<EditSourceSpecification>> GetEditSourceInfo() {
    return Ask<RecordList<EditSourceSpecification>>("music.GetEditSourceInfo", {}, [](Parser result) {
        return RequiredListIn(result.Object("edit_source_info"), "edit_source_info_list", ReadEditSource);
    });
}

// The chart text is required, and building `FumenData` from it is what checks its form. The result
// is const, so those who share the pointer cannot change the notes through it.
Reply<std::shared_ptr<const FumenData>> GetOfficialFumenData(const std::string& fumen) {
    const auto read = [](Parser result) {
        return std::make_shared<const FumenData>(result.RequiredText("official_fumen_data"));
    };
    return Ask<std::shared_ptr<const FumenData>>("music.GetOfficialFumenData", {{"fumen_id", fumen}}, read);
}

// Unlike the catalogues of songs and charts, this one goes through `AskIfAny` and does not use a
// required list.
Reply<RecordList<AlbumGroupSpecification>> GetHeadlineList() {
    return AskIfAny<RecordList<AlbumGroupSpecification>>("music.GetHeadlineList", {}, [](Parser result) {
        return WholeListIn(result, "headline_info_list", ReadHeadline);
    });
}

// Here the list stands directly in the result under "records", with no object around it.
Reply<std::vector<ResourceSpecification>> GetMusicResourceCatalog() {
    return AskList("music.GetMusicResourceCatalog", {}, "records", ReadResource);
}

// "genre" is checked to be an array before the fields are read. `ReadBpm` makes its own check
// while the record is being built, so either can make this throw. The switch for the external
// service is visible at exactly 1 and invisible at any other number.
Record<Zentile::Music> ReadMusic(Parser entry) {
    entry.RequireArray("genre");
    return MakeRecord<Zentile::Music>({
        .Identifier = entry.Int("music_id"),
        .Name = entry.Text("title"),
        .NameKana = entry.Text("title_kana"),
        .Artist = entry.Text("artist"),
        .ArtistKana = entry.Text("artist_kana"),
        .Categories = entry.Integers<GenreCategory>("genre"),
        .FumenAccessibility = ReadUnlockedCharts(entry),
        .MusicAccessibility = entry.Enum<Accessibility>("music_release"),
        .EditAccessibility = entry.Enum<EditAccessibility>("edit_release"),
        .EditStoreAccessibility = entry.Enum<EditAccessibility>("edit_pack_release"),
        .AcquiredDate = entry.Date("playable_date"),
        .Disable = entry.Enum<Visibility>("music_disable"),
        .PlayCapability = entry.Enum<PlayCapability>("play_capability"),
        .OpenDate = entry.Date("start_date"),
        .CloseDate = entry.Date("end_date"),
        .JacketPath = entry.Text("big_jacket"),
        .PreviewJacketPath = entry.Text("small_jacket"),
        .DisplayOrientedArtist = entry.Text("disp_artist"),
        .DisplayOrientedTitle = entry.Text("disp_title"),
        .SoundPath = entry.Text("sound"),
        .PreviewSoundPath = entry.Text("preview_sound"),
        .SoundSourceMethod = entry.Enum<SoundSourceKind>("streaming_kind"),
        .Copyright = entry.Text("copyright"),
        .Bpm = ReadBpm(entry),
        .ExternalAdvertiseService =
            entry.Int("disp_plimvaro") == 1 ? Visibility::Visible : Visibility::Invisible,
    });
}

// The id is parsed as a GUID and written out again, so different spellings of the same id become
// one standard form and can be compared as text. The author's id is read as optional text, while
// the author's name is read as ordinary text.
Record<FumenSpecification> ReadFumen(Parser entry) {
    return MakeRecord<FumenSpecification>({
        .Identifier = entry.Guid("fumen_id").ToString(),
        .Music = entry.Int("music_id"),
        .Level = entry.Tenths("level"),
        .Author = entry.OptionalText("player_id"),
        .AuthorName = entry.Text("player_name"),
        .Quatable = entry.Bool("quatable"),
        .Comment = entry.Text("comment"),
        .HasHoldNotes = entry.Bool("long_flag"),
        .Kind = entry.Enum<FumenKind>("kind"),
        .Title = entry.Text("title"),
        .Stamina = entry.Int("use_stamina"),
        .DisplayPriority = entry.Int("sort"),
        .Attribute = entry.Enum<FumenAttribute>("seq_kind"),
    });
}

}  // namespace Zentile::GameRequest::Music
