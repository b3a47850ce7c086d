/*
 * Tests the header against scripted answers of the server. The constructor sets a good answer,
 * which a test may replace before `Enter`, because the header asks for its refresh as soon as the
 * scene starts. The tests then read the texts and gauges, work the popups, and count the commands
 * sent. Failures come in two kinds: one that is repeated with the scene unlocked, and one that
 * locks it and reboots.
 */
#include "ui/bar/PlayerInformationBar.h"

#include "engine/time/Time.h"
#include "ui/bar/tests/BarsFixture.h"

namespace Zentile::Testing {
namespace {

using namespace Engine;
using testing::ElementsAre;

constexpr const char* kRefresh = "user.GetSelfProfile";

class PlayerInformationBarTest : public BarsFixture {
protected:
    PlayerInformationBarTest()
        : BarsFixture(R"(
- name: Header
  template: Ui/Bars/Header.template
  PlayerInformationBar: {mutex: Overlays, errorMessagePopup: Overlays/Error}
)") {
        AnswerWith("こはる", 12, 59);
    }

    // Items 1 and 2 are the paid and free blocks, 3 and 4 the paid and free coins. The two stamina
    // times lie 60 seconds apart, so a player with 59 of 60 is full after a minute.
    void AnswerWith(std::string_view name, int level, int stamina) {
        records.Server().Answer(kRefresh, fmt::format(R"({{
            "name": "{}", "lv": {}, "cap_lv": 999, "own_exp": 340, "max_exp": 800, "stamina": {}, "max_stamina": 60,
            "stamina_updated_time": 1767225600, "stamina_recovery_time": 1767225660,
            "item_list": [{{"item_id": 1, "count": 100}}, {{"item_id": 2, "count": 250}},
                          {{"item_id": 3, "count": 5}}, {{"item_id": 4, "count": 1234560}}]}})",
                                                      name, level, stamina));
    }

    bool Shines() { return app.Find<Group>("Header/Bar/Stamina/Full").Alpha() > 0; }
    // Uses the back key, which closes the message like its button would and lets the waiting
    // refresh go on.
    void CloseMessage() {
        app.Play(Hand().Back());
        Settle();
    }
};

TEST_F(PlayerInformationBarTest, OneRefreshShowsThePlayerAndStaminaThenRisesByItself) {
    Enter(ActivityScene::Home);
    EXPECT_EQ(TextAt("Header/Bar/Player/Name"), "こはる");
    EXPECT_EQ(TextAt("Header/Bar/Player/Level/Count"), "12");
    EXPECT_EQ(TextAt("Header/Bar/Player/Experience/Count"), "340/800");
    // 340 of 800 is 0.425.
    EXPECT_FLOAT_EQ(app.Find<Slider>("Header/Bar/Player/Experience/Gauge").Fraction(), 0.425f);
    EXPECT_FALSE(IsOpen("Header/Bar/Player/Experience/Cap"));
    EXPECT_EQ(TextAt("Header/Bar/Blocks/Count"), "350");
    // The sum of 5 paid and 1234560 free coins.
    EXPECT_EQ(TextAt("Header/Bar/Coins/Count"), "1234565");
    EXPECT_EQ(TextAt("Header/Bar/Stamina/Count"), "59/60");
    EXPECT_FALSE(Shines());
    SavePicture("header");

    // One minute brings the missing point of stamina. The single command checked below proves that
    // it was counted here and not fetched by a second refresh.
    app.Step(60);
    Settle();
    EXPECT_EQ(TextAt("Header/Bar/Stamina/Count"), "60/60");
    EXPECT_TRUE(Shines());
    EXPECT_THAT(records.Server().TakeCommands(), ElementsAre(kRefresh));
}

TEST_F(PlayerInformationBarTest, AtTheLevelCapAndWithMoreStaminaThanFitsBothGaugesAreFull) {
    // Level 999 equals the `cap_lv` of the answer, which is the least that counts as being at the
    // cap. The 340 of 800 is still sent, but must not be shown.
    AnswerWith("十六枚のタイルの達人", 999, 70);
    app.Inject(ResizeEvent{{1080, 2400}});
    Enter(ActivityScene::Home);
    EXPECT_EQ(TextAt("Header/Bar/Player/Experience/Count"), "");
    EXPECT_TRUE(IsOpen("Header/Bar/Player/Experience/Cap"));
    EXPECT_EQ(app.Find<Slider>("Header/Bar/Player/Experience/Gauge").Fraction(), 1);
    EXPECT_EQ(TextAt("Header/Bar/Stamina/Count"), "70/60");
    EXPECT_TRUE(Shines());
    SavePicture("header-full");
}

