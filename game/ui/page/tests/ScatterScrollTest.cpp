/*
 * Plays drags, flicks and wheel events on a carousel, or calls it directly, and reads the outcome
 * off the positions of its items. Load() builds the scene, subscribes to both streams and sets the
 * count; from then on `created` and `changes` record what a test causes. Strip() writes the order
 * of the items as text such as "4[0]1". A slide needs time to end, so tests step the application
 * before they read the strip after one.
 */
#include "ui/page/ScatterScroll.h"

#include <gmock/gmock.h>

#include "engine/canvas/Graphic.h"
#include "engine/testing/TestApplication.h"

using namespace Engine;

namespace Zentile {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

class ScatterScrollTest : public testing::Test {
protected:
    /// Three slots, each as wide as the screen, unless the template's own are asked for.
    void Load(int count, std::string_view mode = "Banner",
              std::string_view slots = "capacity: 3, stride: 1080, scrollThreshold: 0.4") {
        // The pivot lies in a corner, so the item stands centred in its slot only if Place() makes
        // up for it.
        app.AddResource("Item.template", "{name: Item, Rect: {width: 900, height: 200, pivot: [0, 1]}}");
        app.LoadScene(fmt::format(R"(
- name: Canvas
  Canvas:
  children:
    - name: Carousel
      template: Ui/Pages/Carousel.template
      ScatterScroll: {{prefab: Item.template, mode: {}, {}}}
)",
                                  mode, slots));
        carousel = app.Find<ScatterScroll>("Canvas/Carousel");
        carousel->OnCreateItem().Subscribe(*carousel, [this](const ScatterScroll::Item& item) {
            item.instance->SetName(std::to_string(item.index));
            created.push_back(item.index);
        });
        carousel->OnChangeItem().Subscribe(*carousel, [this](const ScatterScroll::Change& change) {
            // The emitted instance must be the item that was made for that index.
            EXPECT_EQ(change.instance->Name(), std::to_string(change.index));
            changes.emplace_back(change.index, change.direction);
        });
        // The subscriptions are in place by now, so each item gets its name as it is made. The
        // first items are then forgotten, and tests see just the later ones.
        carousel->SetCount(count);
        app.Step();
        created.clear();
    }

    /// The elements from left to right, with the one in the middle of the screen in brackets.
    std::string Strip() const {
        // Keyed by their centres, the items come out sorted from left to right.
        std::map<float, std::string> items;
        for (const Object* item : carousel->Content()->GetObject().Children())
            items[item->Get<Rect>()->WorldBounds().Center().x] = item->Name();
        std::string strip;
        for (const auto& [x, name] : items) strip += std::abs(x - 540) < 0.5f ? "[" + name + "]" : name;
        return strip;
    }

    void Play(const Hand& hand) {
        app.Play(hand);
        app.StepFor(0.3);
    }

    Testing::TestApplication app;
    Ref<ScatterScroll> carousel;
    std::vector<int> created;
    std::vector<std::pair<int, Direction>> changes;
};

TEST_F(ScatterScrollTest, ASlideMakesOnlyTheItemThatComesInAndWrapsAround) {
    Load(5);
    EXPECT_EQ(Strip(), "4[0]1");
    carousel->Previous();
    // This call is turned away, as the first slide is still running.
    carousel->Previous();
    EXPECT_TRUE(carousel->IsPlaying());
    app.StepFor(0.3);
    EXPECT_EQ(Strip(), "3[4]0");
    carousel->Advance();
    app.StepFor(0.3);
    EXPECT_EQ(Strip(), "4[0]1");
    // Going back to 4 brings in 3, and going on to 0 brings in 1; the other two items stay each
    // time.
    EXPECT_THAT(created, ElementsAre(3, 1));
    EXPECT_THAT(changes, ElementsAre(Pair(4, Direction::Back), Pair(0, Direction::Forward)));
}

TEST_F(ScatterScrollTest, ABannerSnapsBackUnlessItWasDraggedPastTheThreshold) {
    Load(5);
    const auto drag = [&](float slots) {
        const Vector2 from{slots < 0 ? 900.f : 100.f, 960};
        Play(Hand().Drag(from, from + Vector2{slots * 1080, 0}));
        return Strip();
    };
    EXPECT_EQ(drag(-0.3f), "4[0]1");
    EXPECT_THAT(changes, IsEmpty());
    // Half a slot is 540 pixels; less the threshold of 0.4 it rounds up to one element.
    EXPECT_EQ(drag(-0.5f), "0[1]2");
    EXPECT_EQ(drag(0.5f), "4[0]1");
    EXPECT_THAT(changes, ElementsAre(Pair(1, Direction::Forward), Pair(0, Direction::Back)));
}

TEST_F(ScatterScrollTest, EachOfFiveQuickFlicksTurnsTheTemplatesOwnByOne) {
    Load(9, "Banner", "");
    for (int flick = 1; flick <= 5; ++flick) {
        app.Play(Hand().Flick(Vector2{800, 960}, Vector2{400, 960}));
        // Just 0.1 seconds pass between the flicks, and none of them may be lost.
        app.StepFor(0.1);
    }
    app.StepFor(0.3);
    EXPECT_EQ(carousel->Selected(), 5);
}

