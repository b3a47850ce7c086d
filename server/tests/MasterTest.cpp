/*
 * Loads the service's master data from the installed content and checks it against what depends on
 * it: the catalogue of art, the periods of events and the chart ids in players' records. The last
 * test puts one mistake at a time into a copy of the files and expects loading to throw an error
 * that names it.
 */
#include "server/master/Master.h"

#include <gmock/gmock.h>

#include "assets/catalog/AssetPathResolver.h"
#include "core/model/MarkerData.h"
#include "engine/base/Files.h"
#include "engine/setup/Installation.h"
#include "engine/testing/TemporaryFolder.h"
#include "engine/time/DateTime.h"
#include "server/Search.h"

using namespace Engine;

namespace Server {
namespace {

TEST(Master, AllArtThatItNamesIsInTheCatalogue) {
    const Master master = Master::Load(Installation::Content(), 0);
    std::vector<std::string> paths;
    for (const Song& song : master.songs) paths.push_back(song.jacket);
    for (const Item& item : master.items) paths.push_back(item.icon);
    for (const Lottery& lottery : master.lotteries) paths.push_back(lottery.art);
    for (const Pack& pack : master.packs) paths.push_back(pack.art);
    for (const LoginBonus& bonus : master.loginBonuses) paths.push_back(bonus.art);
    for (const Festival& festival : master.festivals) paths.push_back(festival.banner);
    for (const Skin& skin : master.skins) {
        // The paths of a skin's art are derived from its id by MarkerData, so they are asked for
        // there and not read from the master data.
        const Zentile::MarkerData marker{.Identifier = skin.id};
        paths.insert(paths.end(), {marker.MarkerPath(), marker.BannerPath()});
    }

    Baskel::AssetPathResolver catalogue("");
    ASSERT_TRUE(catalogue.Reload(Installation::Content() / "served/ab/ablist.json"));
    // Each path must resolve to exactly one file; none means a picture that cannot be shown.
    for (const std::string& path : paths) EXPECT_EQ(catalogue.Resolve(path).size(), 1u) << path;
}

TEST(Master, ItsEventsAreOnInWhateverYearTheServiceStarts) {
    // The year 2100 stands for a start long after the content was written: the periods have to be
    // worked out from the time given to Load.
    const Seconds now = DateTime::FromCivil({2100, 1, 1}, 0).UnixSeconds();
    const Master master = Master::Load(Installation::Content(), now);
    for (const MissionEvent& event : master.missionEvents) EXPECT_TRUE(event.period.Contains(now));
    for (const Festival& festival : master.festivals) EXPECT_TRUE(festival.period.Contains(now));
    for (const LoginBonus& bonus : master.loginBonuses)
        EXPECT_TRUE(!bonus.period || bonus.period->Contains(now)) << bonus.title;
}

TEST(Master, EachSongsChartsKeepTheIdsByWhichPlayersRecordsNameThem) {
    // Records refer to charts by these ids, so they must outlast a change in the order of songs.
    // The numbers are hexadecimal: the tenth song has 0000000a.
    const std::map<std::string, std::string> begins{
        {"First Light", "00000001"},        {"こもれび散歩道", "00000002"},
        {"Neon Tramline", "00000003"},      {"風車まつり", "00000004"},
        {"Pocket Comet", "00000005"},       {"雪あかりの手紙", "00000006"},
        {"朝市のポルカ", "00000007"},       {"蒼穹ランナー", "00000008"},
        {"硝子のオートマタ", "00000009"},   {"狐火ミッドナイト", "0000000a"},
        {"Paper Boat Shuffle", "0000000b"}, {"Thorn Citadel", "0000000c"},
        {"月下の舟歌", "0000000d"},         {"Tile by Tile", "0000000e"}};
    const Master master = Master::Load(Installation::Content(), 0);
    for (const auto& [title, begin] : begins) {
        for (const ChartKind kind : kDifficulties) {
            // For "Neon Tramline" and a kind whose number is 1 this gives
            // 00000003-0000-4000-8000-000000000001.
            const std::string id =
                fmt::format("{}-0000-4000-8000-00000000000{}", begin, static_cast<int>(kind));
            const Chart* chart = FindById(master.charts, id);
            ASSERT_TRUE(chart) << title;
            EXPECT_EQ(chart->title, title);
            EXPECT_EQ(chart->kind, kind);
        }
    }
}

TEST(Master, AMistakeInTheFilesStopsTheStartAndIsNamed) {
    struct Case {
        std::string file, right, wrong, complaint;
    };
    // Each case names a file, a passage in it, what replaces the passage and a part of the
    // expected complaint. An empty replacement removes the passage.
    const Case cases[] = {
        {"songs.yaml", "hidden: true", "hiden: true", "hiden"},
        {"songs.yaml", "recording: 2", "recording: 77", "recording 77"},
        {"songs.yaml", "2025-12-15", "2025-13-15", "songs.yaml:"},
        {"songs.yaml", "name: Sunday", "name: Monday", "Sunday Puddles has no reading"},
        {"store.yaml", "ability: coin", "ability: coins", "'coins'"},
        {"store.yaml", "songs: [6]", "songs: [66]", "song 66"},
        {"events.yaml", "quota: 10, ", "", "'quota' is missing"},
        {"events.yaml", "{item: 9,", "{item: 99,", "item 99"},
        {"lab.yaml", "author: ZADE-160", "author: ZADE-161", "ZADE-161-000-001 is no resident"},
        {"rules.yaml", "secondsPerPoint: 60", "secondsPerPoint: 0", "recovery time"},
    };
    for (const auto& [file, right, wrong, complaint] : cases) {
        const Testing::TemporaryFolder content;
        // Only the service folder is altered, so the served files are linked and not copied. Each
        // case gets a new copy, which keeps its mistake from reaching the next.
        std::filesystem::create_directory_symlink(Installation::Content() / "served", content / "served");
        std::filesystem::copy(Installation::Content() / "service", content / "service");
        std::string text(AsText(*Files::Read(content / "service" / file)));
        // Only the first occurrence is replaced. If the passage is no longer in the file, find
        // returns npos and replace throws, so an outdated case fails instead of testing unchanged
        // files.
        Files::Write(content / "service" / file, AsBytes(text.replace(text.find(right), right.size(), wrong)))
            .OrThrow();
        EXPECT_THAT([&] { Master::Load(content.Path(), 0); },
                    testing::ThrowsMessage<Error>(testing::HasSubstr(complaint)));
    }
}

}  // namespace
}  // namespace Server
