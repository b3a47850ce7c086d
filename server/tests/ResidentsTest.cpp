/*
 * Checks the charts of the residents, which the service adds to the lab from its master data. A
 * test service runs with residents switched on, and the tests change its stored world, restart it
 * and look at how the world and the master data are brought together. Rankings are asked for by
 * command, as a signed-in player would. The last test needs no service and compares the residents'
 * charts with the official ones they are made from.
 */
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "engine/setup/Installation.h"
#include "server/master/ChartNotes.h"
#include "server/rules/Residents.h"
#include "server/testing/TestService.h"

namespace Server {
namespace {

using nlohmann::json;

class ResidentsTest : public testing::Test {
protected:
    ResidentsTest() {
        const json account = service.Command("account.Regist", {{"device_id", "device"}});
        session =
            service.Command("account.SignIn", {{"token", account["token"]}, {"device_id", "device"}})["ssid"];
    }

    json Send(std::string_view command, json params) { return service.Command(command, params, session); }
    json Ranking(int rank, int term) {
        return Send("lab.GetRankSeqInfo", {{"rank", rank}, {"term", term}})["fumen_rank_list"];
    }

    // Declared before the session, so the service already runs when the constructor's body
    // registers and signs in.
    Testing::TestService service{[](ServiceSettings& settings) { settings.hasResidents = true; }};
    std::string session;
};

TEST_F(ResidentsTest, EveryRankingHasAnOrderOfItsOwnAndNeverRunsEmpty) {
    // More than a year passes, so the rankings of short terms would be empty if the residents'
    // dates stayed where they were at the start.
    service.clock.Advance(400 * kDay);
    std::set<std::vector<std::string>> orders;
    for (int rank = 2; rank <= 4; ++rank) {
        for (int term = 1; term <= 3; ++term) {
            std::vector<std::string> order;
            for (const json& entry : Ranking(rank, term)) order.push_back(entry["fumen_id"]);
            EXPECT_GT(order.size(), 10u);
            orders.insert(order);
        }
    }
    // Three ranks with three terms make nine rankings. Two with the same order would fall together
    // in the set and leave fewer.
    EXPECT_EQ(orders.size(), 9u);

    service.Change([now = service.clock.UtcNow().UnixSeconds()](World& world) {
        LabChart& chart = world.lab.emplace_back(world.lab.front());
        chart.id = "a player's";
        // The upload lies one second more than a day back. Two charts of residents are newer,
        // which puts it third, at index 2.
        chart.uploadedAt = now - kDay - 1;
    });
    service.Restart();
    for (int term = 1; term <= 3; ++term) EXPECT_FALSE(Ranking(1, term).empty()) << "new charts, " << term;
    EXPECT_EQ(Ranking(1, 1)[2]["fumen_id"], "a player's") << "the newest come first";
}

TEST_F(ResidentsTest, AStoredWorldFollowsTheMasterData) {
    const auto newest = [&] { return service.State().lab.back(); };
    const LabChart before = newest();
    // Makes the stored copy differ from the master data in level and votes; the restart must put
    // both back.
    service.Change([](World& world) {
        world.lab.back().level += 20;
        world.lab.back().votes.clear();
    });
    service.Restart();
    EXPECT_EQ(newest(), before);
}

TEST_F(ResidentsTest, AChartThatHasLeftTheMasterDataLeavesTheLabAndTheBookmarks) {
    const World before = service.State();
    service.Change([](World& world) {
        LabChart& withdrawn = world.lab.emplace_back(world.lab.front());
        // The changed last character gives an id that the master data does not know. The restart
        // has to remove the chart and the bookmark on it, or the bookmark would point at nothing.
        withdrawn.id.back() = '0';
        withdrawn.author = "a former resident";
        world.players.front().myList[withdrawn.id] = 1;
    });
    service.Restart();
    EXPECT_TRUE(service.State() == before);
}

TEST_F(ResidentsTest, ARealDownloadCountsAndOutlastsARestart) {
    const json before = Ranking(1, 1);
    Send("lab.DownloadSeq", {{"fumen_id", before[0]["fumen_id"]}});
    service.Restart();
    const json after = Ranking(1, 1);
    EXPECT_EQ(after.size(), before.size());
    EXPECT_EQ(after[0]["download_cnt"], before[0]["download_cnt"].get<int>() + 1);
}

TEST(Residents, EachChartIsItsSourceTurnedAndHasTheHoldsThatItClaims) {
    const Master master = Master::Load(Engine::Installation::Content(), 0);
    for (const ResidentChart& chart : master.residentCharts) {
        const std::string text = Residents::TextOf(master, chart);
        // Nothing is left out as unplayable, so players get the text as it was made.
        EXPECT_EQ(PlayablePart(text), text) << chart.title;
        const ChartNotes notes = ChartNotes::Read(text).value();
        ChartNotes source =
            *ChartNotes::Read(master.chartTexts.at(OfficialChartId(chart.song, chart.source)));
        // Lanes run from 0 to 15 on a field of four by four, so 15 - lane is half a turn: lane 0
        // becomes 15 and lane 5 becomes 10.
        for (int& lane : source.lanes) lane = 15 - lane;
        EXPECT_EQ(notes.lanes, source.lanes) << chart.title;
        EXPECT_EQ(notes.hasHolds, chart.hasHolds) << chart.title;
    }
}

}  // namespace
}  // namespace Server
