/*
 * Gives a scripted server canned replies and builds sample plays for tests. `AnswerAllRefreshes`
 * sets the fixed reply of each command in the table and then adds a single play through
 * `AnswerPlays`. Plays are served in two steps: one command lists the session ids, and another
 * returns the data of the sessions that it is asked for. The sample builders derive their values
 * from small numbers, so a test can work out what to expect.
 */
#include "records/testing/SampleReplies.h"

#include <fmt/core.h>

#include <map>

#include "core/util/Parser.h"

using namespace Engine;
using Net::Testing::ScriptedServer;

namespace Zentile::Testing {
namespace {

// The replies refer to one another by id, so a change to one can upset another: song 1 appears in
// the song list, the charts, the bookmarks, both lotteries and the player's album. Some irregular
// data has to stay as it is for the cases it provides. The levels come in the order 3, 1, 2; item
// 5 is counted twice in the profile; a bare 7 stands among the festivals; marker 48, the default
// of `MarkerAssets`, is listed second; and the bookmarked chart, ending in 19, is not in the
// master list.
constexpr std::pair<const char*, const char*> kResults[] = {
    {"item.GetItemInfo", R"({"item_info_list": [
        {"item_id": 5, "name": "水", "comment": "c", "ability": 200, "value": 10, "accessibility": 1, "icon_path": "i"},
        {"item_id": 6, "ability": 200}, {"item_id": 7, "ability": 300}]})"},
    {"tutorial.GetStep", R"({"step_list": [{"step": 100, "kind": 0, "value": ""}]})"},
    {"music.GetMusicResourceCatalog", R"({"records": []})"},
    {"user.GetMarker", R"({"long_marker_info_list": [{"marker_id": 2, "title": "hold"}, {"marker_id": 1}],
        "marker_info_list": [{"marker_id": 9}, {"marker_id": 48, "title": "t", "comment": "c", "open_flg": 1,
                              "accessibility": 0, "priority": 3, "start_date": 4, "end_date": 5}]})"},
    {"music.GetMusicInfo", R"({"music_info": {"music_info_list": [
        {"music_id": 1, "title": "夜明け", "title_kana": "よあけ", "artist": "a", "artist_kana": "ak", "bpm": [120, 180],
         "bsc_release": 1, "adv_release": 2, "ext_release": 3, "genre": [3, 7], "music_release": 1, "edit_release": 3,
         "edit_pack_release": 0, "music_disable": 0, "copyright": "c", "big_jacket": "bj", "small_jacket": "sj",
         "disp_title": "dt", "disp_artist": "da", "preview_sound": "ps", "sound": "s", "streaming_kind": 1,
         "play_capability": 2, "disp_plimvaro": 1, "playable_date": 4, "start_date": 5, "end_date": 6},
        {"music_id": 2, "bpm": [90], "genre": [], "music_release": 1, "music_disable": 1},
        {"music_id": 3, "bpm": [90], "genre": []}]}})"},
    {"music.GetFumenInfo", R"({"fumen_info": {"fumen_info_list": [
        {"fumen_id": "00000000-0000-4000-8000-000000000010", "music_id": 1, "kind": 100},
        {"fumen_id": "00000000-0000-4000-8000-000000000011", "player_id": "p", "player_name": "n", "music_id": 1,
         "comment": "c", "level": 95, "kind": 1, "long_flag": true, "quatable": false, "use_stamina": 4,
         "title": "t", "sort": 6, "seq_kind": 2},
        {"fumen_id": "00000000-0000-4000-8000-000000000012", "music_id": 1, "kind": 2}]}})"},
    {"lab.GetMyList", R"({"mylist": [
        {"fumen_id": "00000000-0000-4000-8000-000000000019", "music_id": 1, "music_type": 103}]})"},
    {"level.GetMsLevelInfo", R"({"level_info_list": [{"level": 3, "required_exp": 300},
        {"level": 1, "required_exp": 100}, {"level": 2, "required_exp": 200}]})"},
    {"present.GetPresentBoxStatus", R"({"present_list": [{"present_id": 1}], "receive_list": [{}, {}]})"},
    {"news.GetNewsInfo",
     R"({"news_info_list": [{"id": 1, "category": 0, "pick_up_flg": 1, "start_date": "2026-01-01"},
        {"id": 2, "category": 1, "start_date": "2026-01-01"}, {"id": 3, "category": 4, "start_date": "2026-01-01"},
        {"id": 4, "category": 5, "start_date": "2026-01-01"}, {"id": 5, "category": 6, "start_date": "2026-01-01"}]})"},
    {"gacha.GachaList", R"({"gacha_info_list": [{"gacha_id": 1, "accessibility": 0, "music_list": [1, 3]},
        {"gacha_id": 2, "accessibility": 1, "music_list": [2, 1]}]})"},
    {"user.GetLoginBonusInfo",
     R"({"login_bonus_info_list": [{"login_bonus_id": 1, "login_bonus_detail": []}]})"},
    {"user.GetFriendList", R"({"friend_cnt_limit": 2, "apply_cnt_limit": 3, "unapproved_cnt_limit": 4,
        "friend_list": [{"friend_status": 1, "matching_music_id": 1}], "apply_list": [{}, {}],
        "unapproved_list": [{}, {}, {}]})"},
    {"item.GetExchangeInfo", R"({"item_info_list": [{}]})"},
    {"music.GetMusicPlayerInfo", R"({"music_player_info": {"music_player_info_list": [
        {"album_id": 1, "music_list": [{"music_id": 1}, {"music_id": 2}, {"music_id": 3}]}]}})"},
    {"music.GetHeadlineList", R"({"headline_info_list": [{"headline_id": 1, "gacha_id_list": [2]}]})"},
    {"matching.GetRandomMatchingInfo", R"({"random_matching_info": [{}]})"},
    {"music.GetPackInfo", R"({"pack_info": {"pack_info_list": [{"pack_id": 1}]}})"},
    {"billing.GetPurchasedPackList", R"({"purchased_pack_list": [1]})"},
    {"user.GetPlayTiming", R"({"streaming_play_timing": 5, "streaming_display_timing": 6,
        "download_play_timing": 70, "download_display_timing": 80})"},
    {"user.GetSettings",
     R"({"setting_info_list": [{"key": "marker", "value": 9}, {"key": "touch_range", "value": 150},
        {"key": "combo_visibility", "value": 1}, {"key": "streaming_judge_offset", "value": 40}]})"},
    {"user.GetMatchingSettings",
     R"({"matching_setting_info_list": [{"key": "user_status_setting", "value": 1}]})"},
    {"user.GetSelfProfile", R"({"name": "ゼン", "lv": 3, "stamina": 5, "max_stamina": 10,
        "stamina_updated_time": 1767225600, "stamina_recovery_time": 1767225660,
        "item_list": [{"item_id": 5, "count": 1}, {"item_id": 5, "count": 2}, {"item_id": 6, "count": 4},
                      {"item_id": 7, "count": 8}, {"item_id": 3, "count": 16}]})"},
    {"mission.GetMissionInfo", R"({"mission_list": [{"id": 1}], "tag_list": [{}, {}], "event_list": [{}]})"},
    {"festival.GetFestivalList", R"({"festival_list": [{"festival_id": 1, "festival_kind": 1}, 7,
        {"festival_id": 2, "festival_kind": 0}, {"festival_id": 3, "festival_kind": 1}]})"},
    {"festival.FumenCreateGetDetails", R"({"fumne_festival_data": [{"festival_id": 2, "music_list": []},
        {"festival_id": 3, "music_list": [{"music_id": 1}], "entry": 1}, {"festival_id": 3, "music_list": []}]})"},
};

