/*
 * Follows a chart from the choice of a song, through drafts, to its upload, and checks the screen
 * against the stored drafts and the service's state. The fixture's shortcuts are chains of taps
 * that stop before the outcome, so the same steps serve for success, refusal and questions. Drafts
 * are saved before the Lab is opened in these tests, and the upload form can't be reached without
 * one. A second fixture starts in another mode with one song's sound removed, to test the download
 * that comes before editing.
 */
#include <gmock/gmock.h>

#include "audio/songs/SoundAssetPool.h"
#include "net/api/Lab.h"
#include "play/chart/FumenData.h"
#include "records/songs/FumenDataRecords.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "scenes/lab/testing/LabRig.h"
#include "ui/card/MusicCard.h"
#include "ui/preview/PreviewClipPlayer.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace ::testing;
using Request::EditCommand;

constexpr const char* kTitleField = "Upload/Window/Body/Title/Field";
constexpr const char* kSongFilter = "Songs/Window/Body/Filter";
constexpr const char* kKomorebi = "こもれび散歩道";

class LabHomeTest : public Test, public Zentile::Testing::LabRig {
protected:
    // The rows can be read without opening the chooser, as LabPlusTest does straight after the Lab
    // has opened.
    static std::vector<std::string> OfferedSongs() {
        std::vector<std::string> titles;
        for (const auto& card : ObjectAt("Songs").GetAllInTree<MusicCard>()) titles.push_back(card->Title());
        return titles;
    }

    // What follows is left to the caller: the editor, the message about too many drafts or the
    // question about a download.
    void ChooseSong() {
        TapLabel("新しくつくる");
        TapLabel(kKomorebi);
        TapLabel("この曲でつくる");
    }

    void OpenUploadForm() {
        OpenLab();
        TapLabel("下書きを開く");
        TapLabel("投稿");
    }

    void DeleteFirstDraft() {
        Tap("Drafts/Window/Body/Well/List/Viewport/Content/Draft/Delete");
        // The question has to name the number of notes of the very draft whose button was tapped,
        // so the number is read from that row.
        EXPECT_TRUE(Shows(TextAt("Drafts/Window/Body/Well/List/Viewport/Content/Draft/Notes") + "ノーツ"));
        Shoot("draft-delete-question");
        // The message that follows the deletion is left open, and the caller has to close it.
        TapLabel("はい");
    }
};

TEST_F(LabHomeTest, TheChooserFiltersByReadingPlaysAPreviewAndLeadsIntoTheEditor) {
    OpenLab();
    Shoot("home-empty");
    // Without drafts the popup doesn't open, so nothing may hold a lock or the focus.
    TapLabel("下書きを開く");
    EXPECT_TRUE(IsAtRest());

    TapLabel("新しくつくる");
    EXPECT_THAT(OfferedSongs(), ElementsAre("風車まつり", kKomorebi, "Neon Tramline", "First Light"));
    Shoot("songs");
    // No song is selected yet, so this must do nothing. The chooser is still there for the next
    // steps.
    TapLabel("この曲でつくる");
    Tap(kSongFilter);
    Play(Hand().Type("こもれ").Back());  // This only ends the edit.
    EXPECT_THAT(OfferedSongs(), ElementsAre(kKomorebi));
    Shoot("songs-filtered");
    TapLabel(kKomorebi);
    // The preview doesn't start at once, so the test waits for it.
    Until([] { return Find<PreviewClipPlayer>().IsPlaying(); });

    // The filter hides the selected song, and another one now stands in the first row. It must not
    // take over the mark of the selection.
    Type(kSongFilter, "ねおん");
    EXPECT_FALSE(IsShown("Songs/Window/Body/Well/List/Viewport/Content/Song/Selected"));
    // The selection itself outlives the filter: with the field empty again, the button leads to
    // song 2, which was chosen before.
    Type(kSongFilter, "");
    Shoot("songs-selected");
    TapLabel("この曲でつくる");
    EXPECT_EQ(Arrival<EditCommand>().Mode, EditEntryCommand::Select);
    EXPECT_EQ(Arrival<EditCommand>().EditSource, FumenRecords::GetEditSource(2));
}

TEST_F(LabHomeTest, ClosingTheChooserStopsThePreviewAndForgetsTheSelection) {
    OpenLab();
    TapLabel("新しくつくる");
    TapLabel(kKomorebi);
    Until([] { return Find<PreviewClipPlayer>().IsPlaying(); });
    PressBack();
    EXPECT_FALSE(Find<PreviewClipPlayer>().IsPlaying());
    TapLabel("新しくつくる");
    // Had the selection survived the closing, this tap would lead into the editor.
    TapLabel("この曲でつくる");
    EXPECT_EQ(CurrentScene(), ActivityScene::Lab);
}

