/*
 * Checks how text and collections of notes become a chart, and how a chart becomes text again.
 * Text keeps the order of its lines, while collections are sorted; both number the notes from 0
 * and drop tempos after the end. Malformed text throws from the constructor, whereas `Parse` gives
 * a result that can be tested and asked for its message.
 */
#include "play/chart/FumenData.h"

#include <fmt/core.h>
#include <gmock/gmock.h>

#include <cmath>

#include "play/chart/FumenSerializer.h"

namespace Zentile {
namespace {

using namespace Engine;
using enum Lane;
using enum SeparatorSignType;
using testing::ElementsAre;
using testing::IsEmpty;

std::string WriteHold(Lane lane, Lane chip, int ticks) {
    const LongNote holds[] = {{0, Sector(0), lane, Sector(ticks), chip}};
    return FumenSerializer::Serialize(FumenData({}, holds, Sector(0), {}, {}));
}

TEST(FumenData, TextKeepsTheOrderOfItsLines) {
    const FumenData chart(
        "     900,PLAY    ,       5\r\n"
        "1234 ,\tLONG, 76981 ,ignored\n"
        "0,play,1\r"
        "0,SWIPE\n"
        "-3,PLAY,+15\n"
        "600,HAKU,any text\n"
        "0,MEASURE\n"
        "601,HAKU,0\n"
        "600,TEMPO,400000\n"
        "601,TEMPO,500000\n"
        "9,END,0\n"
        "600,END,0");
    const ShortNote first{0, Sector(900), Lane5};
    // 76981 is 300 * 256 + 181: the duration is 300, and 181 holds lane 5, way 3 (right) and
    // distance 2, hence the chip at lane 7.
    const LongNote hold{1, Sector(1234), Lane5, Sector(300), Lane7};
    const ShortNote last{2, Sector(-3), Lane15};
    EXPECT_THAT(chart.Notes(), ElementsAre(first, hold, last));
    EXPECT_THAT(chart.ShortNotes(), ElementsAre(first, last));
    EXPECT_THAT(chart.LongNotes(), ElementsAre(hold));
    EXPECT_EQ(chart.JudgePointsCount(), 4);
    // The last END wins over the one at 9, and it cuts off the sign and the tempo at 601 although
    // they stand before it.
    EXPECT_EQ(chart.Duration(), Sector(600));
    EXPECT_THAT(chart.MusicalSigns(),
                ElementsAre(MusicalSign{Sector(600), Haku}, MusicalSign{Sector(0), Measure}));
    EXPECT_THAT(chart.SectionSigns(), ElementsAre(MusicalSign{Sector(600), Haku}));
    // 400000 microseconds a beat make 60000000 / 400000 = 150 beats a minute.
    EXPECT_THAT(chart.Tempos(), ElementsAre(TempoSeparator{Sector(600), 150}));
}

TEST(FumenData, AChartNeedsANoteToBeValid) {
    const FumenData silent("0,TEMPO,0\n1,HAKU,0\n");
    EXPECT_FALSE(FumenDataExtend::IsValid(&silent));
    EXPECT_THAT(silent.MusicalSigns(), IsEmpty());
    EXPECT_TRUE(std::isinf(silent.Tempos()[0].Bpm));
    const FumenData single("0,PLAY,0");
    EXPECT_TRUE(FumenDataExtend::IsValid(&single));
}

TEST(FumenData, MalformedTextIsRefusedWithItsLine) {
    // An empty field is a format error, and a position is read even when the tag is unknown, as in
    // `x,OTHER`.
    for (const char* text :
         {"\n", "0,END\n\n", "x,END", "1.5,END", "+-1,END", "0,PLAY,", "0,TEMPO,1 2", "x,OTHER"}) {
        EXPECT_THROW(FumenData{text}, FormatError) << text;
    }
    for (const char* text : {"2147483648,END", "0,LONG,-2147483649"}) {
        EXPECT_THROW(FumenData{text}, OverflowError) << text;
    }
    // A field that is missing altogether counts as out of range, unlike the empty one in
    // `0,PLAY,`.
    for (const char* text : {"0", "0,PLAY", "0,LONG", "0,TEMPO", "0,PLAY,16", "0,PLAY,-1"}) {
        EXPECT_THROW(FumenData{text}, OutOfRangeError) << text;
    }
    EXPECT_EQ(FumenData::Parse("0,PLAY,1\r\n0,PLAY,16\r\n").Why().message, "line 2: lane 16 is no panel");
}

TEST(FumenData, TheNumberOfNotesIsBounded) {
    // Taps and holds share the limit: one hold after the last allowed tap is too much.
    std::string text;
    for (std::size_t i = 0; i < FumenData::kMaxNotes; ++i) text += "0,PLAY,0\n";
    EXPECT_TRUE(FumenData::Parse(text));
    EXPECT_FALSE(FumenData::Parse(text + "0,LONG,0\n"));
}

TEST(FumenData, CollectionsAreSortedTapsFirstAndNumberedAnew) {
    const ShortNote taps[] = {{7, Sector(50), Lane1}, {8, Sector(10), Lane3}, {9, Sector(10), Lane2}};
    const LongNote holds[] = {{3, Sector(10), Lane0, Sector(5), Lane4}};
    const TempoSeparator tempos[] = {{Sector(20), 90}, {Sector(61), 60}, {Sector(0), 120}};
    const FumenData chart(taps, holds, Sector(60), tempos, {});
    // At 10 the taps keep their given order, lane 3 before lane 2, and go before the hold.
    EXPECT_THAT(chart.Notes(), ElementsAre(ShortNote{0, Sector(10), Lane3}, ShortNote{1, Sector(10), Lane2},
                                           LongNote{2, Sector(10), Lane0, Sector(5), Lane4},
                                           ShortNote{3, Sector(50), Lane1}));
    EXPECT_THAT(chart.Tempos(), ElementsAre(tempos[2], tempos[0]));
}

TEST(FumenSerializer, WritesColumnsByPositionThenKind) {
    const FumenData chart(
        "1234,LONG,76981\n0,LONG,320084\n0,PLAY,9\n0,PLAY,2\n0,TEMPO,400000\n0,HAKU\n0,MEASURE\n0,END\n-5,"
        "PLAY,0\n"
        "1,HAKU");
    EXPECT_EQ(FumenSerializer::Serialize(chart),
              "      -5,PLAY    ,       0\r\n"
              "       0,END     ,       0\r\n"
              "       0,MEASURE ,       0\r\n"
              "       0,HAKU    ,       0\r\n"
              "       0,TEMPO   ,  400000\r\n"
              "       0,PLAY    ,       9\r\n"
              "       0,PLAY    ,       2\r\n"
              "       0,LONG    ,  320084\r\n"
              "    1234,LONG    ,   76981\r\n");
}

TEST(FumenSerializer, HoldsKeepWhatTheirBitsCanHold) {
    // Lane 4 to 10 is two right and one down, so the chip moves into the row, to lane 6. From 5 to
    // 10 it is one each way, neither line is nearer, and the hold is refused.
    const struct {
        Lane lane, chip, chipRead;
    } kChips[] = {{Lane12, Lane0, Lane0},
                  {Lane1, Lane5, Lane5},
                  {Lane6, Lane4, Lane4},
                  {Lane0, Lane3, Lane3},
                  {Lane4, Lane10, Lane6}};
    for (const auto [lane, chip, chipRead] : kChips) {
        // 65536 + 100 needs a seventeenth bit, which is lost, so 100 ticks come back.
        EXPECT_THAT(FumenData(WriteHold(lane, chip, 65536 + 100)).LongNotes(),
                    ElementsAre(LongNote{0, Sector(0), lane, Sector(100), chipRead}));
    }
    EXPECT_THROW(WriteHold(Lane5, Lane5, 1), NotSupportedError);
    EXPECT_THROW(WriteHold(Lane5, Lane10, 1), NotSupportedError);

    // Lane 3, way 0 (up) and distance 1 lead off the grid.
    const int upFromTheTopRow = 3 + 64;
    EXPECT_EQ(FumenData(fmt::format("0,LONG,{}", upFromTheTopRow)).LongNotes()[0].Chip, Lane0);
}

TEST(FumenSerializer, TemposAreTruncatedAndNeverOverflow) {
    // 60000000 / 145 is 413793.1, cut to 413793. A tempo of 0 would give an endless beat and is
    // held at the largest `int`.
    const std::pair<float, int> kTempos[] = {{145, 413793}, {INFINITY, 0}, {NAN, 0}, {0, 2147483647}};
    for (const auto [bpm, written] : kTempos) {
        const TempoSeparator tempos[] = {{Sector(0), bpm}};
        EXPECT_THAT(FumenSerializer::Serialize(FumenData({}, {}, Sector(0), tempos, {})),
                    testing::EndsWith(fmt::format("TEMPO   ,{:>8}\r\n", written)));
    }
}

}  // namespace
}  // namespace Zentile
