#include <gmock/gmock.h>

#include "records/local/PlaySelectCache.h"
#include "records/local/UserOptionContext.h"
#include "records/player/PlayerProperty.h"
#include "records/songs/MusicRecords.h"
#include "records/store/GachaRecords.h"
#include "scenes/select/album/SearchPanel.h"
#include "scenes/select/album/testing/AlbumRig.h"
#include "scenes/select/panels/MusicSelectPanel.h"
#include "ui/preview/PreviewClipPlayer.h"

namespace Zentile::Testing {

using namespace Engine;

namespace {

using enum PlayDifficulty;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr std::string_view kField = "Canvas/Search/Field";
constexpr std::string_view kDifficulty = "Canvas/Songs/Window/Difficulty";

class AlbumScene : public testing::Test, protected AlbumRig {
protected:
    static bool IsPreviewing() { return Find<PreviewClipPlayer>().IsPlaying(); }

    std::vector<std::string> Search(std::string_view text) {
        Type(kField, text);
        std::vector<std::string> names;
        for (const Ref<SearchPanel>& row : FindAll<SearchPanel>()) names.push_back(row->Name());
        return names;
    }
};

TEST_F(AlbumScene, ANewPlayerIsTaughtOncePicksASongAndPlaysIt) {
    Open(Request::AlbumSelectCommand{});
    Shoot("album-tutorial");
    TapLabel("タップして始める");
    Shoot("album-groups");
    TapLabel("はじまりの庭");
    Shoot("album-song-tutorial");
    TapLabel("タップして始める");
    Shoot("album-no-song");
    EXPECT_EQ(Songs().Mode(), MusicListPopup::ActiveMode::Idle);

    TapLabel("Neon Tramline");
    Until(IsPreviewing);
    Tap(kDifficulty);
    Shoot("album-song");
    TapLabel("この曲で遊ぶ");
    Shoot("mode-playable");
    TapLabel("ひとりで");
    Shoot("mode-alone");
    TakeCommands();
    TapLabel("スタート");

    const auto play = Arrival<Request::PlayCommand>();
    EXPECT_EQ(play.Fumen, ChartOf(kNeonTramline, Advance));
    EXPECT_TRUE(play.Session.IsValid());
    EXPECT_THAT(TakeCommands(), ElementsAre("user.CheckStamina", "stage.StartStage"));
    EXPECT_EQ(StoredPlayer().stamina.points, 50 - 7);
    EXPECT_EQ(UserOptionContext::FocusedMusicSelectStyle(), MusicSelectStyle::CasualSelect);

    Open(Request::AlbumSelectCommand{});
    EXPECT_FALSE(Shows("タップして始める"));
    EXPECT_TRUE(Songs().IsOpened());
    EXPECT_EQ(Model().Fumen(), play.Fumen);
}

}  // namespace

}  // namespace Zentile::Testing
