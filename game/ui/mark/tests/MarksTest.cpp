/*
 * Tests the marks and cards on one sheet that places their templates under a single canvas. The
 * fixture loads the sheet, and each test finds components by their path on it, sets a value or
 * taps, and then checks which objects are active and which sprite or text they show. The last test
 * fills the whole sheet and saves a picture of it.
 */
#include <gmock/gmock.h>

#include "engine/content/Resources.h"
#include "engine/testing/Picture.h"
#include "engine/testing/TestApplication.h"
#include "ui/card/AccountStatusView.h"
#include "ui/card/AlbumCard.h"
#include "ui/card/FumenCard.h"
#include "ui/card/MusicCard.h"
#include "ui/mark/DifficultyIcon.h"
#include "ui/mark/DifficultySelectImage.h"
#include "ui/mark/FumenAttributeLabel.h"
#include "ui/mark/PlayClearMark.h"
#include "ui/mark/PlayLevelLabel.h"
#include "ui/mark/RatingMark.h"
#include "ui/mark/SwitchMarks.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using testing::ElementsAre;

// The names here form the paths that the tests look up, so renaming an entry breaks its lookups.
// The ten rank marks are one YAML node repeated by alias, so they all share the path "Ranks/Rank".
// The two locks lie inside jackets, which makes their paths "Marks/A/Lock" and "Marks/B/Lock".
constexpr std::string_view kSheet = R"(
- name: Canvas
  Canvas:
  Image: {sprite: Ui/Background.png}
  children:
    - {name: Song, template: Ui/Cards/Music.template, Rect: {top: 40}}
    - {name: Chart, template: Ui/Cards/Fumen.template, Rect: {top: 216}}
    - {name: Large, template: Ui/Cards/LargeMusic.template, Rect: {top: 392, left: 0, width: 720}}
    - {name: Album, template: Ui/Cards/Album.template, Rect: {top: 392, right: 40}}
    - {name: Class, template: Ui/Marks/AttributeLabel.template, Rect: {top: 800, right: 40}}
    - {name: Account, template: Ui/Cards/Account.template, Rect: {top: 1032}}
    - name: Ranks
      Rect: {top: 1160, height: 400}
      GridLayout: {columns: 5, cell: [200, 200], align: Center}
      children:
        - &rank {name: Rank, template: Ui/Marks/Rating.template}
        - *rank
        - *rank
        - *rank
        - *rank
        - *rank
        - *rank
        - *rank
        - *rank
        - *rank
    - name: Marks
      Rect: {top: 1580, height: 140}
      HorizontalLayout: {spacing: 24, align: Center}
      children:
        - {name: Combo, template: Ui/Marks/FullCombo.template}
        - {name: Clear, template: Ui/Marks/Clear.template}
        - {name: Hold, template: Ui/Marks/Hold.template}
        - {name: Attribute, template: Ui/Marks/Attribute.template}
        - {name: Break, template: Ui/Marks/Break.template}
        - {name: New, template: Ui/Marks/New.template}
        - {name: A, template: Ui/Cards/Jacket.template, children: [{name: Lock, template: Ui/Marks/Lock.template}]}
        - {name: B, template: Ui/Cards/Jacket.template, children: [{name: Lock, template: Ui/Marks/Festival.template}]}
    - name: Levels
      Rect: {top: 1740, height: 140}
      HorizontalLayout: {spacing: 24, align: Center}
      children:
        - {name: Icon, template: Ui/Marks/Difficulty.template}
        - {name: Level, template: Ui/Marks/Level.template}
        - {name: Select, template: Ui/Marks/DifficultySelect.template}
)";

// GoogleTest builds the fixture anew for each test, so what one test sets on the sheet does not
// reach the next.
class MarksTest : public testing::Test {
protected:
    MarksTest() {
        app.LoadScene(kSheet);
        app.Step();
    }

    // Asks for the state in the hierarchy, so an active icon below an inactive parent counts as
    // hidden.
    static bool Shows(const std::string& path) {
        return Scenes::FindObject("Canvas/" + path)->IsActiveInHierarchy();
    }
    // The name may lead into a subfolder, as "Ranks/E" does for "Ui/Marks/Ranks/E.png".
    static std::shared_ptr<Sprite> Art(const std::string& name) {
        return Resources::Get<Sprite>("Ui/Marks/" + name + ".png");
    }

    // Puts "Canvas/" before the path. `app.Tap` does not go through here and needs the full path.
    template <class T>
    T& Find(const std::string& path) {
        return app.Find<T>("Canvas/" + path);
    }

