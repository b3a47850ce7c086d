/*
 * Gives the view a graph, ranks and positions, and steps the application before it looks at the
 * bars, since they are painted in the next update.
 */
#include "play/views/SequenceGraphView.h"

#include <gtest/gtest.h>

#include "engine/testing/TestApplication.h"
#include "play/testing/ChartBuilder.h"

namespace Zentile {
namespace {

using namespace Engine;

TEST(SequenceGraphView, BarsShowDensityAndTakeTheirRankOnceTheCursorHasPassed) {
    Testing::TestApplication app;
    app.LoadScene(R"(
- name: Graph
  template: Play/Graph.template
  SequenceGraphView: {noneColor: "#000000", badColor: "#FF0000"}
)");
    constexpr Color kNone{0, 0, 0, 1}, kBad{1, 0, 0, 1};
    auto& view = app.Find<SequenceGraphView>("Graph");
    const auto bar = [&](int index) -> Image& {
        return app.Find<Image>(fmt::format("Graph/Bars/Element {}", index));
    };
    const Rect& cursor = app.Find<Rect>("Graph/Cursor");

    // Each section is one second.
    view.SetGraph(std::make_shared<SequenceGraph>(
        ChartBuilder(36'000).Run(0, 9, 1).Run(8700, 2, 1).Tap(9000, 0).Build()));
    // Thirty ranks reach sections 0 to 29, so bar 30 has to fall back to the neutral colour.
    view.SetRanks({std::vector(30, MusicGraphRank::Bad)});
    app.Step();
    EXPECT_EQ(bar(0).GetSprite()->Name(), "play/graph/bar8.png");
    EXPECT_EQ(bar(29).GetSprite()->Name(), "play/graph/bar2.png");
    EXPECT_FALSE(bar(1).IsEnabled());
    EXPECT_EQ(bar(29).GetColor(), kBad);
    EXPECT_EQ(bar(30).GetColor(), kNone);
    EXPECT_FALSE(cursor.GetObject().IsActive());

    // Section 29 ends at 30000 ms, so one millisecond decides its colour.
    for (const auto [position, color] : {std::pair{29'999, kNone}, {30'000, kBad}}) {
        view.SetPosition(position);
        app.Step();
        EXPECT_EQ(bar(29).GetColor(), color) << position;
    }
    EXPECT_TRUE(cursor.GetObject().IsActive());
    // With sections of one second, 30 of them make a quarter of a strip of 120.
    EXPECT_EQ(cursor.AnchorMin().x, 0.25f);

    // More ranks than sections have to be cut off, and without a graph the bars must vanish
    // although ranks and position are still set.
    view.SetRanks({std::vector(130, MusicGraphRank::Good)});
    view.SetGraph(nullptr);
    app.Step();
    EXPECT_FALSE(bar(0).IsEnabled());
}

}  // namespace
}  // namespace Zentile
