/*
 * Holds the charts served with the songs to the game's own analysis. For each song in the list it
 * reads three chart texts, checks that two thumbs can play them, and compares the analysed level
 * with the level that the list states.
 */
#include <fmt/core.h>
#include <gtest/gtest.h>

#include "core/util/Parser.h"
#include "engine/base/Files.h"
#include "engine/setup/Installation.h"
#include "play/analysis/FumenCheckerExtension.h"
#include "play/analysis/MusicLevelAnalyzer.h"
#include "play/chart/FumenData.h"

namespace Zentile {
namespace {

using namespace Engine;

std::string ReadServed(const std::string& path) {
    return std::string(AsText(*Files::Read(Installation::Content() / "served/songs" / path)));
}

/// The composer links none of the game, so only here do its charts meet the game's own rules.
TEST(ComposedCharts, AllCanBePlayedWithTwoThumbsAndAreAboutAsHardAsTheySay) {
    const JsonArray songs = *Json::Parse(ReadServed("songs.json"))->As<JsonArray>();
    // With an empty list the loop would check nothing and the test would pass.
    ASSERT_FALSE(songs.empty());
    for (const Json& entry : songs) {
        const JsonObject& song = *entry.As<JsonObject>();
        const Parser levels(*song.Find("levels")->As<JsonObject>());
        for (const char* difficulty : {"basic", "advance", "extreme"}) {
            const std::string path = fmt::format("{}/{}.txt", Parser(song).Int("id"), difficulty);
            const FumenData chart(ReadServed(path));
            EXPECT_EQ(FumenCheckerExtension::GetAttribute(chart), FumenAttribute::ThumbPattern) << path;

            const double analysed = MusicLevelAnalyzer::Analyze(chart, HeldPanels::Counted).LevelPoint();
            // The list states levels times ten, so 75 means 7.5. The analysis can fall outside 1
            // to 10 and is cut to that range first; a difference of up to 1 passes.
            EXPECT_NEAR(levels.Int(difficulty) / 10.0, std::clamp(analysed, 1.0, 10.0), 1) << path;
        }
    }
}

}  // namespace
}  // namespace Zentile