    TestApplication app;
};

// Below 9 the tenths are dropped and not rounded: 89/10 gives "8". From 9 up the level is rounded
// to a tenth, so 997/100, or 9.97, becomes 10.0, while 37/4, or 9.25, lies halfway and goes to
// 9.2. The sizes of 80% and 60% match the label's default scales of 0.8 and 0.6.
TEST_F(MarksTest, ALevelShowsItsTenthsFromNineUp) {
    const std::pair<Fraction, std::string> cases[] = {
        {{89, 10}, "8"},
        {{90, 10}, "9<size=80%>.<size=60%>0"},
        {{105, 10}, "10<size=80%>.<size=60%>5"},
        {{17, 2}, "8"},
        {{19, 2}, "9<size=80%>.<size=60%>5"},
        {{37, 4}, "9<size=80%>.<size=60%>2"},
        {{997, 100}, "10<size=80%>.<size=60%>0"},
        {{}, "0"},
    };
    for (const auto& [level, text] : cases) {
        Find<PlayLevelLabel>("Levels/Level").SetLevel(level);
        EXPECT_EQ(Find<Text>("Levels/Level").GetText(), text) << level.ToString();
    }
    // Without rich text the size tags would appear as plain letters.
    EXPECT_TRUE(Find<Text>("Levels/Level").IsRich());
}

// The eleven names stand for the numbers 0 to 10. The mark has ten pictures, so 10 is past the
// end: `SetRating` logs it and returns before it touches the image, and "Excellent" is expected a
// second time.
TEST_F(MarksTest, EachRankHasItsPictureAndAnUnknownOneKeepsTheLast) {
    auto& mark = Find<RatingMark>("Ranks/Rank");
    int rank = 0;
    for (const std::string name :
         {"Unplayed", "E", "D", "C", "B", "A", "S", "SS", "SSS", "Excellent", "Excellent"}) {
        mark.SetRating(static_cast<ScoreRank>(rank++));
        EXPECT_EQ(Find<Image>("Ranks/Rank").GetSprite(), Art("Ranks/" + name)) << name;
    }
}

// The first tap yields Advance, so the selector begins at Basic, and the third tap comes back to
// it.
TEST_F(MarksTest, ClicksGoRoundTheDifficultiesAndTheIconShowsOnlyOne) {
    auto& select = Find<DifficultySelectImage>("Levels/Select");
    auto& icon = Find<DifficultyIcon>("Levels/Icon");
    std::vector<std::string> shown;
    // Adds the name of each active child to the list, so an icon that showed two difficulties at
    // once would make the list too long. It also checks that the selector's picture agrees with
    // the icon.
    const auto note = [&](PlayDifficulty difficulty) {
        icon.SetDifficulty(difficulty);
        for (const std::string name : {"Basic", "Advance", "Extreme"}) {
            if (!Shows("Levels/Icon/" + name)) continue;
            shown.push_back(name);
            EXPECT_EQ(Find<Image>("Levels/Select").GetSprite(), Art(name));
        }
    };
    select.OnChangeDifficulty().Subscribe(select, note);

    for (int click = 0; click < 3; ++click) app.Tap("Canvas/Levels/Select");
    // The number 3 must leave the selector at Basic. Given to the icon by the direct call to
    // `note`, it must show none of the three children, so the list keeps its three entries.
    select.SetDifficulty(PlayDifficulty{3});
    note(PlayDifficulty{3});
    EXPECT_THAT(shown, ElementsAre("Advance", "Extreme", "Basic"));
    EXPECT_EQ(select.Difficulty(), PlayDifficulty::Basic);
}

TEST_F(MarksTest, OnlyAChartWithAClassHasAMark) {
    auto& card = Find<FumenCard>("Chart");
    card.SetAttribute(FumenAttribute::TechnicalPattern);
    EXPECT_TRUE(Shows("Chart/Words/Attribute/Icon"));
    EXPECT_EQ(Find<Image>("Chart/Words/Attribute/Icon").GetSprite(), Art("Technical"));

    // An invalid class hides the icon, but the card must still return the value it was given.
    card.SetAttribute(FumenAttribute::InvalidPattern);
    EXPECT_FALSE(Shows("Chart/Words/Attribute/Icon"));
    EXPECT_EQ(card.Attribute(), FumenAttribute::InvalidPattern);
}

