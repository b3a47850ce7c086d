/*
 * Checks three sets of rules as plain values, without an app or a scene: how songs are sorted,
 * which songs a filter hides, and which mode a play offer gets. Each test runs a table of cases
 * against a few hand-made inputs, chosen so that neighbouring cases differ in one aspect. The
 * expected results are song ids in order, or a mode for each offer.
 */
#include <gmock/gmock.h>

#include "scenes/select/model/FilterRules.h"
#include "scenes/select/model/SortRule.h"
#include "scenes/select/start/PlayOffer.h"

namespace Zentile {
namespace {

using Ids = std::vector<int>;
using enum ContentAccessibility;
using enum GenreCategory;

// Takes the level in tenths: 39 is level 3.9 and 105 is level 10.5.
Record<FumenSpecification> Chart(int tenths, FumenKind kind = FumenKind::Basic) {
    return MakeRecord<FumenSpecification>({.Level = Fraction(tenths, 10), .Kind = kind});
}

TEST(SortRule, OrdersByEachMethodAndKeepsEqualSongsInPlaceInBothDirections) {
    const auto song = [](int id, const char* name, const char* artist, int day,
                         RecordList<FumenSpecification> charts) {
        const auto acquired = Engine::DateTime::FromUnixSeconds(86'400 * day);
        return SongFacts{
            MakeRecord<Music>(
                {.Identifier = id, .NameKana = name, .ArtistKana = artist, .AcquiredDate = acquired}),
            std::move(charts)};
    };
    // By code points the hiragana of song 1 would precede all katakana.
    const SongFacts songs[] = {
        song(1, "さくら", "アオ", 2, {Chart(30)}),
        song(2, "アサ", "クロ", 1, {Chart(10, FumenKind::EditBasic), Chart(100)}),
        song(3, "カゼ", "アオ", 2, {Chart(10, FumenKind::Advance)}),
        song(4, "アサ", "アオ", 3, {Chart(30)}),
    };
    SongFactsList targets;
    // The list holds pointers into `songs`, so the array has to outlive it.
    for (const SongFacts& facts : songs) targets.push_back(&facts);

    using enum SortMethod;
    using enum SortOrder;
    // Songs 2 and 4 share a name and keep their input order in both directions. Songs 1, 3 and 4
    // share an artist and are ordered by name among themselves: 4, 3, 1, or 1, 3, 4 when
    // descending. Equal dates keep the input order 1, 3 instead. By level, song 2 counts as 10.0
    // because its `EditBasic` chart is passed over, and song 3, having no `Basic` chart, comes
    // last both ways. An unknown method sorts by name ascending, although this rule asks for
    // descending.
    const std::pair<SortRule, Ids> cases[] = {
        {{Name, Ascending}, {2, 4, 3, 1}},           {{Name, Descending}, {1, 3, 2, 4}},
        {{Artist, Ascending}, {4, 3, 1, 2}},         {{Artist, Descending}, {2, 1, 3, 4}},
        {{Level, Ascending}, {4, 1, 2, 3}},          {{Level, Descending}, {2, 1, 4, 3}},
        {{AcquiredDate, Ascending}, {2, 1, 3, 4}},   {{AcquiredDate, Descending}, {4, 1, 3, 2}},
        {{SortMethod{9}, Descending}, {2, 4, 3, 1}},
    };
    for (const auto& [rule, expected] : cases) {
        Ids sorted;
        for (const auto& music : rule.Sort(targets, PlayDifficulty::Basic))
            sorted.push_back(music->Identifier);
        EXPECT_EQ(sorted, expected) << static_cast<int>(rule.method) << ", " << static_cast<int>(rule.order);
    }
}

TEST(FilterRules, HidesASongWhenAllItsValuesOfOneRuleAreDisabled) {
    constexpr auto kBoth = PlayCapability{3};
    const auto song = [](int id, std::vector<GenreCategory> genres, ContentAccessibility extreme,
                         PlayCapability allows) {
        return MakeRecord<Music>({.Identifier = id,
                                  .Categories = std::move(genres),
                                  .FumenAccessibility = {.Extreme = extreme},
                                  .PlayCapability = allows});
    };
    // Song 3 allows `Arcade` alone and has no chart. Song 4 has no genre, which hides it in every
    // case below.
    const SongFacts songs[] = {
        {song(1, {Anime, Game}, GachaUnlock, kBoth), {Chart(39), Chart(105)}, ScoreRank::S},
        {song(2, {Game}, StoreUnlock, kBoth), {Chart(30)}, ScoreRank::None, FestivalStatus::Join},
        {song(3, {Pops}, Lock, PlayCapability::Arcade), {}},
        {song(4, {}, GachaUnlock, kBoth), {Chart(50)}},
    };
    struct Case {
        const char* name;
        FilterRules rules;
        Ids arcade;
        Ids unlimited;
    };
    // With level 3 off, song 1 stays through its 10.5 chart, while song 2 has only a 3.0 chart and
    // song 3 none at all. With `Lock` off, `Arcade` keeps song 1 for its `GachaUnlock` and
    // `Unlimited` keeps song 2 for its `StoreUnlock`. With `Playable` off the two swap, and
    // `Arcade` also shows the locked song 3.
    const Case cases[] = {
        {"nothing", {}, {1, 2, 3}, {1, 2}},
        {"one level", {.levels = {3}}, {1}, {1}},
        {"both levels", {.levels = {3, 10}}, {}, {}},
        {"one genre", {.category = {Game}}, {1, 3}, {1}},
        {"both genres", {.category = {Game, Anime}}, {3}, {}},
        {"unplayed", {.rating = {ScoreRank::None}}, {1}, {1}},
        {"locked", {.accessibility = {Accessibility::Lock}}, {1}, {2}},
        {"playable", {.accessibility = {Accessibility::Playable}}, {2, 3}, {1}},
        {"no festival", {.festival = {FestivalStatus::NotJoin}}, {2}, {2}},
    };
    for (const Case& test : cases) {
        const auto shown = [&](PlayCapability capability) {
            Ids ids;
            for (const SongFacts* kept : test.rules.Filter(songs, capability))
                ids.push_back(kept->music->Identifier);
            return ids;
        };
        EXPECT_EQ(shown(PlayCapability::Arcade), test.arcade) << test.name;
        EXPECT_EQ(shown(PlayCapability::Unlimited), test.unlimited) << test.name;
    }
}

TEST(PlayOffer, FollowsHowTheChartIsUnlockedInItsCategory) {
    using enum MusicPlayCategory;
    using enum PlayModeOptionPopup::ActiveMode;
    // With the last flag false, an `Arcade` offer on `GachaUnlock` is `Locked`, while an
    // `Unlimited` one on `StoreUnlock` stays `SinglePlayable`. With the first flag false, `Arcade`
    // on `Lock` is `Promoted` or `Locked` as the fifth value is false or true.
    const std::pair<PlayOffer, PlayModeOptionPopup::ActiveMode> cases[] = {
        {{true, Unlimited, StoreUnlock}, SinglePlayable},
        {{true, Unlimited, GachaUnlock, true}, Locked},
        {{true, Arcade, GachaUnlock, true}, Playable},
        {{true, Arcade, StoreUnlock, true}, Advertise},
        {{true, Arcade, Lock, false}, Promoted},
        {{true, Arcade, GachaUnlock, true, true, false}, Locked},
        {{true, Unlimited, StoreUnlock, true, true, false}, SinglePlayable},
        {{false, Unlimited, StoreUnlock}, Locked},
        {{false, Arcade, Lock, true, false}, Promoted},
        {{false, Arcade, Lock, true, true}, Locked},
        {{false, Arcade, GachaUnlock, true, false}, Locked},
    };
    for (int row = 0; const auto& [offer, mode] : cases) EXPECT_EQ(offer.Mode(), mode) << "row " << row++;
}

}  // namespace
}  // namespace Zentile