TEST_F(ScatterScrollTest, ABannerDraggedFromEdgeToEdgeComesToRestWithoutAJump) {
    Load(9, "Banner", "");
    app.Play(Hand().Drag(Vector2{1079, 960}, Vector2{1, 960}));
    // Element 2 is on the strip already when the finger lets go, and it must stay the same object
    // until it rests in the middle.
    const Rect& arriving = *carousel->Content()->GetObject().Find("2")->Get<Rect>();
    float lastX = arriving.WorldBounds().Center().x;
    for (float lastStep = 1080; std::abs(lastX - 540) > 0.5f;) {
        app.Step();
        const float x = arriving.WorldBounds().Center().x;
        // No step may be longer than the one before, so a jump while the strip is recentred would
        // show up here.
        ASSERT_LE(std::abs(x - lastX), lastStep) << "at " << lastX;
        lastStep = std::abs(x - std::exchange(lastX, x));
    }
    EXPECT_EQ(carousel->Selected(), 2);
}

TEST_F(ScatterScrollTest, TheWheelTurnsItByOneElement) {
    Load(5);
    const Vector2 middle = carousel->GetObject().Get<Rect>()->WorldBounds().Center();
    // Three notches down turn it on by one and a single notch up turns it back by one: the amount
    // does not count.
    for (const auto& [notches, strip] : {std::pair{-3.f, "0[1]2"}, {1.f, "4[0]1"}}) {
        app.Play(Hand().Wheel(middle, {0, notches}));
        app.StepFor(0.3);
        EXPECT_EQ(Strip(), strip);
    }
}

TEST_F(ScatterScrollTest, ATouchpadsSwipeTurnsItByOneInAQuarterOfASecond) {
    Load(9);
    Hand swipe;
    // Fifteen events 0.03 seconds apart last about 0.45 seconds, enough for a second turn after
    // 0.25 but not for a third after 0.5.
    for (int event = 0; event < 15; ++event) swipe.Wheel(Vector2{540, 960}, {0.2f, 0}).Wait(0.03);
    Play(swipe);
    EXPECT_EQ(carousel->Selected(), 2);
}

TEST_F(ScatterScrollTest, PagesTurnOnlyAtASwipe) {
    Load(5, "Page");
    // The finger has come to rest at the end of this drag, so its length of 800 pixels does not
    // matter.
    Play(Hand().Drag(Vector2{900, 960}, Vector2{100, 960}));
    EXPECT_EQ(Strip(), "4[0]1");
    Play(Hand().Flick(Vector2{600, 960}, Vector2{500, 960}));
    EXPECT_EQ(Strip(), "0[1]2");
    Play(Hand().Flick(Vector2{500, 960}, Vector2{600, 960}));
    EXPECT_EQ(Strip(), "4[0]1");
}

TEST_F(ScatterScrollTest, FocusMovesWithoutSlideOrReportAndLightsItsDot) {
    Load(5);
    EXPECT_TRUE(carousel->Focus(4));
    EXPECT_EQ(Strip(), "3[4]0");
    EXPECT_TRUE(carousel->Focus(3));
    EXPECT_FALSE(carousel->Focus(5));
    EXPECT_EQ(Strip(), "2[3]4");
    // Going to 4 makes all three items anew, because 4 is four steps from 0; going to 3 makes just
    // element 2.
    EXPECT_THAT(created, ElementsAre(3, 4, 0, 2));
    EXPECT_THAT(changes, IsEmpty());

    app.Step();
    const auto dots = Scenes::FindObject("Canvas/Carousel/Dots")->GetAllInChildren<Graphic>();
    ASSERT_EQ(dots.size(), 5);
    EXPECT_EQ(dots[0]->GetColor(), dots[4]->GetColor());
    EXPECT_NE(dots[3]->GetColor(), dots[4]->GetColor());
}

TEST_F(ScatterScrollTest, ANewCountKeepsTheSelectionAmongTheElementsAndInView) {
    Load(9);
    carousel->Focus(7);
    // The selection 7 is clamped to 3, then to 2 and 1 as the count falls. With two elements, 0
    // stands on both sides of 1. After a count of 0, the next count selects 0.
    const std::pair<int, std::string_view> kSteps[] = {{9, "6[7]8"}, {4, "2[3]0"}, {3, "1[2]0"},
                                                       {2, "0[1]0"}, {0, ""},      {1, "[0]"}};
    for (const auto& [count, strip] : kSteps) {
        carousel->SetCount(count);
        EXPECT_EQ(Strip(), strip) << count;
    }
    EXPECT_EQ(carousel->Selected(), 0);
}

TEST_F(ScatterScrollTest, ASlideOverWhichTheElementsGoEndsQuietly) {
    Load(5);
    carousel->Advance();
    app.StepFor(0.05);
    // A single element cannot slide, so Arrive() recentres the strip without moving items or
    // reporting a change.
    carousel->SetCount(1);
    app.StepFor(0.3);
    EXPECT_EQ(Strip(), "[0]");
    EXPECT_THAT(changes, IsEmpty());
}

}  // namespace
}  // namespace Zentile
