/*
 * Reads the login bonuses and the records of past plays. The play history takes two steps: one
 * command gives the ids of the sessions, and another takes such ids and gives the full records.
 * For the login bonus, one command lists the bonuses with their items, one reads a yes or no from
 * the server's flag, and one gives the steps that were granted.
 */
#include "net/api/UserHistory.h"

#include "net/api/Command.h"
#include "net/request/ResponseCache.h"

using namespace Engine;

namespace Zentile::GameRequest::User {
namespace {

LoginBonusItemSpecification ReadStamp(Parser entry) {
    return {
        .Identifier = entry.Int("detail_id"), .ItemId = entry.Int("item_id"), .ItemCount = entry.Int("num")};
}

Record<LoginBonusSpecification> ReadLoginBonus(Parser entry) {
    return MakeRecord<LoginBonusSpecification>({
        .Identifier = entry.Int("login_bonus_id"),
        .Title = entry.Text("login_bonus_title"),
        .DesignPath = entry.Text("design_path"),
        .Items = entry.Objects("login_bonus_detail", ReadStamp),
        .BeginDateTime = entry.Date("start_date"),
        .EndDateTime = entry.Date("end_date"),
    });
}

// `ItemId` holds the "step" of the bonus here, not an "item_id" as in `ReadStamp`, so it must not
// be used to look up an item.
GetLoginBonusSpec ReadGrantedBonus(Parser entry) {
    return {.Identifier = entry.Int("login_bonus_id"), .ItemId = entry.Int("step")};
}

// The key of the list in both directions: `GetRecitalIdList` reads it from the reply, and
// `GetRecitalDataList` sends it in the request.
constexpr auto kSessions = "recital_id_list";

std::vector<SerializableGuid> ReadSessions(Parser result) {
    std::vector<SerializableGuid> sessions;
    for (const Json& element : result.Array(kSessions)) {
        const SerializableGuid session(Net::TextOf(element));
        // An element that gives no valid id is left out without an error, so the result can be
        // shorter than the server's list: three elements with one invalid give two sessions.
        if (session.IsValid()) sessions.push_back(session);
    }
    return sessions;
}

}  // namespace

Reply<RecordList<LoginBonusSpecification>> GetLoginBonusInfo() {
    return AskList("user.GetLoginBonusInfo", {}, "login_bonus_info_list", ReadLoginBonus);
}

Reply<bool> CheckLoginBonus() {
    return Ask<bool>("user.CheckLoginBonus", {},
                     [](Parser result) { return result.Int("login_bonus_get_flg") == 1; });
}

Reply<std::optional<std::vector<GetLoginBonusSpec>>> SetLoginBonus() {
    return AskIfAny<std::optional<std::vector<GetLoginBonusSpec>>>("user.SetLoginBonus", {},
                                                                   List("step_list", ReadGrantedBonus));
}

Reply<std::optional<std::vector<SerializableGuid>>> GetRecitalIdList() {
    return AskListIfGiven("user.GetRecitalIdList", kSessions, ReadSessions);
}

Reply<RecordList<PlayStageRecord>> GetRecitalDataList(std::span<const SerializableGuid> sessions) {
    // The request wraps each id in an object with "recital_id", whereas the list read by
    // `ReadSessions` has the ids as bare elements, so that list cannot be sent back as it came.
    const auto write = [](const SerializableGuid& session) {
        return JsonObject{{"recital_id", session.ToOptionalString()}};
    };
    return AskList("user.GetRecitalDataList", {{kSessions, ArrayOf(sessions, write)}}, "recital_data_list",
                   ReadPlayStageRecord);
}

// `PlayResult` takes its values by position. The two scores are both integers, so the compiler
// would not notice if they were swapped. The chart id passes through a guid and back, which gives
// it the spelling of `ToString`.
Record<PlayStageRecord> ReadPlayStageRecord(Parser entry) {
    return MakeRecord<PlayStageRecord>({
        .Session = entry.Guid("recital_id"),
        .Fumen = entry.Guid("fumen_id").ToString(),
        .Music = entry.Int("music_id"),
        .Result =
            PlayResult(entry.Int("basic_score"), entry.Int("bonus_score"), entry.Enum<ScoreRank>("rating"),
                       entry.Bool("clear"), entry.Int("combo"), entry.Bool("fullcombo")),
        .PlayDate = entry.Date("play_date"),
        .Judgements = entry.Objects("judgements", JudgedPlayPointSupport::ToJudgedPlayPoint),
    });
}

}  // namespace Zentile::GameRequest::User