// Of the result only the basic score is sent, so whoever reads the reply cannot get the rank or
// the other parts of `Result` back from it. `recital_id` is also the key by which a request names
// the session.
JsonObject OnTheWire(const PlayStageRecord& play) {
    return {{"recital_id", play.Session.ToString()},
            {"fumen_id", play.Fumen},
            {"music_id", play.Music},
            {"basic_score", play.Result.BasicScore},
            {"play_date", play.PlayDate.UnixSeconds()},
            {"judgements", JudgedPlayPointSupport::ToDictionaries(play.Judgements.Get())}};
}

}  // namespace

std::string SampleGuid(int number) {
    // The number is padded with zeros to twelve decimal digits, so 11 gives the GUID ending in
    // 000000000011, which is also a chart in the table above. A negative number would put a minus
    // sign into the text.
    return fmt::format("00000000-0000-4000-8000-{:012}", number);
}

// Builds a play of song 1 with `points` judgements. The session number sets the GUID, moves the
// play date on by one second per step and shifts the errors, so plays from different sessions can
// be told apart and put in order of time.
PlayStageRecord SamplePlay(int session, int fumen, int score, int points) {
    std::vector<JudgedPlayPoint> judgements;
    for (int note = 0; note < points; ++note) {
        // Notes lie 150 apart from 2000 on, lanes are taken in turn, and the error runs through 0
        // to 39 and starts again. In session 100, note 3 lies at 2450, has the error 103 % 40 = 23
        // and is judged at 2473. With session numbers from zero up the error is not negative, so
        // no note is judged before its position.
        const int position = 2000 + 150 * note;
        const int error = (note + session) % 40;
        judgements.push_back(
            {note, Lane{note % kLaneCount}, 0, position, {Judgement::LatePerfect, error, position + error}});
    }
    // Designated initialisers have to keep the order in which the struct declares its members.
    return {.Session = SerializableGuid(SampleGuid(session)),
            .Fumen = SampleGuid(fumen),
            .Music = 1,
            .Result = PlayResult(score, 0, ScoreRank::B, false, 0, false),
            .PlayDate = DateTime::FromUnixSeconds(1'767'225'600 + session),
            .Judgements = std::move(judgements)};
}

void AnswerAllRefreshes(ScriptedServer& server) {
    for (const auto& [command, result] : kResults) server.Answer(command, result);
    // The two recital commands are not in the table, because the second reply depends on which
    // sessions the request names.
    AnswerPlays(server, {SamplePlay(100)});
}

void AnswerPlays(ScriptedServer& server, std::vector<PlayStageRecord> plays) {
    JsonArray sessions;
    std::map<std::string, PlayStageRecord> bySession;
    for (const PlayStageRecord& play : plays) {
        sessions.emplace_back(play.Session.ToString());
        // `emplace` keeps the first play of a session. If two plays share one, its id is listed
        // twice, but the data is that of the first play both times.
        bySession.emplace(play.Session.ToString(), play);
    }
    server.Answer("user.GetRecitalIdList", Json(JsonObject{{"recital_id_list", sessions}}).ToText());
    // The map is captured by copy because the script runs on a later request, when this function's
    // locals are gone.
    server.Script("user.GetRecitalDataList", [bySession](Parser params) {
        JsonArray asked;
        // The reply keeps the order of the request. `at` throws for a session that was not set up,
        // so a wrong request shows up as an error and not as a shorter list.
        for (const Parser entry : params.Array("recital_id_list"))
            asked.emplace_back(OnTheWire(bySession.at(entry.Text("recital_id"))));
        // `Answer` is given the bare result, but a script has to wrap its own with `Success`.
        return ScriptedServer::Success(Json(JsonObject{{"recital_data_list", asked}}).ToText());
    });
}

}  // namespace Zentile::Testing
