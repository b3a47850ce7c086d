/*
 * Feeds errors to a view on each scale and checks the text, its colour and the animator's state
 * together.
 */
#include "play/views/PlayJudgeErrorView.h"

#include <gtest/gtest.h>

#include "engine/motion/animator/Animator.h"
#include "engine/testing/TestApplication.h"
#include "engine/text/Text.h"

namespace Zentile {
namespace {

using namespace Engine;

TEST(PlayJudgeErrorView, EarlyIsAPlusAndLateAMinusOnEachScale) {
    Testing::TestApplication app;
    // The first element of the lane has no view, so it must be passed over and the second still
    // written.
    app.LoadScene(R"(
- name: Errors
  PlayJudgeErrorView: {elements: [{lane: Lane3}, {lane: Lane3, view: Errors}]}
  Text:
  Group:
  Animator: {controller: Play/JudgeError.animator}
)");
    auto& view = app.Find<PlayJudgeErrorView>("Errors");
    auto& text = app.Find<Text>("Errors");
    auto& animator = app.Find<Animator>("Errors");
    // Clears text, colour and state before each call, so that the result of the former case cannot
    // pass for a new one.
    const auto show = [&](int error, Lane lane = Lane::Lane3) {
        text.SetText("");
        text.SetColor({0, 0, 0, 0});
        animator.Play("Hidden");
        view.Show({Judgement::FastPerfect, error}, lane);
        return text.GetText();
    };

    using enum JudgeErrorScale;
    constexpr Color kBlue{0, 0, 1, 1}, kRed{1, 0, 0, 1}, kWhite{}, kNone{0, 0, 0, 0};
    // The cases sit at the limits: -30 is the last valid error and -30 / 4 is cut to -7, while 19
    // is just under the threshold.
    const struct {
        JudgeErrorScale scale;
        int error;
        std::string shown;
        Color color;
    } kCases[] = {{Normal, -30, "+7", kBlue},      {Normal, -31, "", kNone},
                  {Normal, 31, "", kNone},         {Normal, 19, "", kNone},
                  {Normal, 20, "-5", kRed},        {Millisecond, 0, "0", kWhite},
                  {Millisecond, 3, "-3 ms", kRed}, {Millisecond, -7, "+7 ms", kBlue},
                  {F60, -16, "0", kWhite},         {F60, -17, "+1", kBlue}};
    for (const auto& [scale, error, shown, color] : kCases) {
        view.ErrorScale = scale;
        EXPECT_EQ(show(error), shown) << error;
        EXPECT_EQ(text.GetColor(), color) << error;
        // An empty text means that nothing was written, and "0" is written without playing "Show".
        EXPECT_EQ(animator.CurrentState() == "Show", shown.size() > 1) << error;
    }
    // The scale is still F60 from the last case, on which 25 would read "-1", so only the lane
    // keeps it away.
    EXPECT_EQ(show(25, Lane::Lane4), "");
    view.SuppressedJustError = true;
    EXPECT_EQ(show(25), "");
}

}  // namespace
}  // namespace Zentile
