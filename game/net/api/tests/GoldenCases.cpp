/*
 * Holds the cases for many groups of commands: what each call should send, a full reply, and what
 * the caller should read from it. Texts that several commands share are kept once above the list,
 * as pairs of what the server sends and what is read, and are joined with + into params, replies
 * and contents. Small helpers build the calls that need a session, a play or a festival reader.
 * The shared strings and rules have to stay above kCases, because the variables of one source file
 * are built in the order of their definition. Cases hands the list out.
 */
#include "net/api/Account.h"
#include "net/api/Billing.h"
#include "net/api/Data.h"
#include "net/api/Festival.h"
#include "net/api/Friend.h"
#include "net/api/Gacha.h"
#include "net/api/Item.h"
#include "net/api/Lab.h"
#include "net/api/LabLists.h"
#include "net/api/Level.h"
#include "net/api/Matching.h"
#include "net/api/Message.h"
#include "net/api/Mission.h"
#include "net/api/Music.h"
#include "net/api/MusicPlayer.h"
#include "net/api/News.h"
#include "net/api/Policy.h"
#include "net/api/Present.h"
#include "net/api/Stage.h"
#include "net/api/Store.h"
#include "net/api/Transit.h"
#include "net/api/Tutorial.h"
#include "net/api/User.h"
#include "net/api/UserHistory.h"
#include "net/api/UserSettings.h"
#include "net/api/Video.h"
#include "net/api/tests/GoldenCase.h"
#include "play/testing/ChartBuilder.h"

// The device, its account and the catalogues are those of GoldenTest.cpp. Within a reply no two keys have the
// same value where that can be helped, so that a mix-up shows; the rest is caught by changing each key alone.
// clang-format off
namespace Zentile::GameRequest::Golden {
namespace {

// What several commands share: each as it is sent, then as it is read.

const std::string kLooseGuid = "'0F8FAD5BD9CB469FA16570867728950E'";
// The same guid as kLooseGuid, in lower case and with hyphens after 8, 12, 16 and 20 digits. It
// stands where the code is expected to rewrite the text: GetFumenInfo reads kLooseGuid as this,
// whereas GetEditSourceInfo keeps the loose text as sent. Which of the two constants a case
// expects is therefore part of what it tests, and they cannot be exchanged.
const std::string kGuid = "'0f8fad5b-d9cb-469f-a165-70867728950e'";
// What a text that is no guid turns into where guids are rewritten. GetPackInfo shows the edge
// cases side by side: of its chart ids the loose guid is rewritten, the empty text stays empty,
// and 'x' becomes this one. On the way out, Stage::Cancel sends it for a session made from 'no
// guid'.
const std::string kZeroGuid = "'00000000-0000-0000-0000-000000000000'";

// Carries no braces of its own, so that it can be joined with other keys in one object:
// GetSelfProfile sets it beside the stamina and the items, while GetProfile puts it inside
// user_data. The three times are one second apart, which is enough to tell registration, login and
// comment from each other in the read form.
const std::string kProfile = R"(player_id: 'P7', name: 'Aoi', comment: 'hi', lv: 2, cap_lv: 99, own_exp: 30,
    max_exp: 400, regist_time: 1001, last_login_time: 1002, last_comment_time: 1003)";
// Has braces, unlike the text it is read from, because a profile is an object of its own in the
// contents. cap_lv 99 ends in LevelCapacity and max_exp 400 in ExperienceCapacity, next to the
// current values from lv and own_exp. A time is written as its seconds with a leading @, so 1001
// becomes '@1001'.
const std::string kProfileRead = R"({Identifier: 'P7', Name: 'Aoi', Comment: 'hi', Level: 2, LevelCapacity: 99,
    Experience: 30, ExperienceCapacity: 400, RegistedDate: '@1001', LastLoginDate: '@1002', LastCommentDate: '@1003'})";

// The two times count for their difference: recovery 1300 less update 1000 gives the Latency of
// 300 in the read form. The variant of GetStaminaData moves the recovery to 940, before the
// update, and expects 940 - 1000 = -60, so the difference must not be cut off at 0.
const std::string kStamina = "stamina: 8, max_stamina: 25, stamina_updated_time: 1000, stamina_recovery_time: 1300";
// No field holds the recovery time itself, just its distance from the update. A change of
// stamina_updated_time in kStamina therefore has to change both UpdatedDate and Latency here,
// while a change of the recovery time touches the Latency alone.
const std::string kStaminaRead = "{Current: 8, Capacity: 25, UpdatedDate: '@1000', Latency: 300}";

// Two entries, one with an end and one with the deadline -1, cover both ways in which a deadline
// is read. ExchangeItem sends entries of the same shape under another key, but there the deadline
// is not read: its expected contents have no more than Item and Count.
const std::string kOwned = "item_list: [{item_id: 3, count: 50, deadline: 2000}, {item_id: 4, count: 6, deadline: -1}]";
// The entry with the deadline -1 has no Deadline here, whereas a deadline of 0 is kept: the
// variant of GetUserItemData puts 0 in place of 2000 and expects '@0'. A check for "no deadline"
// that also caught 0 would break that variant.
const std::string kOwnedRead = "[{Item: 3, Count: 50, Deadline: '@2000'}, {Item: 4, Count: 6}]";

// An array without a key, because GetMarker sends it twice, under marker_info_list and
// long_marker_info_list. With two equal lists the full reply cannot show which one was read into
// which field. The case therefore has a variant that changes the marker_id of the first list from
// 48 to 3, and expects the change in markers while holdMarkers stays.
const std::string kMarker = R"([{marker_id: 48, title: 'T', comment: 'C', open_flg: 1, accessibility: 2, priority: 5,
    start_date: 1001, end_date: -1}])";
// Two names cross over on the way: open_flg 1 becomes Accessibility, and the key accessibility,
// here 2, becomes Visibility. Equal numbers would hide a reader that goes by the names. The end
// date -1 is kept as '@-1' and not dropped, unlike the deadline -1 of an owned item.
const std::string kMarkerRead = R"([{Identifier: 48, Title: 'T', Comment: 'C', Accessibility: 1, Visibility: 2,
    Priority: 5, StartDateTime: '@1001', EndDateTime: '@-1'}])";

// The keys of one chart, without braces so that a command can add its own: like_cnt for
// GetRecommendSeqRanking, regist_date for GetMyList, the session and the mode for
// GetUnfinishedStage. The fumen_id is no guid, so a command that rewrote it instead of passing it
// on would fail its case. Both flags are sent as numbers, and WithChartFlags supplies their rules.
const std::string kChart = R"(fumen_id: 'AB-not-canonical', music_id: 7, player_id: 'P2', user_name: 'Ren', level: 105,
    music_type: 102, fumen_name: 'T', comment: 'C', upload_date: 1001, copy_permit_flag: 1, sort: 4, long_notes_flg: 1,
    use_stamina: 5, seq_kind: 2)";
// Level 105 is shown as '105/10', that is in tenths, whereas a chart that UploadSeq was given with
// level 9 shows as '9'. sort becomes DisplayPriority, use_stamina becomes Stamina and seq_kind
// becomes Attribute. There are no braces here either, because GetMyList adds RegistDate beside
// these fields, while other cases nest them under spec or fumen.
const std::string kChartRead = R"(Identifier: 'AB-not-canonical', Music: 7, Author: 'P2', AuthorName: 'Ren',
    Level: '105/10', Kind: 102, Title: 'T', Comment: 'C', UploadDate: '@1001', Quatable: true, DisplayPriority: 4,
    HasHoldNotes: true, Stamina: 5, Attribute: 2)";

// These keys stand in two places: beside those of the chart in kLabEntry, and by themselves in the
// reply of GetSeqInfo. There they lie inside fumen_list, which in that reply is a single object
// and not an array, in spite of its name.
const std::string kEvaluation = "download_cnt: 11, like_cnt: 12, play_cnt: 13, eval_level: 90";
// like_cnt is read as FavoriteCount, and eval_level 90 as the UserLevel '90/10', in tenths like
// the chart's own level. A variant of GetRankSeqInfo sends eval_level 0 and expects '0/10', so a
// level of 0 stays visible in the contents instead of dropping out.
const std::string kEvaluationRead = "{DownloadCount: 11, FavoriteCount: 12, PlayCount: 13, UserLevel: '90/10'}";

// The server sends a chart and its evaluation as one flat object, so the two pieces are joined at
// the same depth. The comma has to be added here, as neither piece has one at its ends.
// GetRankSeqInfo, SearchSeqInfo, GetSeqMusic and GetFumenData build their lists from this entry.
const std::string kLabEntry = kChart + ", " + kEvaluation;
// Reading splits the flat entry in two: the chart goes under spec and the counts under evaluation.
// The outer braces are left to the cases, so that GetRankSeqInfo can add its count 14 beside both.
const std::string kLabEntryRead = "spec: {" + kChartRead + "}, evaluation: " + kEvaluationRead;

// In this raw string \n is a backslash and an n, which JSON decoding turns into the breaks between
// six lines. Expected from them are the end at 900, the tap at 300 and the hold at 600; the line
// at 1200, past the end, leaves no trace. GetOfficialFumenData finds the tempo at 10, as in the
// text, but DownloadSeq expects 77 for music 7 and no tempo for music 8, so there it depends on
// the music. With 'soon' in place of 300 both commands fail.
const std::string kChartText = R"('0,MEASURE,0\n10,TEMPO,400000\n300,PLAY,5\n600,LONG,25712\n900,END,0\n1200,HAKU,0')";

