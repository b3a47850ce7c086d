/*
 * Exercises the friend page from both sides: the player acts through the screen, and the other
 * players act through their own sessions on the same service. Searches, requests, acceptance,
 * removal and the privacy setting are each checked on the page and in the service's data or its
 * list of commands. Scripts then refuse commands, leave them unanswered or lose their replies. The
 * last two differ in what the service has done: after a lost reply the change has taken place, and
 * the page must tell it as done.
 */
#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

#include "net/api/Friend.h"
#include "records/player/PlayConfigProperty.h"
#include "scenes/menu/friends/FriendPanel.h"
#include "scenes/menu/friends/FriendSearchPopup.h"
#include "scenes/menu/testing/MenuRig.h"
#include "server/Search.h"
#include "startup/testing/Outage.h"

namespace Zentile::Testing {

using namespace Engine;

namespace {

using testing::IsEmpty;

const std::string kPage = "Canvas/Pages/Friend/";
constexpr const char* kIdField = "FriendSearch/Window/Body/Field";
constexpr const char* kFound = "FriendSearch/Window/Body/Well/Player";
constexpr const char* kSearch = "user.SearchPlayerData";

TEST(MenuFriendTest, APlayerIsFoundAskedAndBecomesAFriend) {
    MenuRig rig;
    const OtherPlayer aoi = rig.AddPlayer("あおい");
    rig.OpenPage(MenuType::Friend);
    EXPECT_EQ(rig.TextAt(kPage + "Friends/Count"), "0 / 50");
    rig.TapLabel("フレンドを探す");
    rig.Shoot("search-guide");

    // The letter, the hyphen and the space are dropped and the wide digit becomes a plain one,
    // which leaves 1234 and the text ZADE-123-4. An incomplete id sends no search.
    rig.Type(kIdField, "1a2-３ 4");
    EXPECT_TRUE(rig.Shows("ZADE-123-4"));
    EXPECT_EQ(rig.TimesSent(kSearch), 0u);
    rig.Shoot("search-partial");
    // Five more digits, one of them wide, complete the nine, and the search goes out without a
    // button.
    rig.Play(Hand().Tap(kIdField).Type("５678９"));
    EXPECT_THAT(rig.service.script.Sent(kSearch),
                testing::ElementsAre(R"({"req_player_id":"ZADE-123-456-789"})"));
    EXPECT_TRUE(rig.Shows("プレーヤーが見つかりませんでした。"));
    rig.Shoot("search-nobody");
    // Deleting a digit makes the id incomplete, so completing it again is a new search even though
    // the text is the same as before.
    rig.Play(Hand().Tap(kIdField).Key(KeyEvent::Key::Backspace).Wait(0.1).Type("9"));
    EXPECT_EQ(rig.TimesSent(kSearch), 2u) << "the same id, typed again";

    // The surplus digit after a complete id is ignored, and the player is found all the same.
    rig.Type(kIdField, aoi.id + "7");
    EXPECT_TRUE(rig.Shows("あおい"));
    rig.Shoot("search-found");
    rig.TapLabel("申請する");
    EXPECT_TRUE(rig.Shows("フレンド申請を送りました。"));
    rig.Shoot("search-sent");
    rig.TapLabel("申請する");
    // The second tap on the button after a request was sent does not send another.
    EXPECT_EQ(rig.TimesSent("user.RequestFriend"), 1u);
    rig.TapLabel("閉じる");
    rig.TapLabel("申請中");
    EXPECT_EQ(rig.TextAt(kPage + "Applying/Count"), "1 / 20");
    rig.Shoot("friends-applying");

    // The other player accepts on their own side, so the game learns of it with the refresh. The
    // request then leaves this tab and the friends tab gets a mark.
    rig.SendAs(aoi, "user.AllowFriend");
    rig.TapLabel("更新");
    EXPECT_TRUE(rig.Shows("送った申請はありません"));
    EXPECT_TRUE(rig.IsShown(kPage + "Tabs/Friends/Mark"));
    rig.Shoot("friends-applying-empty");
    rig.Tap(kPage + "Tabs/Friends");
    EXPECT_EQ(rig.TextAt(kPage + "Friends/Count"), "1 / 50");
    rig.TapLabel("あおい");
    EXPECT_FALSE(rig.IsShown(kPage + "Tabs/Friends/Mark"));
    EXPECT_FALSE(rig.Find<FriendPanel>().NoificationFlag());
}

TEST(MenuFriendTest, FriendsWhomNoReplyToldOfAppearOnceTheLineIsBack) {
    MenuRig rig;
    rig.AddFriend("れん");
    // Draws the line between the two friends: the first is in the game's records, the second is
    // known to the service alone.
    rig.RefreshRecords();
    rig.AddFriend("あおい");
    During(rig, Outage::NoAnswer, "user.GetFriendList", [&] { rig.OpenPage(MenuType::Friend); });
    EXPECT_TRUE(rig.Shows("れん")) << "the game knew of this one";
    EXPECT_FALSE(rig.Shows("あおい"));
    // Nothing is tapped here. The page has to ask for the list again by itself once answers come
    // through.
    rig.Wait(12);
    EXPECT_TRUE(rig.Shows("あおい"));
}

TEST(MenuFriendTest, TheListDoesNotMoveWhenANewFriendWasLookedAt) {
    MenuRig rig;
    for (int count = 1; count <= 20; ++count) rig.AddFriend(fmt::format("ともだち{}", count));
    rig.OpenPage(MenuType::Friend);
    const auto placeOf = [&](const char* name) {
        return rig.Labelled(name).Get<Rect>()->WorldBounds().min.y;
    };
    // The neighbour's place tells whether the list was sorted or scrolled anew after the look at a
    // new friend. The layout should be untouched, so the two positions are compared exactly.
    const float before = placeOf("ともだち4");
    rig.TapLabel("ともだち3");
    rig.TapLabel("閉じる");
    EXPECT_EQ(placeOf("ともだち4"), before);
}

TEST(MenuFriendTest, ASearchThatFailsLeavesNobodyToAsk) {
    MenuRig rig;
    const OtherPlayer aoi = rig.AddPlayer("あおい"), ren = rig.AddPlayer("れん");
    rig.OpenPage(MenuType::Friend);
    rig.TapLabel("フレンドを探す");
    const std::function<void()> kFailures[] = {
        [&] { rig.service.script.Refuse(kSearch); }, [&] { rig.service.script.Answer(kSearch, "null"); },
        [&] { rig.service.script.Refuse(kSearch, Server::Refusals::kMaintenance); }};
    for (const auto& fail : kFailures) {
        // Lifts the failure of the round before, since each round has to begin with a player who
        // is found. Only then can a failed search show that the earlier result is taken away.
        rig.service.script.Restore(kSearch);
        rig.Type(kIdField, aoi.id);
        ASSERT_TRUE(rig.IsShown(kFound));
        fail();
        rig.Type(kIdField, ren.id);
        EXPECT_FALSE(rig.IsShown(kFound));
        rig.TapLabel("申請する");
    }
    EXPECT_EQ(rig.TimesSent("user.RequestFriend"), 0u);
}

TEST(MenuFriendTest, TheLateAnswerToAnEarlierSearchIsDropped) {
    MenuRig rig;
    const OtherPlayer aoi = rig.AddPlayer("あおい");
    rig.OpenPage(MenuType::Friend);
    rig.TapLabel("フレンドを探す");
    bool isSubmitted = false;
    const Subscription watching =
        rig.Find<PlayerIdentifierCorrector>(kIdField).OnSubmit().Subscribe([&] { isSubmitted = true; });
    std::string digits = aoi.id;
    // Keeps the digits of the id, as the text is set on the field directly and not typed key by
    // key.
    std::erase_if(digits, [](char character) { return character < '0' || character > '9'; });
    rig.Find<InputField>(kIdField).SetText(digits);
    // Waits for the submission and no longer, so the answer is still on its way when the popup is
    // opened anew.
    rig.Until([&] { return isSubmitted; });

    rig.Find<FriendSearchPopup>().Open();
    rig.Settle();
    EXPECT_EQ(rig.TimesSent(kSearch), 1u);
    EXPECT_FALSE(rig.IsShown(kFound));
}

TEST(MenuFriendTest, RequestsAreAcceptedAndDeclined) {
    MenuRig rig;
    const OtherPlayer aoi = rig.AddApplicant("あおい");
    rig.AddApplicant("あいうえおかきくけこ");
    // The name contains markup, and the labels below look for it with its tags: it has to be shown
    // as plain text.
    const OtherPlayer ren = rig.AddApplicant("<b>れん</b>");
    rig.OpenPage(MenuType::Friend);
    EXPECT_TRUE(rig.IsShown(kPage + "Tabs/Waiting/Mark"));
    rig.TapLabel("承認待ち");
    rig.Shoot("friends-waiting");

    rig.TapLabel("あおい");
    rig.Shoot("request");
    rig.TapLabel("承認する");
    EXPECT_FALSE(rig.IsShown("FriendRequest"));
    rig.TapLabel("あいうえおかきくけこ");
    rig.TapLabel("断る");
    // Of the three applicants one was accepted and one declined, which leaves 1.
    EXPECT_EQ(rig.TextAt(kPage + "Waiting/Count"), "1 / 20");

    rig.TapLabel("<b>れん</b>");
    EXPECT_FALSE(rig.IsShown(kPage + "Tabs/Waiting/Mark"));
    // The request is withdrawn while its panel is open, so the acceptance that follows refers to
    // something the service no longer has.
    rig.SendAs(ren, "user.CancelFriendRequest");
    rig.TapLabel("承認する");
    EXPECT_EQ(rig.TextAt("Overlays/Message/Window/Body/Text"), "フレンドまたは申請が見つかりません。");
    rig.TapLabel("OK");
    rig.TapLabel("閉じる");
    EXPECT_TRUE(rig.Shows("届いた申請はありません"));
    EXPECT_THAT(rig.StoredPlayer().friends,
                testing::ElementsAre(testing::Field(&Server::Acquaintance::id, aoi.id)));
    EXPECT_TRUE(IsFree(rig));
    rig.Shoot("friends-waiting-empty");
}

TEST(MenuFriendTest, AFullListTakesNoFurtherFriend) {
    MenuRig rig;
    rig.service.Change([me = rig.PlayerId()](Server::World& world) {
        for (int count = 1; count <= 50; ++count) {
            const std::string id = fmt::format("ZADE-000-000-{:03}", count);
            world.players.push_back({.id = id, .name = fmt::format("ともだち{}", count)});
            // The player is looked up on each pass, because adding another one may move those
            // already stored.
            Server::FindById(world.players, me)->friends.push_back({id});
        }
    });
    rig.AddApplicant("あおい");
    rig.Resize();
    rig.OpenPage(MenuType::Friend);
    rig.Shoot("friends-full-tall");
    rig.TapLabel("承認待ち");
    rig.TapLabel("あおい");
    EXPECT_TRUE(rig.Shows("承認できません"));
    rig.TapLabel("承認する");
    // The button can still be tapped, but with 50 of 50 friends the acceptance is not sent.
    EXPECT_EQ(rig.TimesSent("user.AllowFriend"), 0u);
    rig.Shoot("request-full");
}

TEST(MenuFriendTest, AFriendIsRemovedAndARequestWithdrawn) {
    MenuRig rig;
    rig.AddFriend("あいうえおかきくけこ");
    rig.Await(GameRequest::Friend::FollowRequest(rig.AddPlayer("れん").id));
    rig.OpenPage(MenuType::Friend);

    // Opening a new friend's panel also reports the friend as seen. A failure of that must leave
    // the panel usable once the error is closed.
    rig.service.script.Refuse("user.UpdateFriendNewFlg");
    rig.TapLabel("あいうえおかきくけこ");
    EXPECT_TRUE(rig.IsShown("Overlays/Error"));
    rig.PressBack();
    EXPECT_FALSE(rig.Shows("申請を取り消す"));
    rig.Shoot("friend");
    // Refused a single time, so the same button works on the second press.
    rig.service.script.Refuse("user.DelFriend", Server::Refusals::kNotOffered, 1);
    rig.TapLabel("フレンド解除");
    EXPECT_TRUE(rig.IsShown("Overlays/Error"));
    rig.TapLabel("OK");
    rig.TapLabel("フレンド解除");
    EXPECT_TRUE(rig.Shows("フレンドを解除しました。"));
    EXPECT_THAT(rig.StoredPlayer().friends, IsEmpty());
    rig.Shoot("friend-removed");
    rig.PressBack();
    EXPECT_TRUE(IsFree(rig));

    rig.TapLabel("申請中");
    rig.TapLabel("れん");
    EXPECT_FALSE(rig.Shows("解除"));
    rig.Shoot("sent-request");
    rig.TapLabel("申請を取り消す");
    EXPECT_TRUE(rig.Shows("申請を取り消しました。"));
    EXPECT_EQ(rig.TextAt(kPage + "Applying/Count"), "0 / 20");
    rig.Shoot("sent-request-withdrawn");
}

TEST(MenuFriendTest, AChangeWithoutAReplyIsToldAsWhatItWas) {
    MenuRig rig;
    rig.AddFriend("あおい");
    rig.AddApplicant("れん");
    rig.AddApplicant("そら");
    const OtherPlayer yui = rig.AddPlayer("ゆい");
    rig.OpenPage(MenuType::Friend);
    // Presses the button twice. Without an answer an error is shown and the button stays usable;
    // with a lost reply the change was made, so no error may appear and the page goes on as after
    // a success.
    const auto press = [&](const char* button, const char* command) {
        rig.service.script.LeaveUnanswered(command);
        rig.TapLabel(button);
        EXPECT_TRUE(rig.IsShown("Overlays/Error")) << button;
        rig.TapLabel("OK");
        rig.service.script.LoseReply(command);
        rig.TapLabel(button);
        EXPECT_FALSE(rig.IsShown("Overlays/Error")) << button;
        rig.service.script.Restore(command);
    };
    rig.TapLabel("あおい");
    press("フレンド解除", "user.DelFriend");
    EXPECT_TRUE(rig.Shows("フレンドを解除しました。"));
    rig.TapLabel("閉じる");

    rig.TapLabel("承認待ち");
    rig.TapLabel("れん");
    press("承認する", "user.AllowFriend");
    rig.TapLabel("そら");
    // Declining uses the same command as accepting, so the name of the command alone does not tell
    // the two apart.
    press("断る", "user.AllowFriend");
    EXPECT_TRUE(rig.Shows("届いた申請はありません"));

    rig.TapLabel("フレンドを探す");
    rig.Type(kIdField, yui.id);
    rig.service.script.LoseReply("user.RequestFriend");
    rig.TapLabel("申請する");
    EXPECT_TRUE(rig.Shows("フレンド申請を送りました。"));
    rig.TapLabel("閉じる");
    rig.TapLabel("申請中");
    rig.TapLabel("ゆい");
    press("申請を取り消す", "user.CancelFriendRequest");
    EXPECT_TRUE(rig.Shows("申請を取り消しました。"));
}

TEST(MenuFriendTest, APrivatePlayerIsNotFound) {
    MenuRig rig;
    const OtherPlayer aoi = rig.AddPlayer("あおい");
    rig.OpenPage(MenuType::Friend);
    // Clears the list of commands so far, so that the next check sees what the setting alone has
    // sent.
    rig.service.TakeRequests();
    rig.TapLabel("公開設定");
    rig.Shoot("public-setting");
    rig.TapLabel("決定");
    // Confirming the choice that is already in force sends nothing.
    EXPECT_THAT(rig.service.TakeRequests(), IsEmpty());

    rig.TapLabel("公開設定");
    rig.TapLabel("非公開");
    // Going back saves the new choice too, just as the confirm button does, and sends both
    // commands in this order.
    rig.PressBack();
    EXPECT_THAT(rig.service.TakeRequests(),
                testing::ElementsAre("user.SetSettings", "user.SetMatchingSettings"));
    rig.As(aoi, [&, me = rig.PlayerId()] {
        EXPECT_EQ(rig.Await(GameRequest::Friend::SearchFriendId(me)).Result, Net::StatusCode::DataError);
    });
    // After the restart the setting can no longer come from the memory of the run before.
    rig.Restart();
    EXPECT_FALSE(PlayConfigProperty::IsDisclosuredAccount());
}

TEST(MenuFriendTest, AfterASaveWithoutAnAnswerTheLitChoiceIsTheServicesOrIsSentAgain) {
    MenuRig rig;
    const OtherPlayer aoi = rig.AddPlayer("あおい");
    // Asks as the other player, which shows what the service really holds and not what the game
    // believes.
    const auto isFound = [&, me = rig.PlayerId()] {
        bool found = false;
        rig.As(aoi, [&] { found = rig.Await(GameRequest::Friend::SearchFriendId(me)).IsSuccess(); });
        return found;
    };
    const auto choose = [&](const char* choice) {
        rig.TapLabel("公開設定");
        rig.TapLabel(choice);
        rig.TapLabel("決定");
    };
    rig.OpenPage(MenuType::Friend);
    rig.service.script.LoseReply("user.SetMatchingSettings");
    choose("非公開");
    EXPECT_FALSE(rig.IsShown("Overlays/Error"));
    EXPECT_FALSE(PlayConfigProperty::IsDisclosuredAccount() || isFound());

    // The save still loses its reply, and now the request that could tell the result goes
    // unanswered as well. The game keeps the old private choice while the service has already gone
    // public.
    rig.service.script.LeaveUnanswered("user.GetPlayTiming");
    choose("公開");
    rig.TapLabel("OK");
    rig.service.script.Restore("user.SetMatchingSettings");
    EXPECT_TRUE(!PlayConfigProperty::IsDisclosuredAccount() && isFound());
    // The game believes this choice is in force already, yet it must be sent, or the service would
    // stay public.
    choose("非公開");
    EXPECT_FALSE(PlayConfigProperty::IsDisclosuredAccount() || isFound());
}

TEST(MenuFriendTest, AFailedSaveIsToldAndMaintenanceReboots) {
    MenuRig rig;
    rig.OpenPage(MenuType::Friend);
    rig.service.script.Refuse("user.SetMatchingSettings");
    rig.TapLabel("公開設定");
    rig.TapLabel("非公開");
    rig.TapLabel("決定");
    EXPECT_TRUE(rig.Shows("通信に失敗しました。"));
    rig.TapLabel("OK");
    EXPECT_TRUE(IsFree(rig));

    // A plain refusal above returned the player to a free page, whereas OK on the maintenance
    // notice restarts the game.
    rig.service.SetFault(Server::Fault::Maintenance);
    rig.TapLabel("更新");
    rig.TapLabel("OK");
    EXPECT_TRUE(rig.HasRebooted());
}

}  // namespace

}  // namespace Zentile::Testing
