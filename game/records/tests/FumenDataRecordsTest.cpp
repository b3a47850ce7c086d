/*
 * Checks how the notes and tempos of a chart are fetched: overlapping loads share a request,
 * loaded charts are kept, failures give null and are forgotten, and a Lab chart takes its tempos
 * from its song. The fixture refreshes the chart list first, because `Load` takes a record from
 * it, and then discards the commands of that refresh so that each test sees its own alone.
 */
#include "records/songs/FumenDataRecords.h"

#include "play/chart/FumenData.h"
#include "records/local/CacheAssets.h"
#include "records/songs/FumenRecords.h"
#include "records/tests/RecordsFixture.h"

using namespace Engine;
using testing::ElementsAre;

namespace Zentile::Testing {
namespace {

constexpr const char* kOfficial = "music.GetOfficialFumenData";
constexpr const char* kLab = "lab.DownloadSeq";

struct ChartData : RecordsFixture {
    ChartData() {
        EXPECT_TRUE(Await(FumenRecords::Reset()));
        Server().TakeCommands();
        AnswerOfficial();
        // The tempo of 1 differs from both official tempos, so a comparison shows whose were used.
        Server().Answer(kLab, R"({"music_id": 1, "fumen_data": "0,TEMPO,1\n300,PLAY,5\n900,END,0\n"})");
    }

    void AnswerOfficial() {
        Server().Answer(kOfficial,
                        R"({"official_fumen_data": "0,TEMPO,500000\n600,TEMPO,400000\n900,END,0\n"})");
    }

    static Task<FumenDataRecords::Chart> Load(int chart) {
        return FumenDataRecords::Load(FumenRecords::Get(SampleGuid(chart)));
    }
};

TEST_F(ChartData, ThreeLoadsInOneFrameShareOneRequestAndOneObject) {
    const auto loads = {Load(11), Load(11), Load(11)};
    const auto chart = Await(*loads.begin());
    ASSERT_NE(chart, nullptr);
    for (const auto& load : loads) EXPECT_EQ(load.Result(), chart);
    // A loaded chart is there at once, without another frame. Chart 99 is in no list, so its
    // record is null and no request goes out.
    EXPECT_EQ(Load(11).Result(), chart);
    EXPECT_EQ(Load(99).Result(), nullptr);
    EXPECT_THAT(Server().TakeCommands(), ElementsAre(kOfficial));
}

TEST_F(ChartData, NoFailureIsRememberedOrThrown) {
    for (const char* reply :
         {R"({"resultCode": 500})", R"({"resultCode": 200})", R"({"resultCode": 401})", R"({"result": {}})",
          R"({"result": {"official_fumen_data": "no,chart,text"}})"}) {
        Server().AnswerWhole(kOfficial, reply);
        const auto first = Load(11);
        // The second load joins the first, so each reply costs one request; that the next reply is
        // requested at all shows that the failure was not kept.
        EXPECT_EQ(Await(Load(11)), nullptr) << reply;
        EXPECT_EQ(first.Result(), nullptr);
        EXPECT_THAT(Server().TakeCommands(), ElementsAre(kOfficial));
    }
    AnswerOfficial();
    EXPECT_NE(Await(Load(11)), nullptr);
}

TEST_F(ChartData, ALabChartGetsItsSongsTemposOrNothing) {
    Server().Refuse(kOfficial, 500);
    EXPECT_EQ(Await(Load(19)), nullptr);
    EXPECT_THAT(Server().TakeCommands(), ElementsAre(kLab, kOfficial));

    AnswerOfficial();
    const auto chart = Await(Load(19));
    ASSERT_NE(chart, nullptr);
    EXPECT_EQ(chart->ShortNotes().size(), 1u);
    // Chart 10 is ready without waiting, because loading chart 19 has already fetched it for its
    // tempos.
    EXPECT_TRUE(std::ranges::equal(chart->Tempos(), Load(10).Result()->Tempos()));
    EXPECT_THAT(Server().TakeCommands(), ElementsAre(kLab, kOfficial));
}

TEST_F(ChartData, ALabChartOnTheDeviceNeedsNoRequest) {
    // The stored text has no tempo line, and still not even the official chart is requested.
    ASSERT_TRUE(CacheAssets::Save("Edits/Data/" + SampleGuid(19), "1200,END,0\n"));
    EXPECT_EQ(Await(Load(19))->Duration(), Sector(1200));
    EXPECT_THAT(Server().TakeCommands(), ElementsAre());
}

TEST_F(ChartData, AFetchGoesOnForOthersWhenTheSceneThatBeganItEnds) {
    {
        // The first load belongs to the card, which ends with its scene. The second is begun
        // outside this scope and must still get its chart.
        const Home::Scope scope(Object::Create("Card").TaskHome());
        Load(19);
    }
    const auto joined = Load(19);
    App().LoadScene("- name: Next");
    EXPECT_NE(Await(joined), nullptr);
}

}  // namespace
}  // namespace Zentile::Testing