// What a finished play and a skip ticket both bring. The braces are left out because
// Stage::ResultMulti adds multi_reward_list to the same object. The reward and the mission have
// different ids, 4 and 9, so entries of one list cannot pass for those of the other. review_flag
// and new_flag are numbers that act as flags, with their rules in kRewardFlags.
const std::string kReward = R"(get_exp: 120, up_lv: 2, result_time: 1001, review_flag: 1,
    reward_list: [{id: 4, count: 30, method: 1, limit_flg: 5, box_type: 3}],
    mission_list: [{id: 9, title: 'M', progress: 6, quota: 7, status: 1, tag_type: 2, new_flag: 1}])";
// get_exp and up_lv move together into AcquisitionGrowth, and result_time becomes PlayDate. What
// comes from reward_list is left out here, because its field has another name by command:
// ItemDrops after Result and UseSkipTicket, Rewards after ResultMulti. Each of these cases appends
// kBoxesRead under the name that it needs.
const std::string kRewardRead = R"(AcquisitionGrowth: {Experience: 120, Level: 2}, PlayDate: '@1001',
    IsDisplayableReview: true,
    UpdatedMissions: [{Identifier: 9, Title: 'M', Progress: 6, Quota: 7, Status: 1, TagType: 2, IsNew: true}])";
// An entry of reward_list is split: id 4, count 30 and method 1 go into the packet, limit_flg 5 is
// read as OverflowCount, a number in spite of its name, and box_type 3 as Rarity. The
// multi_reward_list of ResultMulti has another shape, with grade 5 as the Rarity and neither
// method nor limit_flg, so its expected text is written out in that case.
const std::string kBoxesRead = "[{AcquisitionPacket: {Item: 4, Count: 30, Acquisition: 1}, OverflowCount: 5, Rarity: 3}]";

// container_port differs from the port within container_address. The entry point is expected as
// 'hub:5000', so 12345 must show nowhere, and the cases list the key as Unread. There are no
// braces, because JoinMusicRandomRoom adds the chart and the music to the same object.
const std::string kRoom = "container_address: 'hub:5000', container_port: 12345, elb_url: 'front', room_id: 'R1'";
// Leaves out the Identifier, since it has two sources. CreateFriendRoom and the random rooms take
// it from room_id and expect 'R1', whereas JoinFriendRoom keeps the id it was called with and
// expects 'R9' although the reply says 'R1'. SecureConnection has no key in kRoom and is expected
// to be true all the same.
const std::string kRoomRead = "ContainerEntryPoint: 'hub:5000', ServerEntryPoint: 'front', SecureConnection: true";

// A key with its list but without braces, so that GetPresentBoxStatus can send it together with
// kHistory in one object, and GetPresentList by itself. Every value differs from its counterpart
// in kHistory, so reading one list in place of the other cannot go unnoticed.
const std::string kBox = "present_list: [{present_id: 1, title: 'T', description: 'D', item_id: 3, num: 50, limit_date: 1001}]";
// num is read as Count and limit_date as LimitDate. The text is the bare array, because that is
// the whole contents of GetPresentList, while GetPresentBoxStatus puts it under box.
const std::string kBoxRead = "[{Identifier: 1, Title: 'T', Description: 'D', ItemId: 3, Count: 50, LimitDate: '@1001'}]";
// An entry here has get_date in place of limit_date, and the list is called receive_list. The
// other keys are those of kBox.
const std::string kHistory = "receive_list: [{present_id: 2, title: 'U', description: 'E', item_id: 4, num: 6, get_date: 1002}]";
// get_date 1002 ends in LimitDate, since both lists are read into the same fields. Code that shows
// the history must therefore not take this field for a limit: it holds the get_date of the entry.
const std::string kHistoryRead = "[{Identifier: 2, Title: 'U', Description: 'E', ItemId: 4, Count: 6, LimitDate: '@1002'}]";

using Rules = std::map<std::string, int>;

// Adds the rules for the two number flags of kChart to those a command has of its own, such as the
// one for its list. The map is taken by value, so it can be extended and handed back. DownloadSeq
// does without this helper, as its copy_permit_flag is a real boolean and just long_notes_flg
// needs a rule there.
Rules WithChartFlags(Rules rules) {
    // insert leaves a key that is already there as it was, so a rule that a command gives for
    // either flag wins over these. The two flags do not have the same rule, NotZero for the one
    // and IsOne for the other, so they must not be merged or swapped.
    rules.insert({{"copy_permit_flag", NotZero}, {"long_notes_flg", IsOne}});
    return rules;
}

// review_flag stands on the reply itself and new_flag inside an entry of mission_list. One flat
// map covers both, as rules go by name at any depth. The rule belongs to the reply and not to the
// name alone: the new_flag of GetPackInfo has IsOne where this one has Positive.
const Rules kRewardFlags{{"review_flag", Positive}, {"new_flag", Positive}};

// The session that calls hand in, made from the text of kLooseGuid without its inner quotes. The
// params expect it as kGuid, so a call that sends it also shows that it goes out in lower case
// with hyphens. A session from a reply is treated differently: 'AS-SENT' is no guid and comes back
// unchanged.
SerializableGuid Session() {
    return SerializableGuid("0F8FAD5BD9CB469FA16570867728950E");
}

// Calls Stage::Result or Stage::ResultMulti with one fixed play, as both take the same arguments
// and are expected to send the same params, kPlay. The submitter is a template parameter and the
// return type is auto because the two have contents of different shape: those of ResultMulti also
// hold the cooperation rewards.
template <class Submit>
auto SubmitPlay(Submit submit) {
    // Both times are above 2^32 = 4294967296, so one that was cut to 32 bits would show in the
    // params. The hit lies 40 after the position: 5000000000 + 40 = 5000000040. The position is
    // sent as judge_point and the time of the hit as timing. The lane and the error of 40 are set
    // as well, but kPlay has no key for them.
    const JudgedPlayPoint point{.Note = 12, .Lane = Lane::Lane9, .PointIndex = 1, .Position = 5'000'000'000,
                                .Result = {Judgement::LateGreat, 40, 5'000'000'040}};
    // The span covers the one point above, a local that ends with this function, so submit has to
    // have read it by the time it returns. Of the chart just the identifier and the music are set,
    // which is all that kPlay expects of it. The rank S goes out as rating 6. Clear is true and
    // full combo false, so exchanging the two flags would show.
    return submit(Session(), {.Identifier = "F1", .Music = 7}, PlayResult(800'000, 50'000, ScoreRank::S, true, 321, false),
                  std::span(&point, 1));
}
// player_id 'P1' is no argument of SubmitPlay: the command adds the player by itself. The key
// timing has another meaning here than in the plays that GetRecitalDataList reads. Here it is the
// moment of the hit, 5000000040, and judge_point is the position; there timing 5000 is the
// Position, and judge_point_timing 5040 is the moment of the hit.
const std::string kPlay = "{recital_id: " + kGuid + R"(, player_id: 'P1', music_id: 7, fumen_id: 'F1',
    basic_score: 800000, bonus_score: 50000, rating: 6, clearFlg: true, combo: 321, fullComboFlg: false,
    judgements: [{note: 12, index: 1, judge: 6, judge_point: 5000000000, timing: 5000000040}]})";

// Writes a text count times in a row, for lists too long to spell out. It calls itself once for
// each copy, so count must not be negative, as it would never come to 0, and should stay small.
// UploadSeq expects a music_bar of 0, 1 and then 118 times ', 0', which makes 2 + 118 = 120
// numbers.
std::string Repeat(const std::string& text, int count) {
    // A count of 0 gives an empty text and ends the recursion. The separator has to be part of the
    // text: 3 copies of ', 0' give ', 0, 0, 0', which can follow a number directly.
    return count == 0 ? "" : text + Repeat(text, count - 1);
}

/// The two festival lists come unread, and are read here as their cache does.
template <class Read>
Reply<std::vector<std::invoke_result_t<Read, Parser>>> ReadEach(Reply<Engine::JsonArray> reply, Read read) {
    // The reply and the reader are parameters by value, so the coroutine keeps them while it waits
    // here. A reference in their place could outlive what it refers to.
    const auto raw = co_await reply;
    // A second response is needed because the contents change their type, from raw JSON to
    // records. Result and Message are carried over by way of a bare response, so that Observe
    // shows those of the command and not defaults.
    Net::Response<std::vector<std::invoke_result_t<Read, Parser>>> records(Net::Response<>{raw.Result, raw.Message});
    // The flag is copied and not worked out from the list, since an empty list alone does not say
    // whether there was data. The festival cases expect [] as the contents of a response without
    // data, so this flag is what tells the two apart.
    records.HasData = raw.HasData;
    // Each entry goes to the reader whatever its type, in the order of the list and without a
    // filter, so it is up to the reader what becomes of a stray element. If the reader throws, the
    // loop ends there and no partial list is returned.
    for (const Json& entry : raw.Contents) records.Contents.push_back(read(entry));
    co_return records;
}

// Turns the details into a value, as ReadEach needs a reader that returns its record.
// Content::Read can be passed to it directly, but SetDetails fills an object that exists already,
// so one is made first. What SetDetails does not set keeps its default, and the case expects no
// more than TargetMusics [7] and IsEntry true.
Zentile::Festival::FumenCreateContent ReadDetail(Parser detail) {
    Zentile::Festival::FumenCreateContent festival;
    festival.SetDetails(detail);
    return festival;
}