TEST_F(LabHomeTest, AnUploadedDraftBecomesAChartInTheMyListAndTheRanking) {
    const std::string cited = IdOf(kQuotable);
    SaveDraft(1, cited);
    OpenUploadForm();
    Type("Upload/Window/Body/Comment/Field", "サビが見どころです。");
    // These are an empty title, a wide space with a plain one, and a space of no width. None of
    // them counts as a title, so no upload may be sent.
    for (const char* blank : {"", "　 ", "\u200B"}) {
        Type(kTitleField, blank);
        TapLabel("投稿する");
        EXPECT_THAT(service.script.Sent("lab.UploadSeq"), IsEmpty());
    }
    Shoot("upload-nameless");
    Type(kTitleField, "朝のひかり");
    Tap("Upload/Window/Body/Quotable/Toggle");
    // After this one refusal the draft must still exist and the form must keep its settings, so
    // that the next tap can send the same chart again.
    service.script.Refuse("lab.UploadSeq", Server::Refusals::kBadChart, 1);
    TapLabel("投稿する");
    EXPECT_TRUE(Shows(Server::Refusals::kBadChart.message));
    Shoot("upload-refused");
    TapLabel("OK");
    ASSERT_THAT(FumenRecords::Temporaries(), SizeIs(1));
    EXPECT_TRUE(IsShown("Upload/Window/Body/Quotable/Toggle/On"));
    Shoot("upload");
    service.TakeRequests();
    TapLabel("投稿する");
    // The order matters: the chart must exist before it can join the player's list, and the list
    // is fetched last so that it includes it.
    EXPECT_THAT(service.TakeRequests(), ElementsAre("lab.UploadSeq", "lab.SetMyList", "lab.GetMyList"));
    // The id of the quoted chart was saved with the draft and goes along with the upload.
    EXPECT_THAT(service.script.Sent("lab.UploadSeq").back(), HasSubstr(cited));
    Shoot("uploaded");
    TapLabel("OK");
    EXPECT_TRUE(IsAtRest());

    // This is a copy, so its id can still be used after the restart.
    const Server::LabChart stored = service.State().lab.back();
    EXPECT_EQ(stored.comment, "サビが見どころです。");
    EXPECT_TRUE(stored.isQuotable && stored.hasHolds);
    EXPECT_THAT(ChartsIn("Canvas/Pages/Home"), ElementsAre("朝のひかり"));
    OpenTab("Ranking");
    EXPECT_EQ(ChartsIn("Canvas/Pages/Ranking").at(0), "朝のひかり");

    Restart();
    // After a restart this shows that the draft is gone from storage too, not just from memory.
    EXPECT_THAT(FumenRecords::Temporaries(), IsEmpty());
    EXPECT_TRUE(FumenDataExtend::IsValid(Await(FumenDataRecords::Load(FumenRecords::Get(stored.id))).get()));
}

TEST_F(LabHomeTest, ARankingThatWasSeenBeforeHasTheNewChartAtTheNextLook) {
    SaveDraft(1);
    OpenLab();
    OpenTab("Ranking");
    OpenTab("Home");
    TapLabel("下書きを開く");
    TapLabel("投稿");
    Type(kTitleField, "朝のひかり");
    TapLabel("投稿する");
    TapLabel("OK");
    // The first look after the upload fails, and the ranking must not count as renewed because of
    // it.
    service.script.Refuse("lab.GetRankSeqInfo", Server::Refusals::kBroken, 1);
    OpenTab("Ranking");
    TapLabel("OK");
    for (int look = 0; look < 2; ++look) {
        OpenTab("Home");
        // The log is emptied in both rounds, so the check after the loop concerns the second look
        // alone. The first may still fetch the ranking; the second has to manage without a
        // request.
        service.TakeRequests();
        OpenTab("Ranking");
        EXPECT_EQ(ChartsIn("Canvas/Pages/Ranking").at(0), "朝のひかり");
    }
    EXPECT_THAT(service.TakeRequests(), IsEmpty());
}

TEST_F(LabHomeTest, TheFormKeepsWhatWasTypedOnlyForTheSameDraft) {
    SaveDraft(1);
    SaveDraft(2);
    OpenUploadForm();
    Tap(kTitleField);
    Play(Hand().Type("書きかけ").Back());  // This only ends the edit.
    // Leaving the form with the back key keeps the text for the next time the same draft is
    // opened.
    PressBack();
    TapLabel("投稿");
    EXPECT_TRUE(Shows("書きかけ"));
    TapLabel("やめる");
    Tap("Drafts/Window/Body/Well/List/Viewport/Content/Draft/Upload");
    EXPECT_FALSE(Shows("書きかけ"));
    EXPECT_THAT(service.script.Sent("lab.UploadSeq"), IsEmpty());
}

