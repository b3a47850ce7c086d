/*
 * Pins down the rules of songs, charts and markers with small records made in place. Songs are
 * checked for playability, download, sorting and tempo range, charts for deletion rights, equality
 * and kind, and markers for their asset paths. Records are compared by pointer, so even songs with
 * equal fields are told apart.
 */
#include "core/model/Music.h"

#include <gmock/gmock.h>

#include "core/model/FumenSpecification.h"
#include "core/model/MarkerData.h"

namespace Zentile {
namespace {

TEST(Music, IsPlayableInTheCategoriesWhoseBitsItHas) {
    const auto with = [](int bits) {
        return MakeRecord<Music>({.Identifier = 1, .PlayCapability = PlayCapability(bits)});
    };
    EXPECT_TRUE(MusicSupport::IsPlayable(with(3), PlayCapability::Arcade));
    EXPECT_TRUE(MusicSupport::IsPlayable(with(3), PlayCapability::Unlimited));
    EXPECT_FALSE(MusicSupport::IsPlayable(with(2), PlayCapability::Arcade));
    // Asking for `None` must fail even for a real song, so an empty request does not count as met.
    EXPECT_FALSE(MusicSupport::IsPlayable(with(2), PlayCapability::None));
    EXPECT_FALSE(MusicSupport::IsPlayable(Music::Default(), PlayCapability::None));
    EXPECT_FALSE(MusicSupport::IsPlayable(nullptr, PlayCapability::Arcade));
}

TEST(Music, IsDownloadedWhenItsBasicChartCameFromTheStore) {
    RecordList<Music> songs{nullptr};
    for (int bits = 0; bits < 4; ++bits) {
        // The null at the front shifts the songs, so songs[3] and songs[4] hold bits 2 and 3. The
        // second chart is `StoreUnlock` in every song, which shows that it does not decide the
        // result.
        songs.push_back(MakeRecord<Music>(
            {.Identifier = 1,
             .FumenAccessibility = {ContentAccessibility(bits), ContentAccessibility::StoreUnlock}}));
    }
    EXPECT_THAT(MusicSupport::Downloadables(songs), testing::ElementsAre(songs[3], songs[4]));
}

TEST(Music, SortsByTheSoundOfItsReadingAndKeepsTiesInOrder) {
    RecordList<Music> songs;
    for (const char* reading : {"さくら", "カモメ", "Beta", "あお", "alpha", "あお"}) {
        songs.push_back(MakeRecord<Music>({.NameKana = reading}));
    }
    // Plain code point order would put "Beta" before "alpha" and さくら before カモメ, so letter case
    // and the kind of kana must not matter. The two あお songs are distinct records, which makes
    // their order testable.
    EXPECT_THAT(MusicSupport::SortByName(songs),
                testing::ElementsAre(songs[4], songs[2], songs[3], songs[5], songs[1], songs[0]));
}

TEST(Music, HasATempoRangeOnlyBeyondRounding) {
    EXPECT_FALSE((RangeValue{0, 0}.HasRange()));
    // As a float, 120.00001f lies one step above 120, so an exact comparison would report a range
    // here.
    EXPECT_FALSE((RangeValue{120, 120.00001f}.HasRange()));
    EXPECT_TRUE((RangeValue{120, 120.01f}.HasRange()));
}

TEST(FumenSpecification, OnlyItsAuthorMayDeleteIt) {
    const auto chart = MakeRecord<FumenSpecification>({.Identifier = "c", .Author = "A"});
    EXPECT_TRUE(FumenSpecSupport::IsAllowedDeletingBy(chart, "A"));
    EXPECT_FALSE(FumenSpecSupport::IsAllowedDeletingBy(chart, "a"));
    // A missing author and a missing user must not pass for a match.
    EXPECT_FALSE(FumenSpecSupport::IsAllowedDeletingBy(FumenSpecification::Default(), {}));
}

TEST(FumenSpecification, EqualsAnotherByItsIdUnlessItHasNone) {
    const auto chart = [](const char* id) { return MakeRecord<FumenSpecification>({.Identifier = id}); };
    EXPECT_TRUE(IdentifiableExtend::IsEqual(chart("c"), chart("c")));
    EXPECT_FALSE(IdentifiableExtend::IsEqual(chart("c"), chart("C")));
    EXPECT_FALSE(IdentifiableExtend::IsEqual(chart("c"), Record<FumenSpecification>()));
    // Both sides are the same shared record, yet its empty text id makes it equal to nothing,
    // itself included.
    EXPECT_FALSE(IdentifiableExtend::IsEqual(FumenSpecification::Default(), FumenSpecification::Default()));
}

TEST(FumenKind, TellsItsDifficultyAndWhetherItIsOfficial) {
    using enum PlayDifficulty;
    const std::tuple<int, PlayDifficulty, bool> cases[] = {
        {1, Basic, true},    {2, Advance, true},    {3, Extreme, true},    {100, Basic, true},
        {101, Basic, false}, {102, Advance, false}, {103, Extreme, false}, {4, Basic, false},
    };
    for (const auto& [number, difficulty, isOfficial] : cases) {
        EXPECT_EQ(EnumExtend::ToDifficulty(FumenKind{number}), difficulty) << number;
        EXPECT_EQ(EnumExtend::IsOfficial(FumenKind{number}), isOfficial) << number;
    }
}

TEST(MarkerData, PadsItsIdToFourDigitsInPaths) {
    EXPECT_EQ(MarkerData{7}.MarkerPath(), "Varnex/AssetBundles/Markers/Packets/MarkerAsset0007.asset");
    // Four digits are a minimum width: 7 becomes 0007, but 12345 is kept whole.
    EXPECT_EQ(MarkerData{12345}.BannerPath(),
              "Varnex/AssetBundles/Markers/Banners/Textures/tm12345_banner.png");
}

}  // namespace
}  // namespace Zentile
