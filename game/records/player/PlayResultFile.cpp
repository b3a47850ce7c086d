/*
 * Stores each play as one JSON file with a short summary first and the long judgements last, which
 * makes the order of the members part of the format. `Save` puts the two together; `LoadAll` takes
 * only the summaries and leaves each play a fetch that opens its file again by path.
 */
#include "records/player/PlayResultFile.h"

#include "engine/base/Log.h"
#include "net/api/UserHistory.h"
#include "records/local/CacheAssets.h"
#include "records/local/RecordFile.h"

using namespace Engine;

namespace Zentile::PlayResultFile {
namespace {

using GameRequest::User::ReadPlayStageRecord;

constexpr std::string_view kFolder = "Play/Result";
/// The bytes at the start of a file that have room for all members before the judged points.
constexpr std::size_t kSummarySize = 400;

std::string PathOf(std::string_view name) {
    return fmt::format("{}/{}", kFolder, name);
}

JsonObject WriteSummary(const PlayStageRecord& play) {
    return {
        {"recital_id", play.Session.ToString()},
        {"fumen_id", play.Fumen},
        {"music_id", play.Music},
        {"basic_score", play.Result.BasicScore},
        {"bonus_score", play.Result.BonusScore},
        {"rating", play.Result.Rating},
        {"clear", play.Result.IsClear},
        {"fullcombo", play.Result.IsFullCombo},
        {"combo", play.Result.Combo},
        {"play_date", play.PlayDate.UnixSeconds()},
    };
}

/// A file as `Save` writes it has the judged points last, and only its start is read. Any other is read
/// whole.
Json ReadSummary(const std::string& path) {
    // A default play has the same members as any other, so this count follows by itself when
    // `WriteSummary` gains one.
    static const std::size_t kMembers = WriteSummary({}).size();
    const std::string start = CacheAssets::LoadStart(path, kSummarySize);
    if (const std::size_t end = start.find(R"(,"judgements":)"); end != start.npos) {
        // The text is cut before the comma and closed again: `{"combo":7,"judgements":[` becomes
        // `{"combo":7}`. The count then turns away a file with summary members behind the
        // judgements, as fewer than ten would be left.
        Json summary = Json::Parse(start.substr(0, end) + '}').value_or(Json());
        if (summary.As<JsonObject>() && summary.As<JsonObject>()->size() == kMembers) return summary;
    }
    return Json::Parse(CacheAssets::Load(path)).value_or(Json());
}

std::vector<JudgedPlayPoint> ReadJudgements(const std::string& path) {
    std::vector<JudgedPlayPoint> points;
    RecordFile::ReadObject(path, [&](Parser file) {
        points = file.Objects("judgements", JudgedPlayPointSupport::ToJudgedPlayPoint);
    });
    return points;
}

// The handler covers the whole function, so an error costs this one play, and `LoadAll` skips the
// null.
Record<PlayStageRecord> Load(const std::string& path) try {
    const Json summary = ReadSummary(path);
    if (!Parser(summary)) return nullptr;
    PlayStageRecord play = *ReadPlayStageRecord(summary);
    play.Fumen = Parser(summary).Text("fumen_id");
    // The fetch owns a copy of the path because it runs after this function has returned. If the
    // file is gone or damaged by then, the play has no points.
    play.Judgements = LazyList<JudgedPlayPoint>::FetchedBy([path] { return ReadJudgements(path); });
    return MakeRecord(std::move(play));
} catch (const Error& error) {
    Log::Warning("{} is damaged and passed over: {}", path, error.what());
    return nullptr;
}

}  // namespace

bool Save(const PlayStageRecord& play) {
    JsonObject file = WriteSummary(play);
    // This must be added after the summary, because `ReadSummary` cuts the text where this member
    // begins.
    file.Put("judgements", JudgedPlayPointSupport::ToDictionaries(play.Judgements.Get()));
    return RecordFile::Save(PathOf(play.Session.ToString()), std::move(file));
}

void Remove(const SerializableGuid& session) {
    CacheAssets::Remove(PathOf(session.ToString()));
}

RecordList<PlayStageRecord> LoadAll() {
    RecordList<PlayStageRecord> plays;
    for (const std::string& name : CacheAssets::Get(kFolder)) {
        if (auto play = Load(PathOf(name))) plays.push_back(std::move(play));
    }
    return plays;
}

}  // namespace Zentile::PlayResultFile
