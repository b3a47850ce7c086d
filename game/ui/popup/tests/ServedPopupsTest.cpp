/*
 * Exercises the popups with pages, downloads and song records that come through the rig and its
 * service. The rig taps by visible label or by path, and settling lets animations and loading
 * finish before the checks. The cases lead from the review question to the support page, lay a
 * message over a page, run downloads under a held shutter and choose a chart of a partly locked
 * song.
 */
#include <gmock/gmock.h>

#include "assets/AssetLoader.h"
#include "audio/songs/SoundDownloadWork.h"
#include "engine/content/SceneLoader.h"
#include "net/NetworkService.h"
#include "records/songs/MusicRecords.h"
#include "startup/testing/SceneRig.h"
#include "ui/mark/SwitchMarks.h"
#include "ui/popup/chart/FumenSelectPopup.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/play/ReviewPopup.h"
#include "ui/popup/wait/DownloadProgressPopup.h"
#include "ui/popup/wait/ShutterPopup.h"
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
    // The player's identifier travels in the query, and closing a page that did load answers true.
    const Task<bool> support =
        web.Open(NetworkService::Service().SupportEntryPoint + "?player_id=" + rig.PlayerId());
    rig.Settle();
    EXPECT_TRUE(rig.Shows("このサービスに窓口はありません。"));
    rig.Shoot("popup-web-loaded");
    rig.Resize();
    rig.Shoot("popup-web-tall");
    rig.TapLabel("閉じる");
    EXPECT_TRUE(support.Result());

    // The same popup now gets an address without a page. The earlier page must be gone, and
    // leaving by the back key answers false because the load failed.
    const Task<bool> missing = web.Open(rig.service.Url() + "/no/such/page.html");
    rig.Settle();
    EXPECT_TRUE(rig.Shows("ページを表示できません"));
    EXPECT_FALSE(rig.Shows("このサービスに窓口はありません。"));
    rig.Shoot("popup-web-failed");
    rig.PressBack();
    EXPECT_FALSE(missing.Result());
}

TEST_F(ServedPopups, APageGivesWayToAMessageThatComesWhileItIsRead) {
    rig.Find<WebViewPopup>("Web").Open(NetworkService::Service().SupportEntryPoint);
    rig.Settle();
    rig.Find<MessagePopup>("Overlays/Error").Open("失敗");
    rig.Settle();
    // The page is looked for again only after the message is dismissed: it was set aside, not
    // closed.
    rig.TapLabel("OK");
    EXPECT_TRUE(rig.Shows("このサービスに窓口はありません。"));
}

TEST_F(ServedPopups, RealDownloadsUnderTheShutterCountToTheEndOrFailAndGiveTheFocusBack) {
    auto& shutter = rig.Find<ShutterPopup>("Overlays/Shutter");
    auto& popup = rig.Find<DownloadProgressPopup>("Overlays/Download");
    // A function rather than a value, because another work is needed once the service has stopped;
    // the first has finished by then.
    const auto bundles = [] {
        return Baskel::AssetLoader::PublishForcedDownload({Baskel::AssetLoader::DownloadAssets().front()});
    };
    const std::shared_ptr<Baskel::IDownloadWork> works[] = {
        bundles(),
        std::make_shared<SoundDownloadWork>(RecordList<Music>{MusicRecords::PlayableMusics().front()})};
    // Kept but not awaited yet: the task ends only after Close, so awaiting it here would never
    // return.
    const Task<Unit> withdrawn = shutter.Open();
    for (const auto& work : works) {
        EXPECT_TRUE(rig.Await(popup.Open(work)));
        EXPECT_EQ(rig.Find<Text>("Overlays/Download/Window/Body/Counter").GetText(), "100.0%");
    }

    rig.service.Stop();
    EXPECT_FALSE(rig.Await(popup.Open(bundles())));
    shutter.Close();
    rig.Await(withdrawn);
    EXPECT_TRUE(rig.Find<FocusHierarchyContext>("Overlays").IsEmpty());
}

TEST_F(ServedPopups, TheChartPopupAnswersTheChosenChartAndRefusesALockedOne) {
    RecordList<Music> songs = MusicRecords::PlayableMusics();
    ASSERT_GE(songs.size(), 2u);
    Music partlyLocked = *songs[1];
    // Kinds that are not named keep their default, and the checks below count on Extreme being
    // locked by it while Advance is open. Only a copy is changed, and it goes into a record of its
    // own.
    partlyLocked.FumenAccessibility = {.Basic = ContentAccessibility::GachaUnlock,
                                       .Advance = ContentAccessibility::StoreUnlock};
    songs[1] = MakeRecord(partlyLocked);

    auto& popup = rig.Find<FumenSelectPopup>("Charts");
    const auto& decide = rig.Find<Button>("Charts/Window/Buttons/Decide");
    const std::string tabs = "Charts/Window/Body/Difficulties/";
    popup.SetCandidates(songs);
    // With -5 for the song, the Extreme tab is preselected but Decide stays off until a song and
    // an open chart are chosen.
    const auto chosen = popup.Open(-5, FumenKind::Extreme);
    rig.Settle();
    EXPECT_TRUE(rig.Find<SelectableButton>(tabs + "Extreme").IsSelected());
    EXPECT_FALSE(decide.IsInteractable());

    rig.TapLabel(partlyLocked.DisplayOrientedTitle);
    EXPECT_TRUE(rig.Find<LockMark>(tabs + "Extreme").IsLocked());
    EXPECT_FALSE(rig.Find<LockMark>(tabs + "Advance").IsLocked());
    rig.Tap(tabs + "Advance");
    rig.Shoot("popup-chart");
    rig.Resize();
    rig.Shoot("popup-chart-tall");
    rig.Tap(tabs + "Extreme");
    EXPECT_FALSE(decide.IsInteractable());

    rig.Tap(tabs + "Advance");
    rig.TapLabel("決定");
    ASSERT_TRUE(chosen.Result());
    EXPECT_EQ(chosen.Result()->Music, partlyLocked.Identifier);
    EXPECT_EQ(chosen.Result()->Kind, FumenKind::Advance);

    // Given the altered song's identifier, the list selects its index, 1, without a frame passing.
    // Closing without a decision then gives an empty answer.
    const auto locked = popup.Open(partlyLocked.Identifier, FumenKind::Extreme);
    EXPECT_EQ(rig.Find<ScrollableSelectableList>("Charts/Window/Body/Well/Songs").Selected(), 1);
    popup.Close();
    EXPECT_FALSE(rig.Await(locked));
}

}  // namespace
}  // namespace Zentile
