/*
 * Builds and searches the chart lists. At start the stored table fills the master list. `Reset`
 * fetches that list from the server, writes it back to the device, fetches the bookmarks and
 * lastly reads the drafts. Both ways of filling the master list go through `ReplaceMaster`, which
 * keeps it in step with its two indexes. Look-ups use the indexes first and then walk the
 * bookmarks, which have none.
 */
#include "records/songs/FumenRecords.h"

#include "engine/content/Registration.h"
#include "net/api/LabLists.h"
#include "net/api/Music.h"
#include "records/local/RecordFile.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<FumenRecords> registration;

constexpr std::string_view kTablePath = "Play/FumenList";

bool IsEditSource(const FumenSpecification& fumen) {
    return fumen.Kind == FumenKind::EditBase;
}

// `Start` parses the stored table with `GameRequest::Music::ReadFumen`, so the keys have to be the
// ones which that reader knows.
JsonObject WriteFumen(const FumenSpecification& fumen) {
    return {
        {"fumen_id", fumen.Identifier},
        {"player_id", fumen.Author.ToString()},
        {"player_name", fumen.AuthorName},
        {"music_id", fumen.Music},
        {"comment", fumen.Comment},
        {"level", fumen.Level.Numerator},
        {"kind", fumen.Kind},
        {"long_flag", fumen.HasHoldNotes},
        {"quatable", fumen.Quatable},
        {"use_stamina", fumen.Stamina},
        {"title", fumen.Title},
        {"sort", fumen.DisplayPriority},
        {"seq_kind", fumen.Attribute},
    };
}

}  // namespace

FumenRecords::List FumenRecords::Fumens() {
    List fumens = Instance()->_master;
    // Nothing is merged here: a chart that is in the master list and bookmarked too comes out
    // twice.
    if (MyList()) fumens.insert(fumens.end(), MyList()->begin(), MyList()->end());
    return fumens;
}

Record<FumenSpecification> FumenRecords::Get(std::string_view fumen) {
    const auto& master = Instance()->_masterById;
    // The map compares with `std::less<>`, so a `string_view` can be looked up without building a
    // string.
    if (const auto found = master.find(fumen); found != master.end()) return found->second;
    return MyList() ? FirstWithId(*MyList(), fumen) : nullptr;
}

FumenRecords::List FumenRecords::GetMusicFumens(int music) {
    return AllOf(ChartsOf(music), std::not_fn(IsEditSource));
}

Record<FumenSpecification> FumenRecords::GetOfficialFumen(int music, PlayDifficulty difficulty) {
    return FirstOf(GetMusicFumens(music), [difficulty](const FumenSpecification& fumen) {
        return EnumExtend::IsOfficial(fumen.Kind) && EnumExtend::ToDifficulty(fumen.Kind) == difficulty;
    });
}

Record<FumenSpecification> FumenRecords::GetEditSource(int music) {
    return FirstOf(ChartsOf(music), IsEditSource);
}

Task<bool> FumenRecords::Reset() {
    co_await InProcessHome();
    const auto replace = [](const List& fumens) {
        Instance()->ReplaceMaster(fumens);
        // Stores `_master` rather than `fumens`, so that charts dropped for a repeated id do not
        // reach the file.
        RecordFile::Save(kTablePath, RecordFile::ArrayOf(Instance()->_master, WriteFumen));
    };
    // The first failure ends the chain: without a new master list the bookmarks are not asked for,
    // and without both the drafts are not read.
    if (!co_await Refresh(GameRequest::Music::GetFumenInfo(), replace) || !co_await Reload()) co_return false;
    Instance()->_drafts.Load();
    co_return true;
}

Task<bool> FumenRecords::Reload() {
    return Refresh(GameRequest::Lab::GetMyList(),
                   [](List fumens) { Instance()->_myList.Replace(std::move(fumens)); });
}

Task<bool> FumenRecords::SaveTemporary(SerializableGuid id, int music, std::shared_ptr<const FumenData> fumen,
                                       std::optional<std::string> cited) {
    if (!fumen) throw MissingArgumentError("a draft needs a chart");
    co_return Instance()->_drafts.Save({std::move(id), music, std::move(fumen), std::move(cited)});
}

void FumenRecords::Start() {
    RecordFile::ReadArray(kTablePath, [this](auto entries) {
        ReplaceMaster(Parser::Objects(entries, GameRequest::Music::ReadFumen));
    });
}

void FumenRecords::ReplaceMaster(const List& fumens) {
    _master.clear();
    _masterById.clear();
    _masterByMusic.clear();
    for (const Record<FumenSpecification>& fumen : fumens) {
        // A repeated id is skipped before it reaches the list or the song index, so all three
        // agree. Ids a, b, a leave two charts, the first a and b.
        if (!_masterById.emplace(fumen->Identifier, fumen).second) continue;
        _master.push_back(fumen);
        _masterByMusic[fumen->Music].push_back(fumen);
    }
}

FumenRecords::List FumenRecords::ChartsOf(int music) {
    const auto& master = Instance()->_masterByMusic;
    // This is a copy, so the bookmarks added below do not end up in the index.
    List charts = master.contains(music) ? master.at(music) : List();
    if (MyList())
        std::ranges::copy_if(*MyList(), std::back_inserter(charts),
                             [music](const auto& fumen) { return fumen->Music == music; });
    return charts;
}

}  // namespace Zentile