TEST_F(PlayerInformationBarTest, EachPopupClosesOnATapOutsideOnASecondPressAndOnTheBackKey) {
    Enter(ActivityScene::Home);
    const std::pair<std::string, std::string> folds[] = {
        {"Player", "ProfilePopup"}, {"Blocks", "BlockPopup"}, {"Coins", "CoinPopup"}};
    for (const auto& [name, popupName] : folds) {
        const std::string button = "Header/Bar/" + name;
        const std::string popup = "Header/" + popupName;
        Tap(button);
        ASSERT_TRUE(IsOpen(popup)) << name;
        SavePicture("header-" + name);
        TapOutside();
        EXPECT_FALSE(IsOpen(popup)) << name;

        Tap(button);
        // A tap within the popup is not a tap outside, so it must stay open.
        Tap(popup + "/Window/Icon");
        ASSERT_TRUE(IsOpen(popup)) << name;
        // The press closes the popup at once, and the click comes a second later, when it must not
        // open it again.
        app.Play(Hand().Hold(button, 1));
        Settle();
        EXPECT_FALSE(IsOpen(popup)) << name;

        Tap(button);
        app.Play(Hand().Back());
        Settle();
        EXPECT_FALSE(IsOpen(popup)) << name;
    }

    Tap("Header/Bar/Coins");
    Tap("Header/CoinPopup/Window/Close");
    EXPECT_FALSE(IsOpen("Header/CoinPopup"));
    EXPECT_EQ(TextAt("Header/BlockPopup/Window/Free/Count"), "250");
    EXPECT_EQ(TextAt("Header/BlockPopup/Window/Paid/Count"), "100");
    EXPECT_EQ(TextAt("Header/CoinPopup/Window/Free/Count"), "1234560");
    EXPECT_EQ(TextAt("Header/CoinPopup/Window/Paid/Count"), "5");
}

TEST_F(PlayerInformationBarTest, TheLeavingButtonsWorkOnlyWhileTheSceneIsUnlocked) {
    Enter(ActivityScene::Home);
    Tap("Header/Bar/Coins");
    {
        const MutexLock lock = Lock();
        Tap("Header/CoinPopup/Window/Exchange");
    }
    // Gives a tap that had waited for the lock the time to act, so that the count shows it was
    // dropped.
    Settle();
    EXPECT_EQ(departures, 0);

    // The popup is still open from before the lock, so the same button can be tapped again without
    // opening it anew.
    Tap("Header/CoinPopup/Window/Exchange");
    EXPECT_EQ(SystemContext::CurrentCommand().Arguments<Request::PurchaseCommand>().Mode,
              PurchaseMode::Exchange);
    Tap("Header/Bar/Player");
    Tap("Header/ProfilePopup/Window/Profile");
    EXPECT_EQ(CurrentScene(), ActivityScene::Menu);
}

TEST_F(PlayerInformationBarTest, TheMessageReturnsUntilARefreshSucceeds) {
    records.Server().Refuse(kRefresh, 500);
    Enter(ActivityScene::Home);
    // The refusal stays in force, so closing the message sends the request again and brings the
    // message back.
    for (int attempt = 0; attempt < 2; ++attempt) {
        CloseMessage();
        ASSERT_TRUE(IsOpen("Overlays/Error"));
        EXPECT_FALSE(app.Find<ContextMutex>("Overlays").IsLocked());
    }

    AnswerWith("こはる", 12, 59);
    CloseMessage();
    EXPECT_FALSE(IsOpen("Overlays/Error"));
    EXPECT_EQ(TextAt("Header/Bar/Player/Name"), "こはる");
    // One request at the start, two refused repeats in the loop and the one that succeeds make
    // four.
    EXPECT_EQ(records.Server().TakeCommands().size(), 4u);
}

TEST_F(PlayerInformationBarTest, ALostPermissionIsToldUnderTheLockAndReboots) {
    // Unlike the 500 above, a 401 is not repeated: it ends the refresh, and its message is shown
    // under the lock.
    records.Server().Refuse(kRefresh, 401, "ログインし直してください。");
    Enter(ActivityScene::Home);
    ASSERT_TRUE(IsOpen("Overlays/Error"));
    EXPECT_TRUE(app.Find<ContextMutex>("Overlays").IsLocked());
    CloseMessage();
    EXPECT_TRUE(SystemContext::CurrentCommand().Arguments<Request::EntryCommand>().IsReboot);
}

}  // namespace
}  // namespace Zentile::Testing