TEST_F(LabHomeTest, NoFailedUploadCostsTheDraftOrLeavesTheSceneLocked) {
    SaveDraft(1);
    OpenUploadForm();
    Type(kTitleField, "題");
    Tap("Upload/Window/Body/Quotable/Toggle");
    // These are a refusal, an answer without the expected contents and no answer at all. The last
    // has its own message, since the app can't know whether the chart arrived. The stop comes last
    // because a stopped service can't give the other answers.
    const std::pair<std::function<void()>, std::string_view> failures[] = {
        {[&] { service.SetFault(Server::Fault::Maintenance); }, Server::Refusals::kMaintenance.message},
        {[&] { service.script.Answer("lab.UploadSeq", "{}"); }, "通信に失敗しました。"},
        {[&] { service.Stop(); }, "譜面の投稿を確認できませんでした。"}};
    for (const auto& [cause, message] : failures) {
        cause();
        TapLabel("投稿する");
        EXPECT_TRUE(Shows(message)) << message;
        TapLabel("OK");
        ASSERT_THAT(FumenRecords::Temporaries(), SizeIs(1));
    }
    // Unlike the back key earlier, this button gives up what was entered, so the switch is off
    // when the form opens again.
    TapLabel("やめる");
    TapLabel("投稿");
    EXPECT_FALSE(IsShown("Upload/Window/Body/Quotable/Toggle/On"));

    service.Restart();
    service.SetFault(Server::Fault::LostSession);
    // The empty answer from the loop would otherwise still stand in for the real one.
    service.script.Restore("lab.UploadSeq");
    Type(kTitleField, "題");
    TapLabel("投稿する");
    TapLabel("OK");
    EXPECT_TRUE(HasRebooted()) << "no further try can succeed";
}

TEST_F(LabHomeTest, AnUploadWhoseReplyWasLostIsRepeatedAndLeavesOneChartEvenIfTheFirstWasDeleted) {
    for (const auto& [title, isDeleted] : {std::pair{"題", false}, {"消した題", true}}) {
        SaveDraft(1);
        OpenUploadForm();
        Type(kTitleField, title);
        const std::size_t before = service.State().lab.size();
        service.script.LoseReply("lab.UploadSeq");
        TapLabel("投稿する");
        TapLabel("OK");
        service.script.Restore("lab.UploadSeq");
        // The service deletes the chart behind the app's back, so the repeated upload has to store
        // it anew.
        if (isDeleted) Await(GameRequest::Lab::DeleteSeq(service.State().lab.back().id));
        TapLabel("投稿する");
        TapLabel("OK");
        // Both cases end at one more than before. Without the deletion, the first try adds the
        // chart and the repetition adds nothing. With it, the number falls back to the old one and
        // the repetition adds one.
        EXPECT_EQ(service.State().lab.size(), before + 1) << title;
        EXPECT_THAT(ChartsIn("Canvas/Pages/Home"), Contains(title));
        EXPECT_THAT(FumenRecords::Temporaries(), IsEmpty());
    }
}

TEST_F(LabHomeTest, SixteenDraftsRefuseANewChartUntilOneIsDeletedButNeverADraft) {
    // The remainder gives songs 1 to 4 in turn, so each has four of the 16 drafts.
    for (int draft = 0; draft < 16; ++draft) SaveDraft(draft % 4 + 1);
    OpenLab();
    ChooseSong();
    EXPECT_TRUE(Shows("下書きは16件までです。"));
    Shoot("draft-limit");
    TapLabel("OK");
    PressBack();
    TapLabel("下書きを開く");
    Shoot("drafts-sixteen");
    // The limit concerns new charts, so a draft that exists can still be edited.
    Tap("Drafts/Window/Body/Well/List/Viewport/Content/Draft/Edit");
    EXPECT_EQ(Arrival<EditCommand>().Mode, EditEntryCommand::Temporary);
    EXPECT_EQ(Arrival<EditCommand>().Temporary, FumenRecords::Temporaries().front());

    OpenLab();
    TapLabel("下書きを開く");
    DeleteFirstDraft();
    Shoot("draft-deleted");
    TapLabel("OK");
    EXPECT_EQ(TextAt("Drafts/Window/Body/Count/Number"), "15");
    PressBack();
    ChooseSong();
    EXPECT_EQ(CurrentScene(), ActivityScene::Edit);
}