// Unlike the card's icon, which disappears, the label has words for an invalid class.
TEST_F(MarksTest, TheLabelNamesTheClassAndCallsAnInvalidOneNone) {
    using enum FumenAttribute;
    // Only the first entry spells out `std::pair`; the braced entries after it take their type
    // from it.
    for (const auto& [attribute, name] : {std::pair(ThumbPattern, "親指向け"),
                                          {InvalidPattern, "分類なし"},
                                          {TechnicalPattern, "テクニカル"}}) {
        Find<FumenAttributeLabel>("Class").SetAttribute(attribute);
        EXPECT_EQ(Find<Text>("Class").ShownText(), name);
    }
}

// The first tap selects the album and emits. The second finds it selected already and emits
// nothing. Once the owner has cleared the selection, the third tap emits again, which makes two
// choices from three taps.
TEST_F(MarksTest, AnAlbumStaysSelectedUntilItsOwnerSaysOtherwise) {
    auto& album = Find<AlbumCard>("Album");
    int choices = 0;
    album.OnSelect().Subscribe(album, [&] { ++choices; });
    app.Tap("Canvas/Album");
    app.Tap("Canvas/Album");
    EXPECT_TRUE(album.IsSelected());
    album.SetSelected(false);
    app.Tap("Canvas/Album");
    EXPECT_EQ(choices, 2);
}

TEST_F(MarksTest, SwitchesAndCardsShowWhatTheyAreGiven) {
    // Off comes before on, so each switch is seen in both states and the sheet is left with its
    // marks showing for the picture.
    for (const bool on : {false, true}) {
        Find<FullComboMark>("Marks/Combo").SetFullCombo(on);
        Find<PlayClearMark>("Marks/Clear").SetClear(on);
        Find<HoldMarkerIcon>("Marks/Hold").SetHasHoldMarker(on);
        Find<BreakMark>("Marks/Break").SetVisible(on);
        Find<NewMark>("Marks/New").SetLocked(on);
        Find<LockMark>("Marks/A/Lock").SetLocked(on);
        Find<FestivalMark>("Marks/B/Lock").SetLocked(on);
        Find<FumenCard>("Chart").SetOfficial(on);
        for (const char* path : {"Marks/Combo/Icon", "Marks/Hold/Icon", "Marks/Break/Mark", "Marks/New/Icon",
                                 "Marks/A/Lock/Cover", "Marks/B/Lock/Cover", "Chart/Words/Official"}) {
            EXPECT_EQ(Shows(path), on) << path;
        }
        // Nothing here calls `SetValid`: the long notes mark on the same object must follow
        // `SetHasHoldMarker`, so the icons of both components have to switch together.
        EXPECT_EQ(Find<LongNotesMark>("Marks/Hold").IsValid(), on);
        // The clear mark is hidden by its group's alpha and not by deactivation, so it is missing
        // from the list of paths above.
        EXPECT_EQ(Find<Group>("Marks/Clear").Alpha(), on ? 1 : 0);
    }

    // The same long title goes into the normal and the large card, so the picture shows how each
    // width copes with it.
    for (const char* song : {"Song", "Large"}) {
        Find<MusicCard>(song).SetTitle("木漏れ日のなかで、きみと数えた十六枚のタイルのこと");
        Find<MusicCard>(song).SetArtist("庭園楽団");
    }
    Find<FumenCard>("Chart").SetTitle("親指だけで踊る風車まつり");
    Find<FumenCard>("Chart").SetAuthor("こはる");
    Find<FumenCard>("Chart").SetAttribute(FumenAttribute::ThumbPattern);
    Find<FumenAttributeMark>("Marks/Attribute").SetAttribute(FumenAttribute::TechnicalPattern);
    Find<AlbumCard>("Album").SetTitle("夜の庭");
    Find<AlbumCard>("Album").SetSelected(true);
    Find<AccountStatusView>("Account").SetPlayerName("こはる");
    Find<AccountStatusView>("Account").SetPlayerIdentifier("1234-5678-9012");
    Find<PlayLevelLabel>("Levels/Level").SetLevel({104, 10});
    Find<DifficultySelectImage>("Levels/Select").SetDifficulty(PlayDifficulty::Advance);
    int rank = 0;
    // The marks share one path, so they are collected from their parent. Counting up from 0 gives
    // the ten marks the ranks 0 to 9, one for each picture.
    for (const Ref<RatingMark>& mark : Scenes::FindObject("Canvas/Ranks")->GetAllInChildren<RatingMark>()) {
        mark->SetRating(static_cast<ScoreRank>(rank++));
    }
    // The frame runs after the last setter, so that the picture is taken with all the new values
    // in place.
    app.Step();
    Picture::Take().Save("ui/cards-and-marks");
}

}  // namespace
}  // namespace Zentile
