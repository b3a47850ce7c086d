/*
 * Opens play sessions, reports or cancels them, and asks for one that was left open. The commands
 * that open a session share one reader for its id, and that id goes back to the server with the
 * result or the cancellation. Both result commands send the same body and differ in the command
 * and in the kind of reward they read. Skipping a chart needs no session; its parameters are built
 * in one place, so that the later question whether it was answered is put in the same terms.
 */
#include "net/api/Stage.h"

#include "core/util/Debug.h"
#include "net/account/AccountFile.h"
#include "net/api/Command.h"
#include "net/api/LabLists.h"

using namespace Engine;

namespace Zentile::GameRequest {

PlayEntryMode EntryModeOf(MusicPlayCategory category) {
    switch (category) {
        case MusicPlayCategory::Arcade: return PlayEntryMode::Action;
        case MusicPlayCategory::Unlimited: return PlayEntryMode::Free;
    }
    // Reached by a number that matches no case. The switch has no `default`, so that a compiler
    // can warn when a category is added without a mode.
    Debug::LogError("{0} is not supported", static_cast<int>(category));
    return PlayEntryMode::Action;
}

namespace Stage {
namespace {

// A point is not sent in its stored form, in which "timing" is the time in the chart.
JsonObject WriteJudgement(const JudgedPlayPoint& point) {
    // The point's `Position` goes out as "judge_point", which leaves "timing" for the
    // `JudgePosition` of the judgement.
    return {
        {"note", point.Note},
        {"index", point.PointIndex},
        {"judge", point.Result.Judgement},
        {"judge_point", point.Position},
        {"timing", point.Result.JudgePosition},
    };
}

// The body of both result commands. The player id comes from the account file and not from the
// caller. The flags are named "clearFlg" and "fullComboFlg" here, while a play record read back in
// `ReadPlayStageRecord` has them as "clear" and "fullcombo", so the two sets of keys cannot be
// shared.
JsonObject WriteResult(const SerializableGuid& session, const FumenSpecification& fumen,
                       const PlayResult& result, std::span<const JudgedPlayPoint> judgements) {
    return {
        {"recital_id", session.ToOptionalString()},
        {"player_id", Net::AccountFile::PlayerIdentifier()},
        {"music_id", fumen.Music},
        {"fumen_id", fumen.Identifier},
        {"basic_score", result.BasicScore},
        {"bonus_score", result.BonusScore},
        {"rating", result.Rating},
        {"clearFlg", result.IsClear},
        {"combo", result.Combo},
        {"fullComboFlg", result.IsFullCombo},
        {"judgements", ArrayOf(judgements, WriteJudgement)},
    };
}

// Named once because `UseSkipTicket` and `IsSkipUnanswered` have to give the same command.
constexpr std::string_view kUseSkipTicket = "stage.UseSkipTicket";

// Builds the parameters for the skip and for the question about it. A key added to just one of
// them would make the question be about a different request.
JsonObject SkipOf(int music, const std::string& fumen) {
    return {{"music_id", music}, {"fumen_id", fumen}};
}

// The three commands that open a session differ in their parameters alone; each gets its session
// id from "recital_id".
Reply<SerializableGuid> OpenSession(std::string_view command, JsonObject params) {
    return Ask<SerializableGuid>(command, std::move(params), Guid("recital_id"));
}

}  // namespace

Reply<SerializableGuid> StartStage(int music, const std::string& fumen, PlayEntryMode mode) {
    return OpenSession("stage.StartStage", {{"music_id", music}, {"fumen_id", fumen}, {"game_mode", mode}});
}

Reply<SerializableGuid> StartMultiStage(int music, const std::string& fumen, const std::string& room,
                                        PlayEntryMode mode) {
    return OpenSession("stage.StartMultiStage",
                       {{"music_id", music}, {"fumen_id", fumen}, {"room_id", room}, {"game_mode", mode}});
}

// Sends no "game_mode", unlike the other two commands that open a session, so there is no mode for
// the caller to pass.
Reply<SerializableGuid> StartRandomMultiStage(int music, const std::string& fumen, const std::string& room) {
    return OpenSession("stage.StartRandomMultiStage",
                       {{"music_id", music}, {"fumen_id", fumen}, {"room_id", room}});
}

Reply<Record<PlayReward>> Result(const SerializableGuid& session, const FumenSpecification& fumen,
                                 const PlayResult& result, std::span<const JudgedPlayPoint> judgements) {
    return Ask<Record<PlayReward>>("stage.Result", WriteResult(session, fumen, result, judgements),
                                   PlayReward::Read);
}

Reply<Record<MultiPlayReward>> ResultMulti(const SerializableGuid& session, const FumenSpecification& fumen,
                                           const PlayResult& result,
                                           std::span<const JudgedPlayPoint> judgements) {
    return Ask<Record<MultiPlayReward>>("stage.ResultMulti", WriteResult(session, fumen, result, judgements),
                                        MultiPlayReward::Read);
}

Reply<> Cancel(const SerializableGuid& session) {
    return Send("stage.Cancel", {{"recital_id", session.ToOptionalString()}});
}

Reply<UnfinishedStage> GetUnfinishedStage() {
    const JsonObject params{{"player_id", Net::AccountFile::PlayerIdentifier()},
                            {"device_id", Net::AccountFile::DeviceIdentifier()}};
    // The session, chart and mode are read whatever the flag says, so a caller has to test
    // `continuable` before it uses them. Just the number 1 sets it: a "continue_flg" of 0 or 2
    // gives false.
    return Ask<UnfinishedStage>("stage.GetUnfinishedStage", params, [](Parser result) {
        return UnfinishedStage{
            .continuable = result.Int("continue_flg") == 1,
            .session = result.Guid("recital_id"),
            .fumen = MakeRecord(Lab::ReadChartEntry(result)),
            .entryMode = result.Enum<PlayEntryMode>("game_mode"),
        };
    });
}

Reply<Record<PlayReward>> UseSkipTicket(int music, const std::string& fumen) {
    return Ask<Record<PlayReward>>(kUseSkipTicket, SkipOf(music, fumen), PlayReward::Read);
}

bool IsSkipUnanswered(int music, const std::string& fumen) {
    return IsUnanswered(kUseSkipTicket, SkipOf(music, fumen));
}

Reply<> SetReview(ReviewKind review) {
    return Send("stage.SetReview", {{"push_kind", review}});
}

}  // namespace Stage
}  // namespace Zentile::GameRequest
