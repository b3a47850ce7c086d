/*
 * Runs each time operator against a scripted source and compares the frames in which values come
 * out. `Play` makes a fresh application for each call, so frame numbers and game time start anew,
 * and the first step is frame 1.
 */
#include "engine/stream/TimeOperators.h"

#include <fmt/ranges.h>
#include <gmock/gmock.h>

#include "engine/stream/Subject.h"
#include "engine/testing/TestApplication.h"

namespace Engine {
namespace {

/// Feeds `script` (frame, value) in the input step of 0.1 s frames; gives what came out as "frame:value".
template <class Operator>
std::string Play(Operator apply, std::multimap<int, int> script, int frames) {
    Testing::TestApplication app;
    Subject<int> source;
    std::vector<std::string> heard;
    At(FramePoint::AfterInput).Subscribe(Process(), [&] {
        for (const auto& [frame, value] : script) {
            if (frame == Time::Frame()) source.Emit(value);
        }
    });
    // Must be kept while the frames run, because the operator stops when its subscription ends.
    const Subscription listening = apply(source.AsStream()).Subscribe([&](const auto& value) {
        heard.push_back(fmt::format("{}:{}", Time::Frame(), value));
    });
    for (int frame = 0; frame < frames; ++frame) app.Step(0.1);
    return fmt::format("{}", fmt::join(heard, " "));
}

TEST(TimeOperators, EachPassesTheRightValuesInTheRightFrames) {
    const std::multimap<int, int> script{{1, 10}, {1, 11}, {2, 20}, {3, 30}, {6, 60}};
    using In = Stream<int>;
    EXPECT_EQ(Play(AfterQuietFrame<int>, script, 9), "4:30 7:60");
    EXPECT_EQ(Play(LastOfFrame<int>, script, 9), "1:11 2:20 3:30 6:60");
    EXPECT_EQ(Play([](In in) { return FirstPerSpan(in, 0.5); }, script, 9), "1:10 6:60");
    EXPECT_EQ(Play([](In in) { return DelayFrames(in, 2); }, script, 9), "3:10 3:11 4:20 5:30 8:60");
    // 0.25 s is two and a half frames, so a value from frame 1 comes out in frame 4.
    EXPECT_EQ(Play([](In in) { return DelaySeconds(in, 0.25); }, script, 9), "4:10 4:11 5:20 6:30 9:60");
    // The third value closes a batch in frame 2; the next ones close 0.5 s apart, in frames 7 and
    // 12.
    EXPECT_EQ(Play([](In in) { return Window(in, 0.5, 3); }, script, 12), "2:[10, 11, 20] 7:[30, 60] 12:[]");
    EXPECT_EQ(Play([](In) { return Watch([] { return Time::Frame() / 4; }); }, {}, 9), "1:0 4:1 8:2");
    EXPECT_EQ(Play([](In) { return AfterQuietFrame(Watch(Time::Frame)); }, {}, 9), "");
}

}  // namespace
}  // namespace Engine
