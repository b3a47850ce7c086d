#include <gmock/gmock.h>

#include "engine/content/SceneLoader.h"
#include "net/NetworkService.h"
#include "records/songs/MusicRecords.h"
#include "startup/testing/SceneRig.h"
#include "ui/mark/SwitchMarks.h"
#include "ui/popup/chart/FumenSelectPopup.h"
#include "ui/popup/play/ReviewPopup.h"
#include "ui/popup/web/WebViewPopup.h"

namespace Zentile {
namespace {

using namespace Engine;

/// The specimen scene of the popups, for a player who is signed in.
class ServedPopups : public testing::Test {
protected:
    void SetUp() override {
        SceneLoader::LoadNow("PopupSpecimen");
        rig.Settle();
    }

    Testing::SceneRig rig;
};

TEST_F(ServedPopups, ContactLeadsToTheSupportPageAndAMissingPageToTheErrorPanel) {
    const auto review = rig.Find<ReviewPopup>("Review").Open();
    rig.Settle();
    rig.TapLabel("ご意見・お問い合わせ");
    ASSERT_EQ(review.Result(), ReviewPopupResponse::Contact);

    auto& web = rig.Find<WebViewPopup>("Web");
    const Task<bool> support =
        web.Open(NetworkService::Service().SupportEntryPoint + "?player_id=" + rig.PlayerId());
    rig.Settle();
    EXPECT_TRUE(rig.Shows("このサービスに窓口はありません。"));
    rig.Shoot("popup-web-loaded");
    rig.TapLabel("閉じる");
    EXPECT_TRUE(support.Result());

    const Task<bool> missing = web.Open(rig.service.Url() + "/no/such/page.html");
    rig.Settle();
    EXPECT_TRUE(rig.Shows("ページを表示できません"));
    EXPECT_FALSE(rig.Shows("このサービスに窓口はありません。"));
    rig.Shoot("popup-web-failed");
    rig.PressBack();
    EXPECT_FALSE(missing.Result());
}

TEST_F(ServedPopups, TheChartPopupAnswersTheChosenChartAndRefusesALockedOne) {
    RecordList<Music> songs = MusicRecords::PlayableMusics();
    ASSERT_GE(songs.size(), 2u);
    Music partlyLocked = *songs[1];
    partlyLocked.FumenAccessibility = {.Basic = ContentAccessibility::GachaUnlock,
                                       .Advance = ContentAccessibility::StoreUnlock};
    songs[1] = MakeRecord(partlyLocked);

    auto& popup = rig.Find<FumenSelectPopup>("Charts");
    const auto& decide = rig.Find<Button>("Charts/Window/Buttons/Decide");
    const std::string tabs = "Charts/Window/Body/Difficulties/";
    popup.SetCandidates(songs);
    const auto chosen = popup.Open(-5, FumenKind::Extreme);
    rig.Settle();
    EXPECT_TRUE(rig.Find<SelectableButton>(tabs + "Extreme").IsSelected());
    EXPECT_FALSE(decide.IsInteractable());

    rig.TapLabel(partlyLocked.DisplayOrientedTitle);
    EXPECT_TRUE(rig.Find<LockMark>(tabs + "Extreme").IsLocked());
    EXPECT_FALSE(rig.Find<LockMark>(tabs + "Advance").IsLocked());
    rig.Tap(tabs + "Advance");
    rig.Shoot("popup-chart");
    rig.Tap(tabs + "Extreme");
    EXPECT_FALSE(decide.IsInteractable());

    rig.Tap(tabs + "Advance");
    rig.TapLabel("決定");
    ASSERT_TRUE(chosen.Result());
    EXPECT_EQ(chosen.Result()->Music, partlyLocked.Identifier);
    EXPECT_EQ(chosen.Result()->Kind, FumenKind::Advance);

    const auto locked = popup.Open(partlyLocked.Identifier, FumenKind::Extreme);
    EXPECT_EQ(rig.Find<ScrollableSelectableList>("Charts/Window/Body/Well/Songs").Selected(), 1);
    popup.Close();
    EXPECT_FALSE(rig.Await(locked));
}

}  // namespace
}  // namespace Zentile