TEST_F(LabHomeTest, ADeletionLeavesTheListOfDraftsWhereThePlayerHadScrolledIt) {
    const std::string list = "Drafts/Window/Body/Well/List";
    const auto place = [&] { return Find<Rect>(list + "/Viewport/Content").AnchoredPosition().y; };
    for (int draft = 0; draft < 12; ++draft) SaveDraft(draft % 4 + 1);
    OpenLab();
    TapLabel("下書きを開く");
    Play(Hand().Wheel(list, {0, -8}));
    const float before = place();
    // The draft is deleted in the records and not through the popup, which has to follow the
    // change by itself.
    FumenRecords::DeleteTemporary(FumenRecords::Temporaries().at(5)->Identifier);
    Settle();
    // At the very top both places would be 0, and the comparison below would prove nothing.
    EXPECT_GT(before, 0);
    EXPECT_EQ(place(), before);
}

TEST_F(LabHomeTest, AHiddenSongTakesItsDraftsAndChartsOutOfSight) {
    SaveDraft(1);
    SaveDraft(2);
    ChangePlayer([ids = std::array{IdOf(kQuotable), IdOf(kUnquotable)}](Server::Player& player) {
        for (const std::string& id : ids) player.myList[id] = 1;
    });
    HideSong(1);
    OpenLab();
    EXPECT_THAT(ChartsIn("Canvas/Pages/Home"), ElementsAre(kUnquotable));
    EXPECT_THAT(OfferedSongs(), Not(Contains("First Light")));
    TapLabel("下書きを開く");
    // Two drafts are stored, but the one of the hidden song isn't counted.
    EXPECT_EQ(TextAt("Drafts/Window/Body/Count/Number"), "1");
    Shoot("drafts-one");
    DeleteFirstDraft();
    TapLabel("OK");
    PressBack();
    TapLabel("下書きを開く");
    // The hidden song's draft is still stored, yet the popup stays closed as if there were none.
    EXPECT_TRUE(IsAtRest());
}

class LabPlusTest : public LabHomeTest {
protected:
    // The sound has to be gone before a song is chosen, or there would be nothing to ask about.
    LabPlusTest() {
        SoundAssetPool::Remove(Song());
        PassThrough(Request::HomePlusCommand{});
        OpenLab();
    }

    static Record<Music> Song() { return MusicRecords::Get(2); }
};

TEST_F(LabPlusTest, TheSongIsDownloadedFirstIfThePlayerAgrees) {
    Shoot("home-plus");
    // Two songs are offered here, against the four that the same player sees in the ordinary Lab.
    EXPECT_THAT(OfferedSongs(), ElementsAre(kKomorebi, "First Light"));
    ChooseSong();
    // The size is given in millions of bytes with one decimal place: 12,340,000 bytes would read
    // "12.3 MB".
    EXPECT_TRUE(Shows(fmt::format("{:.1f} MB", SoundAssetPool::GetSize(Song()) / 1e6)));
    Shoot("download-question");
    TapLabel("いいえ");
    EXPECT_FALSE(SoundAssetPool::IsDownloaded(Song()));

    // Declining keeps the chooser and its selection, so the song needn't be chosen again.
    TapLabel("この曲でつくる");
    // The short wait stops in the middle of the download to take the picture, and Settle then lets
    // it finish.
    App().Play(Hand().Tap(Labelled("はい")).Wait(0.3));
    Shoot("download-progress");
    Settle();
    EXPECT_TRUE(SoundAssetPool::IsDownloaded(Song()));
    EXPECT_EQ(CurrentScene(), ActivityScene::Edit);
}

TEST_F(LabPlusTest, AFailedDownloadStaysInTheLabAndOneThatCannotFitReboots) {
    ChooseSong();
    service.Stop();
    TapLabel("はい");
    EXPECT_TRUE(Shows("ダウンロードに失敗しました。"));
    TapLabel("OK");

    ResourceSpecification huge;
    // 2 to the power of 60 is more than 10 to the power of 18 bytes, which no device has free. The
    // shift needs the 64-bit type, as it would overflow an int of 32 bits.
    huge.PlayableSize = std::int64_t{1} << 60;
    SoundAssetPool::Reload({{2, huge}});
    TapLabel("この曲でつくる");
    TapLabel("はい");
    EXPECT_TRUE(Shows("空き容量が足りません"));
    TapLabel("OK");
    EXPECT_TRUE(HasRebooted());
}

}  // namespace

}  // namespace Zentile