// A variant has up to four texts: a stretch of the reply, its replacement, a stretch of the
// contents, and its replacement. With just the first two the contents stay the same, as for an
// offer under ' +12 ' in place of '1'. kFails in the last place expects a failure. For
// GetExchangeInfo, rest_num 0 gives WorkableCount 0 and -1 removes the field, whereas limit_num
// removes its field at 0 already. For GetNewsInfo, a time without a zone counts as nine hours
// ahead of UTC, so 1970-01-02 09:00:00 is 86400.
const std::vector<Case> kCases{
    // Data, DebugData
    {.command = "data.GetServerURL", .call = Data::GetServerURL,
     .params = "{version: '9.9', player_id: 'P1'}",
     .reply = R"({server_url: {env: 'E', api: 'https://127.0.0.1/api', asset: 'A', store: 'S', ad_mob_status: true,
                  terms_content: 'T1', terms_personal: 'T2', terms_stone: 'T3', terms_shikin: 'T4', terms_tokushoho: 'T5',
                  terms_license: 'T6', terms_ban: 'x/ban.php?ban.php', terms_ad: 'T7', terms_lab: 'T8', support: 'H',
                  varnex_info: 'V', plimvaro: 'M'}})",
     .contents = R"({FrontServer: 'E', ServiceEntryPoint: 'https://127.0.0.1/api', ExternalContentServer: 'A',
                     PlatformStoreLink: 'S', IsAdmobServiceValid: true, ContentsPolicyLink: 'T1', PrivacyPolicyLink: 'T2',
                     VirtualCoinPolicyLink: 'T3', FundamentalPolicyLink: 'T4', SpecifiedlTransactionPolicyLink: 'T5',
                     LicenseLink: 'T6', ProhibitionLink: 'x/ban.php?ban.php', AdvertisePolicyLink: 'T7',
                     ShareDataPolicyLink: 'T8', SupportEntryPoint: 'H', OfficialCorporateLink: 'V',
                     UseAdvertiseServiceLink: 'x/use_of_advertisement_service.php?use_of_advertisement_service.php',
                     AdvertiseMusicServiceLink: 'M'})",
     .failure = "{}", .rules = {{"server_url", Needed}}},
    {.command = "debug.data.GetServerRevision", .call = DebugData::GetServerRevision},

    // Account
    {.command = "account.IssueDeviceID", .call = Account::IssueDeviceID,
     .params = "{platform: 2, os_version: 'Test OS 1'}",
     .reply = "{device_id: " + kLooseGuid + "}", .contents = kLooseGuid, .failure = "''"},
    {.command = "account.Regist", .call = [] { return Account::Regist("os", "app", "lab", "secret"); },
     .params = R"({platform: 2, os_id: 'os', os_version: 'Test OS 1', uuid: 'app', lab_user_id: 'lab',
                   lab_user_password: 'secret'})",
     .reply = "{token: 'K', player_id: 'P7', error: 'taken'}", .contents = "{Token: 'K', Identifier: 'P7'}",
     .failure = "{}", .rules = {{"token", Needed}, {"player_id", Needed}}, .message = "taken"},
    {.command = "account.SignIn", .call = [] { return Account::SignIn({"model", "graphics", "processor", 512, 2048}); },
     .params = R"({token: 'K1', device_id: 'D1', device_name: 'model', graphics_device_name: 'graphics',
                   processor_type: 'processor', graphics_memory_size: 512, system_memory_size: 2048})",
     .reply = "{token: 'K', player_id: 'P7', ssid: 'S', user_create: 2, transit: {varnex_id: 3}}",
     .contents = "{Token: 'K', PlayerIdentifier: 'P7', Session: 'S', IsCreated: 2, IsAllowedTransistVarnex: 3}",
     .failure = "{}"},
    {.command = "account.SignOut", .call = Account::SignOut},
    {.command = "account.RegistAdId", .call = [] { return Account::RegistAdId("P7", "ad", "device", 0); },
     .params = "{player_id: 'P7', ad_id: 'ad', idfv: null, adjust_id: 'device', is_stress_check: 0}"},
    {.command = "account.RegistDeviceToken", .call = [] { return Account::RegistDeviceToken("push"); },
     .params = "{device_token: 'push'}"},

    // Policy
    {.command = "policy.CheckUsePolicy", .call = Policy::CheckUsePolicy,
     .params = "{check_kind: [1, 2, 3, 4, 5, 6, 7, 8, 9], check_rev: [-1, -1, 4, -1, -1, -1, -1, -1, -1], check_platform: 2}",
     .reply = "{policy: {need_kind: [3, 1], need_rev: [5, 6]}}",
     .contents = "[{first: 3, second: 5}, {first: 1, second: 6}]", .failure = "[]",
     .rules = {{"policy", Needed}, {"need_kind", Whole}, {"need_rev", Whole}},
     .variants = {{"[5, 6]", "[5]", ", {first: 1, second: 6}", ""}, {"[3, 1]", "[3, 3]", "", kFails}}},

    // Transit
    {.command = "transit.GetVarnexIdURL",
     .call = [] { return Transit::GetVarnexIdURL("", Transit::EnterpriseAccountEntryMode::Login); },
     .reply = "{url: 'https://id/?a=1'}",
     .contents = "'https://id/?a=1&redirect_uri=com.varnex.android.zentile.varnexid%3A%2F%2Fvarnexid&entry=0'",
     .failure = "''"},
    {.command = "transit.GetVarnexIdURL",
     .call = [] { return Transit::GetVarnexIdURL("a b&あ-_~", Transit::EnterpriseAccountEntryMode::Regist); },
     .reply = "{url: 'U'}", .contents = "'U&redirect_uri=a%20b%26%E3%81%82-_~&entry=1'", .failure = "''"},
    {.command = "transit.AssociateVarnexId", .call = [] { return Transit::AssociateVarnexId("C", true); },
     .params = "{code: 'C', overwrite: 1}",
     .reply = "{overwrite_confirm: 1, overwrite_message: 'sure?'}", .contents = "true", .failure = "false",
     .rules = {{"overwrite_confirm", IsOne}}, .message = "sure?"},
    {.command = "transit.ReserveVarnexId", .call = [] { return Transit::ReserveVarnexId("C"); },
     .params = "{code: 'C'}",
     .reply = R"({player_id: 'P7', name: 'Aoi', vm_block_amounts: 1, vm_block_amounts_free: 2, vm_coin_amounts: 3,
                  vm_coin_amounts_free: 4, transit_count: 5, max_transit_count: 6})",
     .contents = R"({PlayerIdentifier: 'P7', Name: 'Aoi', BlockCount: 1, FreeBlockCount: 2, CoinCount: 3,
                     FreeCoinCount: 4, TransitCount: 5, TransitCapacity: 6})", .failure = "{}"},
    {.command = "transit.CompleteVarnexId", .call = [] { return Transit::CompleteVarnexId("C", "P7", "os"); },
     .params = "{code: 'C', player_id: 'P7', platform: 2, os_id: 'os', os_version: 'Test OS 1'}",
     .reply = "{player_id: 'P8', token: 'K'}", .contents = "{Identifier: 'P8', Token: 'K'}", .failure = "{}",
     .rules = {{"token", Needed}, {"player_id", Needed}}},

    // Tutorial
    {.command = "tutorial.GetStep", .call = Tutorial::GetSteps,
     .reply = "{step_list: [{step: 1, kind: 2, value: 'V'}]}", .contents = "[{step: 1, kind: 2, value: 'V'}]",
     .failure = "[]", .rules = {{"step_list", Needed}}},
    {.command = "tutorial.SetStep", .call = [] { return Tutorial::SetStep(1, 2, "V"); },
     .params = "{step: 1, kind: 2, value: 'V'}"},
    {.command = "tutorial.GetCurrentStep", .call = Tutorial::GetCurrentStep,
     .reply = "{current_step: 4}", .contents = "4", .failure = "0"},

    // User: profile, stamina, possessions
    {.command = "user.GetSelfProfile", .call = User::GetSelfProfile,
     .reply = "{" + kProfile + ", " + kStamina + ", " + kOwned + "}",
     .contents = "{account: " + kProfileRead + ", stamina: " + kStaminaRead + ", items: " + kOwnedRead + "}",
     .failure = "{account: {}, stamina: {}}", .rules = {{"item_list", Needed}}},
    {.command = "user.GetProfile", .call = [] { return User::GetProfile({}); },
     .params = "{player_id: ''}",
     .reply = "{user_data: {" + kProfile + "}}", .contents = kProfileRead, .failure = "{}",
     .rules = {{"user_data", Strict | Needed}}},
    {.command = "user.GetStaminaData", .call = User::GetStaminaData,
     .reply = "{" + kStamina + "}", .contents = kStaminaRead, .failure = "{}",
     .variants = {{"1300", "940", "300", "-60"}}},
    {.command = "user.RecoveryStamina", .call = [] { return User::RecoveryStamina(200, User::ItemKind::Id); },
     .params = "{value: 200, item_kind: 1}", .reply = "{recovery_stamina: 9}", .contents = "9", .failure = "0"},
    {.command = "user.SetUserName", .call = [] { return User::SetUserName("あおい"); }, .params = "{name: 'あおい'}"},
    {.command = "user.GetUserItemData", .call = User::GetUserItemData,
     .reply = "{" + kOwned + "}", .contents = kOwnedRead, .failure = "[]", .rules = {{"item_list", Needed}},
     .variants = {{"2000", "0", "@2000", "@0"}}},
    {.command = "user.GetMarker", .call = User::GetMarker,
     .reply = "{marker_info_list: " + kMarker + ", long_marker_info_list: " + kMarker + "}",
     .contents = "{markers: " + kMarkerRead + ", holdMarkers: " + kMarkerRead + "}", .failure = "{}",
     .rules = {{"marker_info_list", Needed}, {"long_marker_info_list", Needed}},
     .variants = {{"{marker_info_list: [{marker_id: 48", "{marker_info_list: [{marker_id: 3",
                   "{markers: [{Identifier: 48", "{markers: [{Identifier: 3"}}},
    {.command = "user.ExchangeItem", .call = [] { return User::ExchangeItem(5, 2); },
     .params = "{convert_id: 5, count: 2}",
     .reply = "{exchange_item_list: [{item_id: 3, count: 50, deadline: 2000}]}", .contents = "[{Item: 3, Count: 50}]",
     .rules = {{"exchange_item_list", Strict | Needed}, {"deadline", Unread}}},
    {.command = "user.ExchangeCoinDetail", .call = [] { return User::ExchangeCoinDetail(5); },
     .params = "{convert_id: 5}",
     .reply = R"({cost_zBlock: 1, zBlock_record_point: 2, zBlock_free_point: 3, convert_coin: 4, coin_record_point: 5,
                  coin_free_point: 6})",
     .contents = "{AllBlock: 1, PaidBlock: 2, FreeBlock: 3, AllCoin: 4, CoinPaid: 5, CoinFree: 6}"},
    {.command = "user.CheckStamina", .call = [] { return User::CheckStamina("F1"); },
     .params = "{fumen_id: 'F1'}",
     .reply = "{play_flg: 1, shortage_stamina: 3}", .contents = "{IsSufficient: true, Shortage: 3}", .failure = "{}",
     .rules = {{"play_flg", IsOne}}},
    {.command = "user.CheckRandomMatchingStamina", .call = [] { return User::CheckRandomMatchingStamina(4); },
     .params = "{random_matching_id: 4}",
     .reply = "{play_flg: 1, shortage_stamina: 3}", .contents = "{IsSufficient: true, Shortage: 3}", .failure = "{}",
     .rules = {{"play_flg", IsOne}}},

    // User: settings
    {.command = "user.GetPlayTiming", .call = [] { return User::GetPlayTiming("model"); },
     .params = "{device_type: 'model'}",
     .reply = "{streaming_play_timing: 1, download_play_timing: 2, streaming_display_timing: 3, download_display_timing: -4}",
     .contents = "{JudgeOffsetStreaming: 1, JudgeOffsetDownload: 2, DrawOffsetStreaming: 3, DrawOffsetDownload: -4}"},
    {.command = "user.GetSettings", .call = User::GetSettings,
     .reply = R"({setting_bgm: 'B', setting_info_list: [
                  {key: 'judge_errors_visibility', value: 8}, {key: 'streaming_draw_offset', value: 2},
                  {key: 'download_draw_offset', value: 3}, {key: 'streaming_judge_offset', value: -4},
                  {key: 'download_judge_offset', value: 5}, {key: 'marker', value: 48},
                  {key: 'touch_range', value: 6}, {key: 'combo_visibility', value: 1}]})",
     .contents = R"({SettingBgm: 'B', JudgeErrors: 8, DrawOffsetStreaming: 2, DrawOffsetDownload: 3,
                     JudgeOffsetStreaming: -4, JudgeOffsetDownload: 5, Marker: 48, TouchRange: 6, ComboCount: 1})",
     .failure = "{}", .rules = {{"setting_info_list", Needed}},
     .variants = {{"}]", "}, {key: 'touch_range', value: 7}]", "TouchRange: 6", "TouchRange: 7"},
                  {"'marker'", "'Marker'", "Marker: 48, ", ""}}},
    {.command = "user.SetSettings",
     .call = [] {
         // ComboCount is not named and so is 0, and the params expect combo_visibility 0: an
         // option at its default is sent all the same. SettingBgm is set to 'B', yet no pair is
         // expected for it. Visibility::Invisible goes out as the number 1. The pairs form an
         // array, in which order counts, so the params follow the order of ForEachOption and not
         // that of these fields.
         return User::SetSettings({.JudgeOffsetStreaming = -4, .JudgeOffsetDownload = 5, .DrawOffsetStreaming = 2,
                                   .DrawOffsetDownload = 3, .Marker = 48, .TouchRange = 6, .SettingBgm = "B",
                                   .JudgeErrors = Visibility::Invisible});
     },
     .params = R"({setting_list: [
                   {key: 'streaming_draw_offset', value: 2}, {key: 'download_draw_offset', value: 3},
                   {key: 'streaming_judge_offset', value: -4}, {key: 'download_judge_offset', value: 5},
                   {key: 'combo_visibility', value: 0}, {key: 'marker', value: 48},
                   {key: 'touch_range', value: 6}, {key: 'judge_errors_visibility', value: 1}]})"},
    {.command = "user.GetMatchingSettings", .call = User::GetMatchingSettings,
     .reply = "{matching_setting_info_list: [{key: 'user_status_setting', value: 1}]}",
     .contents = "{DisclosureStatus: 1}", .failure = "{}", .rules = {{"matching_setting_info_list", Needed}}},
    {.command = "user.SetMatchingSettings", .call = [] { return User::SetMatchingSettings({1}); },
     .params = "{matching_setting_list: [{key: 'user_status_setting', value: 1}]}"},

    // User: login bonuses and past plays
    {.command = "user.GetLoginBonusInfo", .call = User::GetLoginBonusInfo,
     .reply = R"({login_bonus_info_list: [{login_bonus_id: 1, login_bonus_title: 'T', design_path: 'D',
                  login_bonus_detail: [{detail_id: 2, item_id: 3, num: 4}], start_date: 1001, end_date: 1002}]})",
     .contents = R"([{Identifier: 1, Title: 'T', DesignPath: 'D', Items: [{Identifier: 2, ItemId: 3, ItemCount: 4}],
                      BeginDateTime: '@1001', EndDateTime: '@1002'}])",
     .failure = "[]", .rules = {{"login_bonus_info_list", Needed}, {"login_bonus_detail", Strict}}},
    {.command = "user.CheckLoginBonus", .call = User::CheckLoginBonus,
     .reply = "{login_bonus_get_flg: 1}", .contents = "true", .failure = "false",
     .rules = {{"login_bonus_get_flg", IsOne}}},
    {.command = "user.SetLoginBonus", .call = User::SetLoginBonus,
     .reply = "{step_list: [{login_bonus_id: 1, step: 2}]}", .contents = "[{Identifier: 1, ItemId: 2}]",
     .rules = {{"step_list", Needed}}},
    {.command = "user.GetRecitalIdList", .call = User::GetRecitalIdList,
     .reply = "{recital_id_list: [" + kLooseGuid + ", '', 12]}", .contents = "[" + kLooseGuid + ", '12']",
     .failure = "[]", .rules = {{"recital_id_list", Needed}}},
    {.command = "user.GetRecitalDataList",
     .call = [] { return User::GetRecitalDataList(std::vector{Session(), SerializableGuid("")}); },
     .params = "{recital_id_list: [{recital_id: " + kGuid + "}, {recital_id: ''}]}",
     .reply = "{recital_data_list: [{recital_id: 'AS-SENT', fumen_id: " + kLooseGuid + R"(, music_id: 7,
               basic_score: 800000, bonus_score: 50000, rating: 6, clear: true, combo: 321, fullcombo: true,
               play_date: 1001,
               judgements: [{note: 12, index: 1, lane: 9, timing: 5000, judge: 6, difference: 40, judge_point_timing: 5040}]}]})",
     .contents = "[{Session: 'AS-SENT', Fumen: " + kGuid + R"(, Music: 7, PlayDate: '@1001',
                  Result: {BasicScore: 800000, BonusScore: 50000, Rating: 6, IsClear: true, Combo: 321, IsFullCombo: true},
                  Judgements: [{Note: 12, PointIndex: 1, Lane: 9, Position: 5000,
                                Result: {Judgement: 6, JudgeError: 40, JudgePosition: 5040}}]}])",
     .failure = "[]", .rules = {{"recital_data_list", Needed}},
     .variants = {{kLooseGuid, "'no guid'", kGuid, kZeroGuid}, {"clear: true", "clear: false", "IsClear: true, ", ""}}},

    // Item, Level, Billing
    {.command = "item.GetItemInfo", .call = Item::GetItemInfo,
     .reply = R"({item_info_list: [{item_id: 5, name: 'N', comment: 'C', ability: 999, value: 10, accessibility: 1,
                  icon_path: 'I'}]})",
     .contents = "[{Identifier: 5, Name: 'N', Comment: 'C', Ability: 999, Value: 10, Accessibility: 1, IconPath: 'I'}]",
     .failure = "[]", .rules = {{"item_info_list", Needed}}},
    {.command = "item.GetExchangeInfo", .call = Item::GetExchangeInfo,
     .reply = R"({item_info_list: [{convert_id: 9, name: 'N', comment: 'C', accessibility: 1, icon_path: 'I',
                  cost: [{item_id: 1, count: 10}], converted: [{item_id: 3, count: 500}], limit_num: 5, rest_num: 4,
                  convert_kind: 2}]})",
     .contents = R"([{Identifier: 9, Name: 'N', Comment: 'C', Accessibility: true, IconPath: 'I',
                      Cost: [{Item: 1, Count: 10}], Contents: [{Item: 3, Count: 500}], WorkableCapacity: 5,
                      WorkableCount: 4, Method: 2}])",
     .failure = "[]", .rules = {{"item_info_list", Needed}, {"accessibility", IsOne}},
     .variants = {{"limit_num: 5", "limit_num: 0", "WorkableCapacity: 5,", ""},
                  {"limit_num: 5", "limit_num: 1", "WorkableCapacity: 5", "WorkableCapacity: 1"},
                  {"rest_num: 4", "rest_num: 0", "WorkableCount: 4", "WorkableCount: 0"},
                  {"rest_num: 4", "rest_num: -1", "WorkableCount: 4,", ""}}},
    {.command = "level.GetMsLevelInfo", .call = Level::GetMsLevelInfo,
     .reply = "{level_info_list: [{level: 2, required_exp: 200}, {level: 1, required_exp: 100}]}",
     .contents = "[{Level: 2, Experience: 200}, {Level: 1, Experience: 100}]", .failure = "[]",
     .rules = {{"level_info_list", Needed}}},
    {.command = "billing.BuyzBlockPack", .call = [] { return Billing::BuyzBlockPack(5, 300); },
     .params = "{pack_id: 5, price: 300}"},
    {.command = "billing.GetPurchasedPackList", .call = Billing::GetPurchasedPackList,
     .reply = "{purchased_pack_list: [7, 3]}", .contents = "[7, 3]", .rules = {{"purchased_pack_list", Needed | Pure}},
     .variants = {{"7, 3", "", "7, 3", ""}}},

    // Lab: one chart there and back
    {.command = "lab.UploadSeq",
     .call = [] {
         // The tap at 15 with the value 5 and the end at 1200 are expected as the two lines of
         // zcfData. Each line has three columns padded to 8 characters, numbers to the right and
         // the command to the left: 15 has six blanks before it and PLAY four behind it. Both
         // lines end with \r\n, the last one included.
         const FumenData chart = ChartBuilder(1200).Tap(15, 5).Build();
         // music_bar is expected to hold 120 numbers, all 0 but the second, which is 1 for the
         // single tap. The other UploadSeq case passes nullptr in place of a graph and expects an
         // empty music_bar. The graph is a named local because UploadSeq takes its address.
         const SequenceGraph graph(chart);
         // The reply holds four values: the id, the kind, the stamina and the priority. The rest
         // of the contents, such as Title, Author 'P1' and HasHoldNotes, comes from the spec given
         // here, even though hold and authorIdentifier are not among the params. quatable is sent
         // as copy_permit_flag 1, and TechnicalPattern as seq_kind 2. Without a
         // citedFumenIdentifier, null is sent for it, as the other case shows.
         return Lab::UploadSeq({.music = 7, .level = 9, .citedFumenIdentifier = "F0", .authorName = "Aoi",
                                .authorIdentifier = "P1", .hold = true, .title = "T", .comment = "C", .quatable = true,
                                .attribute = FumenAttribute::TechnicalPattern}, chart, &graph);
     },
     .params = R"({music_id: 7, level: 9, cited_fumen_id: 'F0', user_name: 'Aoi', seq_name: 'T', comment: 'C',
                   copy_permit_flag: 1, seq_kind: 2, zcfData: '      15,PLAY    ,       5\r\n    1200,END     ,       0\r\n',
                   music_bar: [0, 1)" + Repeat(", 0", 118) + "]}",
     .reply = "{edit_fumen_id: " + kLooseGuid + ", music_type: 103, use_stamina: 5, sort: 4}",
     .contents = "{Identifier: " + kLooseGuid + R"(, Kind: 103, Stamina: 5, DisplayPriority: 4, Music: 7, Level: '9',
                  HasHoldNotes: true, Quatable: true, Author: 'P1', AuthorName: 'Aoi', Title: 'T', Comment: 'C', Attribute: 2})"},
    {.command = "lab.UploadSeq", .call = [] { return Lab::UploadSeq({.hold = true}, ChartBuilder(9).Build(), nullptr); },
     .params = R"({music_id: 0, level: 0, cited_fumen_id: null, user_name: '', seq_name: '', comment: '',
                   copy_permit_flag: 0, seq_kind: 0, zcfData: '       9,END     ,       0\r\n', music_bar: []})",
     .reply = "{}", .contents = "{Level: '0', HasHoldNotes: true}"},
    {.command = "lab.DownloadSeq", .call = [] { return Lab::DownloadSeq("AS-ASKED"); },
     .params = "{fumen_id: 'AS-ASKED'}",
     .reply = R"({fumen_id: 'other', copy_permit_flag: true, music_id: 7, level: 105, music_type: 102, seq_name: 'T',
                  comment: 'C', long_notes_flg: 1, user_id: 'P2', user_name: 'Ren', use_stamina: 5, seq_kind: 2, sort: 4,
                  fumen_data: )" + kChartText + "}",
     .contents = R"({spec: {Identifier: 'AS-ASKED', Quatable: true, Level: '105/10', Kind: 102, Title: 'T', Comment: 'C',
                     HasHoldNotes: true, Author: 'P2', AuthorName: 'Ren', Stamina: 5, Attribute: 2, DisplayPriority: 4,
                     Music: 7}, sequence: 'end 900, tap 300, hold 600, sign 0, tempo 77'})",
     .failure = "{}", .rules = {{"fumen_id", Unread}, {"long_notes_flg", IsOne}, {"fumen_data", Vital}},
     .variants = {{"music_id: 7", "music_id: 8", "7}, sequence: 'end 900, tap 300, hold 600, sign 0, tempo 77'",
                   "8}, sequence: 'end 900, tap 300, hold 600, sign 0'"},
                  {"300,PLAY", "soon,PLAY", "", kFails}}},
    {.command = "lab.DeleteSeq", .call = [] { return Lab::DeleteSeq("F1"); }, .params = "{fumen_id: 'F1'}"},
    {.command = "lab.CountUpSoundPlay", .call = [] { return Lab::CountUpSoundPlay(7); }, .params = "{music_id: 7}"},

    // Lab: lists and votes
    {.command = "lab.GetRankSeqInfo",
     .call = [] { return Lab::GetRankSeqInfo(RankingCategory::FavoriteCount, DateRange::Weekly); },
     .params = "{rank: 4, term: 2}",
     .reply = "{fumen_rank_list: [{" + kLabEntry + ", count: 14, regist_date: 1002}]}",
     .contents = "[{" + kLabEntryRead + ", count: 14}]", .failure = "[]",
     .rules = WithChartFlags({{"fumen_rank_list", Needed}, {"regist_date", Unread}}),
     .variants = {{"eval_level: 90", "eval_level: 0", "90/10", "0/10"}, {"copy_permit_flag: 1", "copy_permit_flag: 0", "Quatable: true,", ""}}},
    {.command = "lab.SearchSeqInfo", .call = [] { return Lab::SearchSeqInfo(LabSearch::Level, "9", 100, 50); },
     .params = "{kind: 10000, value: '9', from: 100, count: 50}",
     .reply = "{hit_count: 230, fumen_list: [{" + kLabEntry + "}]}",
     .contents = "{HitCount: 230, Contents: [{" + kLabEntryRead + "}]}", .failure = "{}",
     .rules = WithChartFlags({{"fumen_list", Needed}})},
    {.command = "lab.GetSeqMusic", .call = [] { return Lab::GetSeqMusic(7); },
     .params = "{music_id: 7}",
     .reply = "{fumen_rank_list: [{" + kLabEntry + "}]}", .contents = "[{" + kLabEntryRead + "}]", .failure = "[]",
     .rules = WithChartFlags({{"fumen_rank_list", Needed}})},
    {.command = "lab.GetFumenData", .call = [] { return Lab::GetFumenData("P3"); },
     .params = "{player_id: 'P3'}",
     .reply = R"({player_id: 'P4', user_name: 'Sora', total_download_cnt: 21, total_like_cnt: 22, total_play_cnt: 23,
                  upload_cnt: 24, fumen_list: [{)" + kLabEntry + "}]}",
     .contents = R"({Author: 'P4', AuthorName: 'Sora', DownloadCount: 21, FavoriteCount: 22, PlayCount: 23,
                     UploadCount: 24, FumenList: [{)" + kLabEntryRead + "}]}",
     .rules = WithChartFlags({{"fumen_list", Needed | Whole}})},
    {.command = "lab.GetRecommendSeqRanking", .call = [] { return Lab::GetRecommendSeqRanking(7); },
     .params = "{music_id: 7}",
     .reply = "{fumen_list: [{" + kChart + ", like_cnt: 12}]}", .contents = "[{spec: {" + kChartRead + "}, likes: 12}]",
     .failure = "[]", .rules = WithChartFlags({{"fumen_list", Needed}})},
    {.command = "lab.GetMyList", .call = Lab::GetMyList,
     .reply = "{mylist: [{" + kChart + ", regist_date: 1002}]}", .contents = "[{" + kChartRead + ", RegistDate: '@1002'}]",
     .failure = "[]", .rules = WithChartFlags({{"mylist", Needed}})},
    {.command = "lab.GetSeqInfo", .call = [] { return Lab::GetSeqInfo("F1"); },
     .params = "{fumen_id: 'F1'}",
     .reply = "{fumen_list: {" + kEvaluation + "}}", .contents = kEvaluationRead, .rules = {{"fumen_list", Needed}}},
    {.command = "lab.LikeSeq", .call = [] { return Lab::LikeSeq("F1"); }, .params = "{fumen_id: 'F1'}"},
    {.command = "lab.CheckLikeSeq", .call = [] { return Lab::CheckLikeSeq("F1"); },
     .params = "{fumen_id: 'F1'}", .reply = "{like: 2}", .contents = "2", .failure = "0"},
    {.command = "lab.EvalLevelSeq", .call = [] { return Lab::EvalLevelSeq("F1", 90); },
     .params = "{fumen_id: 'F1', level: 90}"},
    {.command = "lab.CheckEvelLevelSeq", .call = [] { return Lab::CheckEvalLevelSeq("F1"); },
     .params = "{fumen_id: 'F1'}", .reply = "{eval_level: 90}", .contents = "90", .failure = "0"},
    {.command = "lab.SetMyList", .call = [] { return Lab::SetMyList("F1"); }, .params = "{fumen_id: 'F1'}"},
    {.command = "lab.DeleteMyList", .call = [] { return Lab::DeleteMyList("F1"); }, .params = "{fumen_id: 'F1'}"},

    // Festival
    {.command = "festival.GetFestivalList",
     .call = [] { return ReadEach(Festival::GetFestivalList(), Zentile::Festival::Content::Read); },
     .reply = R"({festival_list: [{festival_id: 5, festival_kind: 1, title: 'T', comments: 'C', banner_path: 'B',
                  festival_status: 2, start_date: 1001, end_date: 1002}]})",
     .contents = R"([{Identifier: 5, FestivalKind: 1, Title: 'T', Comments: 'C', BannerPath: 'B', HoldStatus: 2,
                      BeginDateTime: '@1001', EndDateTime: '@1002'}])",
     .failure = "[]", .rules = {{"festival_list", Whole}}, .variants = {{"start_date: 1001,", "", "@1001", "@0"}}},
    {.command = "festival.FumenCreateGetDetails", .call = [] { return ReadEach(Festival::FumenCreateGetDetails(), ReadDetail); },
     .reply = "{fumne_festival_data: [{music_list: [{music_id: 7}], entry: 1}]}",
     .contents = "[{TargetMusics: [7], IsEntry: true}]", .failure = "[]",
     .rules = {{"fumne_festival_data", Needed | Pure}, {"music_list", Vital | Whole}, {"entry", Positive}}},
    {.command = "festival.FumenCreateEntry", .call = [] { return Festival::EntryFumenCreateFestival(5); },
     .params = "{festival_id: 5}"},

    // Store, Gacha
    {.command = "music.GetPackInfo", .call = Store::GetPackInfo,
     .params = "{platform: 2}",
     .reply = R"({pack_info: {pack_info_list: [{pack_id: 5, pack_name: 'N', disp_pack_name: 'D', category: [7, 2],
                  new_flag: 1, comment: 'C', short_comment: 'S', pack_small_jacket: 'SJ', pack_big_jacket: 'BJ',
                  copyright: 'R', order_rank: 4, artist_url: 'U', artist_url_label: 'L', recommended_pack: [6],
                  price: 300, zblock_flg: 3, jacket_disable: 1,
                  music_list: [{music_id: 8, fumen_list: [)" + kLooseGuid + ", '']}, {music_id: 9, fumen_list: ['x']}]}]}}",
     .contents = R"([{Identifier: 5, Name: 'N', DispName: 'D', Categories: [7, 2], IsNew: true, Comment: 'C',
                      ShortComment: 'S', SmallJacketPath: 'SJ', JacketPath: 'BJ', Copyright: 'R', OrderRank: 4,
                      ArtistLinker: 'U', ArtistLinkerLabel: 'L', Recommends: [6], Price: 300, BuyZBlockType: 3,
                      JacketDisable: true, Musics: [8, 9], Fumens: [)" + kGuid + ", '', " + kZeroGuid + "]}]",
     .failure = "[]",
     .rules = {{"pack_info", Needed}, {"pack_info_list", Needed}, {"category", Pure}, {"recommended_pack", Pure},
               {"fumen_list", Whole}, {"new_flag", IsOne}, {"jacket_disable", IsOne}},
     .variants = {{"new_flag: 1", "new_flag: 0", "IsNew: true,", ""}}},
    {.command = "music.GetBannerInfo", .call = Store::GetBannerInfo, .reply = "{banner_list: [1]}"},
    {.command = "gacha.GachaList", .call = Gacha::GachaList,
     .reply = R"({gacha_info_list: [{gacha_id: 5, name: 'N', disp_name: 'D', comment: 'C', music_list: [8, 7],
                  gacha_small_jacket: 'SJ', gacha_big_jacket: 'BJ', gacha_1_price: 100, gacha_10_price: 900,
                  gacha_1_flg: 1, gacha_10_flg: 2, accessibility: 3, playable_date: 1001}]})",
     .contents = R"([{Identifier: 5, Name: 'N', DispName: 'D', Comment: 'C', MusicList: [8, 7], SmallJacketPath: 'SJ',
                      JacketPath: 'BJ', SinglePrice: 100, DecuplePrice: 900, SingleExecutable: 1, DecupleExecutable: 2,
                      Accessibility: 3, PlayableDate: '@1001'}])",
     .failure = "[]", .rules = {{"gacha_info_list", Needed | Whole}, {"music_list", Pure}}},
    {.command = "gacha.CheckCoin", .call = [] { return Gacha::CheckCoin(5, GachaType::Ten); },
     .params = "{gacha_id: 5, buy_gacha_type: 2}",
     .reply = "{need_coin: 900, not_enough_flg: 1, convert_count: 2, convert_list: {cost_num: 10, convert_num: 500}}",
     .contents = "{NeedCoin: 900, NotEnoughCoin: true, ConvertCount: 2, CostNum: 10, ConvertNum: 500}",
     .rules = {{"need_coin", Strict}, {"not_enough_flg", Strict | IsOne}, {"convert_count", Strict},
               {"convert_list", Strict | Needed}}},
    {.command = "gacha.Exec", .call = [] { return Gacha::Execute(5, GachaConsideration::TenTicket, GachaType::Ten); },
     .params = "{gacha_id: 5, type: 3, buy_gacha_type: 2}",
     .reply = R"({result: {reward_list: [{music_id: 7, music_type: 'ext'}, {music_id: 8, music_type: 'bsc'},
                                         {music_id: 9, music_type: 'adv'}]}})",
     .contents = "[{music: 7, difficulty: 2}, {music: 8}, {music: 9, difficulty: 1}]", .failure = "[]",
     .rules = {{"result", Needed}, {"reward_list", Needed}, {"music_type", Vital}},
     .variants = {{"'ext'", "'EXT'", "", kFails}}},
    {.command = "gacha.UsePickupGachaTicket", .call = [] { return Gacha::UsePickupGachaTicket(5, 7, PlayDifficulty::Extreme); },
     .params = "{gacha_id: 5, music_id: 7, music_type: 3}"},
    {.command = "gacha.UsePickupGachaTicket", .call = [] { return Gacha::UsePickupGachaTicket(5, 7, PlayDifficulty::Advance); },
     .params = "{gacha_id: 5, music_id: 7, music_type: 2}"},
    {.command = "gacha.UsePickupGachaTicket", .call = [] { return Gacha::UsePickupGachaTicket(5, 7, PlayDifficulty{3}); },
     .params = "{gacha_id: 5, music_id: 7, music_type: 1}"},

    // Stage
    {.command = "stage.StartStage", .call = [] { return Stage::StartStage(7, "F1", PlayEntryMode::Tutorial); },
     .params = "{music_id: 7, fumen_id: 'F1', game_mode: 2}",
     .reply = "{recital_id: 'AS-SENT'}", .contents = "'AS-SENT'", .failure = "''"},
    {.command = "stage.StartMultiStage", .call = [] { return Stage::StartMultiStage(7, "F1", "R1", PlayEntryMode::Free); },
     .params = "{music_id: 7, fumen_id: 'F1', room_id: 'R1', game_mode: 1}",
     .reply = "{recital_id: 'AS-SENT'}", .contents = "'AS-SENT'", .failure = "''"},
    {.command = "stage.StartRandomMultiStage", .call = [] { return Stage::StartRandomMultiStage(7, "F1", "R1"); },
     .params = "{music_id: 7, fumen_id: 'F1', room_id: 'R1'}",
     .reply = "{recital_id: 'AS-SENT'}", .contents = "'AS-SENT'", .failure = "''"},
    {.command = "stage.Result", .call = [] { return SubmitPlay(Stage::Result); },
     .params = kPlay, .reply = "{" + kReward + "}", .contents = "{" + kRewardRead + ", ItemDrops: " + kBoxesRead + "}",
     .rules = kRewardFlags},
    {.command = "stage.ResultMulti", .call = [] { return SubmitPlay(Stage::ResultMulti); },
     .params = kPlay, .reply = "{" + kReward + ", multi_reward_list: [{id: 3, count: 40, grade: 5}]}",
     .contents = "{" + kRewardRead + ", Rewards: " + kBoxesRead +
                 ", CooperationBonusRewards: [{AcquisitionPacket: {Item: 3, Count: 40}, Rarity: 5}]}",
     .rules = kRewardFlags},
    {.command = "stage.UseSkipTicket", .call = [] { return Stage::UseSkipTicket(7, "F1"); },
     .params = "{music_id: 7, fumen_id: 'F1'}",
     .reply = "{" + kReward + "}", .contents = "{" + kRewardRead + ", ItemDrops: " + kBoxesRead + "}",
     .rules = kRewardFlags},
    {.command = "stage.Cancel", .call = [] { return Stage::Cancel(SerializableGuid("no guid")); },
     .params = "{recital_id: " + kZeroGuid + "}"},
    {.command = "stage.GetUnfinishedStage", .call = Stage::GetUnfinishedStage,
     .params = "{player_id: 'P1', device_id: 'D1'}",
     .reply = "{continue_flg: 1, recital_id: 'AS-SENT', game_mode: 3, " + kChart + "}",
     .contents = "{continuable: true, session: 'AS-SENT', entryMode: 3, fumen: {" + kChartRead + "}}", .failure = "{}",
     .rules = WithChartFlags({{"continue_flg", IsOne}})},
    {.command = "stage.SetReview", .call = [] { return Stage::SetReview(Stage::ReviewKind::Contact); },
     .params = "{push_kind: 2}"},

    // Matching
    {.command = "matching.CreateFriendRoom", .call = [] { return Matching::CreateFriendRoom(7, "F1"); },
     .params = "{music_id: 7, fumen_id: 'F1'}",
     .reply = "{" + kRoom + "}", .contents = "{" + kRoomRead + ", Identifier: 'R1'}", .rules = {{"container_port", Unread}}},
    {.command = "matching.JoinFriendRoom", .call = [] { return Matching::JoinFriendRoom("R9", 7); },
     .params = "{room_id: 'R9', music_id: 7}",
     .reply = "{" + kRoom + "}", .contents = "{" + kRoomRead + ", Identifier: 'R9'}",
     .rules = {{"container_port", Unread}, {"room_id", Unread}}},
    {.command = "matching.JoinRandomRoom", .call = [] { return Matching::JoinRandomRoom(7); },
     .params = "{music_id: 7}",
     .reply = "{" + kRoom + "}", .contents = "{" + kRoomRead + ", Identifier: 'R1'}", .rules = {{"container_port", Unread}}},
    {.command = "matching.JoinMusicRandomRoom", .call = [] { return Matching::JoinMusicRandomRoom(4); },
     .params = "{music_type: 4}",
     .reply = "{" + kRoom + ", fumen_id: 'F1', music_id: 7}",
     .contents = "{Room: {" + kRoomRead + ", Identifier: 'R1'}, Fumen: 'F1', Music: 7}", .rules = {{"container_port", Unread}}},
    {.command = "matching.GetRandomMatchingInfo", .call = Matching::GetRandomMatchingInfo,
     .reply = "{random_matching_info: [{random_matching_id: 4, random_matching_contents: 'T', use_stamina: 5}]}",
     .contents = "[{Identifier: 4, Title: 'T', ConsumedStamina: 5}]", .rules = {{"random_matching_info", Needed}}},

    // Video
    {.command = "video.CheckVideoTerm", .call = [] { return Video::CheckVideoTerm({}); },
     .params = "{target_data: null}",
     .reply = "{'1': {kind: 3, disp_flg: 1}}", .contents = "{IsValidFreePlay: true}", .failure = "{}",
     .rules = {{"disp_flg", IsOne}},
     .variants = {{"kind: 3", "kind: 1", "FreePlay", "Recovery"},
                  {"'1'", "' +12 '"},
                  {"'1'", "'-1'"},
                  {"'1'", "status", "IsValidFreePlay: true", ""},
                  {"'1'", "'2147483648'", "IsValidFreePlay: true", ""},
                  {"}}", "}, '2': {kind: 3, disp_flg: 0}}", "", kFails}}},
    {.command = "video.CheckVideoTerm", .call = [] { return Video::CheckVideoTerm(Session()); },
     .params = "{target_data: " + kGuid + "}",
     .reply = "{'0': {kind: 2, disp_flg: 1}, '1': {kind: 1, disp_flg: 1}}",
     .contents = "{IsValidPromoteReward: true, IsValidRecovery: true}", .failure = "{}"},
    {.command = "video.GetChanceTimeBonus", .call = Video::GetRecoveryStaminaBonus,
     .params = "{kind: 1, target_data: ''}", .reply = "{recovery_stamina: 9}", .contents = "9", .failure = "0"},
    {.command = "video.GetChanceTimeBonus", .call = [] { return Video::GetRewardsBonus(Session()); },
     .params = "{kind: 2, target_data: " + kGuid + "}"},
    {.command = "video.GetChanceTimeBonus", .call = [] { return Video::GetFreePlayBonus("F1"); },
     .params = "{kind: 3, target_data: 'F1'}", .reply = "{recital_id: 'AS-SENT'}", .contents = "'AS-SENT'", .failure = "''"},
    {.command = "video.GetAdList", .call = [] { return Video::GetAdList(AdvertiseMode::LockPlay); },
     .params = "{ad_kind: 102}",
     .reply = "{ad_identifier: 'unit', ad_url: 'movie'}", .contents = "{Mode: 102, AdmobIdentifier: 'unit', EnterpriseSource: 'movie'}"},
    {.command = "video.GetVideoURL", .call = [] { return Video::GetVideoURL(5); },
     .params = "{video_id: 'samples'}",
     .reply = "{signedManifesto: 'M', token: 'K'}", .contents = "{signedManifesto: 'M', token: 'K'}", .failure = "{}"},

    // Mission
    {.command = "mission.GetMissionInfo", .call = Mission::GetMissionInfo,
     .reply = R"({mission_list: [{id: 9, group_id: 8, title: 'T', comment: 'C', progress: 6, quota: 7, status: 1,
                                  tag_type: 2, reward_list: [{reward_kind: 3, reward: 50}]}],
                  tag_list: [{tag_type: 2, changed: 1}],
                  event_list: [{group_id: 8, banner_id: 4, start_date: 1001, end_date: -1}]})",
     .contents = R"({missions: [{Identifier: 9, GroupId: 8, Title: 'T', Comment: 'C', Progress: 6, Quota: 7, Status: 1,
                                 TagType: 2, Rewards: [{ItemId: 3, Count: 50}]}],
                     tagInfos: [{Identifier: 2, IsChanged: true}],
                     eventInfos: [{Identifier: 8, BannerId: 4, BeginDateTime: '@1001', EndDateTime: '@-1'}]})",
     .failure = "{}", .rules = {{"reward_list", Whole}, {"changed", NotZero}}},
    {.command = "mission.ChangeTagInfo",
     .call = [] {
         // Event is sent as tag_type 2 and Daily as 1, in the order given here and not sorted by
         // number. The second tag shows that one without a change is sent as well, and that the
         // flag goes out as 1 or 0 and not as a boolean.
         const MissionTagSpecification tags[] = {{MissionTagType::Event, true}, {MissionTagType::Daily, false}};
         // The array is a local of this lambda, so the tags have to be read before the call
         // returns, as with the point in SubmitPlay.
         return Mission::ChangeTagInfo(tags);
     },
     .params = "{tag_list: [{tag_type: 2, changed: 1}, {tag_type: 1, changed: 0}]}"},
    {.command = "mission.ReceiveMissionReward", .call = [] { return Mission::ReceiveMissionReward(std::vector{9, 4}); },
     .params = "{id_list: [{mission_id: 9}, {mission_id: 4}]}", .reply = "{description: 'D'}", .contents = "'D'", .failure = "''"},
    {.command = "mission.ReceiveMissionReward", .call = [] { return Mission::ReceiveMissionReward(9); },
     .params = "{id_list: [{mission_id: 9}]}", .reply = "{description: 'D'}", .contents = "'D'", .failure = "''"},

    // Music
    {.command = "music.GetMusicInfo", .call = Music::GetMusicInfo,
     .reply = R"({music_info: {music_info_list: [{music_id: 70, title: 'T', title_kana: 'TK', artist: 'A', artist_kana: 'AK',
                  genre: [7, 2, 7], bpm: [120, 180], music_release: 1, edit_release: 3, edit_pack_release: 4,
                  bsc_release: 5, adv_release: 6, ext_release: 7, music_disable: 8, play_capability: 2,
                  playable_date: 1001, start_date: 1002, end_date: 1003, copyright: 'R', big_jacket: 'BJ',
                  small_jacket: 'SJ', disp_title: 'DT', disp_artist: 'DA', sound: 'S', preview_sound: 'PS',
                  streaming_kind: 9, disp_plimvaro: 1, jacket_disable: 1}]}})",
     .contents = R"([{Identifier: 70, Name: 'T', NameKana: 'TK', Artist: 'A', ArtistKana: 'AK', Categories: [7, 2, 7],
                      Bpm: {Min: 120, Max: 180}, MusicAccessibility: 1, EditAccessibility: 3, EditStoreAccessibility: 4,
                      FumenAccessibility: {Basic: 5, Advance: 6, Extreme: 7}, Disable: 8, PlayCapability: 2,
                      AcquiredDate: '@1001', OpenDate: '@1002', CloseDate: '@1003', Copyright: 'R', JacketPath: 'BJ',
                      PreviewJacketPath: 'SJ', DisplayOrientedTitle: 'DT', DisplayOrientedArtist: 'DA', SoundPath: 'S',
                      PreviewSoundPath: 'PS', SoundSourceMethod: 9}])",
     .failure = "[]",
     .rules = {{"music_info", Needed}, {"music_info_list", Needed}, {"genre", Vital | Pure}, {"bpm", Vital | Pure},
               {"disp_plimvaro", IsOne}, {"jacket_disable", Unread}},
     .variants = {{"[120, 180]", "[120]", "180", "120"},
                  {"[120, 180]", "[120, 180, 200]"},
                  {"[120, 180]", "[]", "", kFails},
                  {"[120, 180]", "[120.5]", "", kFails},
                  {"[7, 2, 7]", "[]", "Categories: [7, 2, 7],", ""},
                  {"disp_plimvaro: 1", "disp_plimvaro: 0", "}]", ", ExternalAdvertiseService: 1}]"}}},
    {.command = "music.GetFumenInfo", .call = Music::GetFumenInfo,
     .reply = "{fumen_info: {fumen_info_list: [{fumen_id: " + kLooseGuid + R"(, music_id: 7, level: 100, kind: 3,
               long_flag: true, quatable: true, player_id: 'P2', player_name: 'Ren', title: 'T', comment: 'C',
               use_stamina: 5, sort: 4, seq_kind: 2}]}})",
     .contents = "[{Identifier: " + kGuid + R"(, Music: 7, Level: '100/10', Kind: 3, HasHoldNotes: true, Quatable: true,
                  Author: 'P2', AuthorName: 'Ren', Title: 'T', Comment: 'C', Stamina: 5, DisplayPriority: 4, Attribute: 2}])",
     .failure = "[]", .rules = {{"fumen_info", Needed}, {"fumen_info_list", Needed}},
     .variants = {{kLooseGuid, "'../x'", kGuid, kZeroGuid},
                  {kLooseGuid, "''", "Identifier: " + kGuid + ",", ""},
                  {"long_flag: true", "long_flag: false", "HasHoldNotes: true,", ""}}},
    {.command = "music.GetOfficialFumenData", .call = [] { return Music::GetOfficialFumenData("F1"); },
     .params = "{fumen_id: 'F1'}",
     .reply = "{official_fumen_data: " + kChartText + "}", .contents = "'end 900, tap 300, hold 600, sign 0, tempo 10'",
     .rules = {{"official_fumen_data", Vital}}, .variants = {{"300,PLAY", "soon,PLAY", "", kFails}}},
    {.command = "music.GetEditSourceInfo", .call = Music::GetEditSourceInfo,
     .reply = "{edit_source_info: {edit_source_info_list: [{fumen_id: " + kLooseGuid + ", music_id: 7, kind: 100}]}}",
     .contents = "[{Identifier: " + kLooseGuid + ", Music: 7, Kind: 100}]", .failure = "[]",
     .rules = {{"edit_source_info", Needed}, {"edit_source_info_list", Needed}}},
    {.command = "music.GetHeadlineList", .call = Music::GetHeadlineList,
     .reply = "{headline_info_list: [{headline_id: 5, headline_name: 'N', gacha_id_list: [8, 7], recommended_flg: 1}]}",
     .contents = "[{Identifier: 5, Name: 'N', Albums: [8, 7], IsRecommend: true}]", .failure = "[]",
     .rules = {{"headline_info_list", Needed | Pure}, {"gacha_id_list", Vital | Pure}, {"recommended_flg", IsOne}}},
    {.command = "music.GetMusicResourceCatalog", .call = Music::GetMusicResourceCatalog,
     .reply = R"({records: [{music_id: 7, playable_resource_size: 5000000001, playable_resource_hash: 'H1',
                             preview_resource_size: 5000000002, preview_resource_hash: 'H2'}]})",
     .contents = R"([{Identifier: 7, PlayableSize: 5000000001, PlayableResourceHash: 'H1', PreviewSize: 5000000002,
                      PreviewResourceHash: 'H2'}])",
     .failure = "[]", .rules = {{"records", Needed}}},
    {.command = "music.GetMusicPlayerInfo", .call = Music::GetMusicPlayerInfo,
     .reply = R"({music_player_info: {music_player_info_list: [
                  {album_id: 1, album_title: 'AT', album_title_kana: 'ATK', disp_album_title: 'DAT', big_jacket: 'BJ',
                   small_jacket: 'SJ',
                   music_list: [{music_id: 5, music_title: 'T', music_title_kana: 'TK', disp_music_title: 'DT',
                                 artist: 'A', artist_kana: 'AK', disp_artist: 'DA', sound: 'S', genre: 7}]},
                  {album_id: 2, music_list: [{music_id: 6}, {music_id: 5}]}]}})",
     .contents = R"({albums: [{Identifier: 1, Title: 'AT', TitleKana: 'ATK', DisplayOrientedTitle: 'DAT', JacketPath: 'BJ',
                               SmallJacketPath: 'SJ', MusicList: [5]},
                              {Identifier: 2, MusicList: [6, 5]}],
                     tracks: [{Identifier: 5, Title: 'T', TitleKana: 'TK', DisplayOrientedTitle: 'DT', Artists: 'A',
                               ArtistsKana: 'AK', DisplayOrientedArtist: 'DA', DataPath: 'S', Genre: 7},
                              {Identifier: 6}, {Identifier: 5}]})",
     .failure = "{}",
     .rules = {{"music_player_info", Needed}, {"music_player_info_list", Needed | Whole}, {"music_list", Whole}}},
    {.command = "music.CheckMusicPlayerStatus", .call = Music::CheckMusicPlayerStatus,
     .reply = "{status: 1, days: 30}", .contents = "{status: 1, days: 30}", .failure = "{}"},
    {.command = "music.GetMusicURLNew", .call = [] { return Music::GetMusicURL(7, Music::SoundKind::Preview); },
     .params = "{music_id: 7, sound_kind: 1, platform: 2}",
     .reply = "{signedManiURL: 'U', token: 'K'}", .contents = "{signedManiURL: 'U', token: 'K'}", .failure = "{}"},

    // Friend
    {.command = "user.GetFriendList", .call = Friend::GetFriendList,
     .reply = R"({friend_cnt_limit: 30, apply_cnt_limit: 20, unapproved_cnt_limit: 10,
                  friend_list: [{friend_player_id: 'P2', friend_name: 'Ren', friend_lv: 3, friend_status: 2,
                                 matching_room_id: 'R1', matching_music_id: 7, new_flg: 1}],
                  apply_list: [{apply_player_id: 'P3', apply_name: 'Sora', apply_lv: 4, expires_date: 1001}],
                  unapproved_list: [{unapproved_player_id: 'P4', unapproved_name: 'Yui', unapproved_lv: 5,
                                     unapproved_new_flg: 1, expires_date: 1002}]})",
     .contents = R"({FriendCapcity: 30, RequestCapacity: 20, ReceivedCapacity: 10,
                     Friends: [{Identifier: 'P2', Name: 'Ren', Level: 3, Status: 2, roomId: 'R1', music: {Identifier: 7},
                                NewFriendFlag: true}],
                     ApplyingFriends: [{Identifier: 'P3', Name: 'Sora', Level: 4, ExpireDate: '@1001'}],
                     WaitingFriends: [{Identifier: 'P4', Name: 'Yui', Level: 5, IsNotRead: true, ExpireDate: '@1002'}]})",
     .rules = {{"new_flg", NotZero}, {"unapproved_new_flg", NotZero}}},
    {.command = "user.SearchPlayerData", .call = [] { return Friend::SearchFriendId("P3"); },
     .params = "{req_player_id: 'P3'}",
     .reply = "{friend_player_id: 'P4', friend_name: 'Yui', friend_lv: 5, expires_date: 1001}",
     .contents = "{Identifier: 'P4', Name: 'Yui', Level: 5, ExpireDate: '@0'}", .rules = {{"expires_date", Unread}}},
    {.command = "user.RequestFriend", .call = [] { return Friend::FollowRequest("P3"); }, .params = "{req_friend_player_id: 'P3'}"},
    {.command = "user.CancelFriendRequest", .call = [] { return Friend::CancelRequest("P3"); }, .params = "{req_friend_player_id: 'P3'}"},
    {.command = "user.DelFriend", .call = [] { return Friend::Unfollow("P3"); }, .params = "{del_friend_player_id: 'P3'}"},
    {.command = "user.AllowFriend", .call = [] { return Friend::PermitFriend("P3"); },
     .params = "{req_friend_player_id: 'P3', response_flg: 1}"},
    {.command = "user.AllowFriend", .call = [] { return Friend::RejectFriend("P3"); },
     .params = "{req_friend_player_id: 'P3', response_flg: 2}"},
    {.command = "user.UpdateUnapprovedList", .call = [] { return Friend::ReadWaitingFriendInfo("P3"); },
     .params = "{req_friend_player_id: 'P3'}"},
    {.command = "user.UpdateFriendNewFlg", .call = [] { return Friend::UpdateFriendNewFlg("P3"); },
     .params = "{req_friend_player_id: 'P3'}"},

    // Present, News, Message
    {.command = "present.GetPresentBoxStatus", .call = Present::GetPresentBoxStatus,
     .reply = "{" + kBox + ", " + kHistory + "}", .contents = "{box: " + kBoxRead + ", history: " + kHistoryRead + "}",
     .failure = "{}", .rules = {{"present_list", Needed}, {"receive_list", Needed}}},
    {.command = "present.GetPresentList", .call = Present::GetPresentList,
     .reply = "{" + kBox + "}", .contents = kBoxRead, .failure = "[]", .rules = {{"present_list", Needed}}},
    {.command = "present.GetHistory", .call = Present::GetHistory,
     .reply = "{" + kHistory + "}", .contents = kHistoryRead, .failure = "[]", .rules = {{"receive_list", Needed}}},
    {.command = "present.ReceivePresent", .call = [] { return Present::ReceivePresent(9); },
     .params = "{present_id_list: [{present_id: 9}]}", .reply = "{description: 'D'}", .contents = "'D'", .failure = "''"},
    {.command = "present.ReceivePresent", .call = [] { return Present::ReceivePresent(std::vector<int>()); },
     .params = "{present_id_list: []}", .reply = "{description: 'D'}", .contents = "'D'", .failure = "''"},
    {.command = "news.GetNewsInfo", .call = News::GetNewsInfo,
     .reply = R"({news_info_list: [{id: 5, title: 'T', start_date: '1970-01-02 09:00:00', news_file_path: 'P', category: 6,
                                    view_flg: 1, icon_path: 'I', pick_up_flg: 2}]})",
     .contents = "[{Identifier: 5, Title: 'T', Date: '@86400', Link: 'P', Category: 6, Browsed: 1, CategoryIconPath: 'I', Pickup: 2}]",
     .failure = "[]", .rules = {{"news_info_list", Needed}, {"start_date", Vital}},
     .variants = {{"09:00:00", "01:00:00+01:00", "@86400", "@86400+3600"}, {"1970-01-02", "01/02/1970", "", kFails}}},
    {.command = "news.BrowsedNews", .call = [] { return News::ReceiveNews(std::vector{9, 4}); },
     .params = "{id_list: [{id: 9}, {id: 4}]}", .reply = "{description: 'D'}", .contents = "'D'", .failure = "''"},
    {.command = "message.GetMessageList", .call = Message::GetMessageList,
     .reply = "{message_list: [{message_id: 5, type: 2, status: 1, title: 'T', message: 'M'}]}",
     .contents = "[{Identifier: 5, Type: 2, Status: 1, Title: 'T', Message: 'M'}]", .failure = "[]",
     .rules = {{"message_list", Strict | Needed | Whole}}},
    {.command = "message.SetRead", .call = [] { return Message::SetRead(5); },
     .params = "{message_id: 5}", .reply = "{description: 'D'}", .failure = "''"},
};

}  // namespace

// The way from other files to kCases, which the unnamed namespace hides. It gives a const
// reference and copies nothing, so a caller may keep it until the program ends but cannot change a
// case through it. The list is built along with the other variables of its source file, and the
// language fixes no order between source files, so an initialiser elsewhere must not count on
// finding it filled.
const std::vector<Case>& Cases() {
    return kCases;
}

}  // namespace Zentile::GameRequest::Golden
// clang-format on
