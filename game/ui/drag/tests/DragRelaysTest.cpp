/*
 * Plays finger movements on a page that scrolls upright, holding a shelf that scrolls sideways,
 * holding a card that relays its drags. The tests check which view moves, that a drag passes from
 * shelf to page at the right moment, and that no view stays dragged once its source is lifted or
 * destroyed.
 */
#include <gmock/gmock.h>

#include "engine/testing/TestApplication.h"
#include "ui/drag/DragEventDispatcher.h"
#include "ui/drag/NestedFixedDirectionScrollRect.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;

class DragRelays : public testing::Test {
protected:
    // A point on the shelf to the right of the card, which spans 200 to 400 across, so that the
    // card's dispatcher takes no part.
    static constexpr Vector2 kOnShelf{800, 1000};

    DragRelays() {
        app.LoadScene(R"(
- name: Page
  Canvas:
  ScrollView: {content: ./Content}
  children:
    - name: Content
      Rect: {top: 0, height: 5000}
      children:
        - name: Shelf
          Rect: {top: 0, height: 1500}
          Image:
          NestedFixedDirectionScrollRect: {content: ./Content, horizontal: true, vertical: false}
          children:
            - name: Content
              Rect: {left: 0, width: 5000}
              children:
                - {name: Card, Rect: {left: 200, size: 200}, Image: , DragEventDispatcher: }
)");
        app.Step();
    }

    ScrollView& Page() { return app.Find<ScrollView>("Page"); }
    ScrollView& Shelf() { return app.Find<ScrollView>("Page/Content/Shelf"); }
    /// How far the shelf has scrolled sideways, and the page upwards.
    Vector2 Scrolled() {
        // The shelf's content moves left as it scrolls on, so its x is negated to make both
        // distances positive. Rounding drops fractions of a unit.
        return {std::round(-Shelf().Content()->AnchoredPosition().x),
                std::round(Page().Content()->AnchoredPosition().y)};
    }

    TestApplication app;
};

TEST_F(DragRelays, TheFirstClearDirectionDecidesWhichViewScrolls) {
    const auto dragBy = [&](Vector2 first, Vector2 last) {
        app.Play(Hand()
                     .Press(kOnShelf)
                     .MoveTo(kOnShelf + first, 0.1)
                     .MoveTo(kOnShelf + last, 0.1)
                     .Wait(0.1)
                     .Lift());
        EXPECT_FALSE(Page().IsDragged() || Shelf().IsDragged());
        return Scrolled();
    };
    // The first move is sideways, so the shelf follows the finger by 200 and the later 400 upwards
    // are ignored.
    EXPECT_EQ(dragBy({-100, 0}, {-200, 400}), (Vector2{200, 0}));
    // Now the first move is upright, so the page scrolls by 150 and the 400 sideways are ignored.
    // The shelf keeps its 200 from the drag before.
    EXPECT_EQ(dragBy({0, 100}, {-400, 150}), (Vector2{200, 150}));

    // With both distances equal, at 50 and again at 90, no direction is fixed and neither view
    // moves.
    app.Play(Hand()
                 .Press(kOnShelf)
                 .MoveTo(kOnShelf + Vector2{-50, 50})
                 .Wait(0.1)
                 .MoveTo(kOnShelf + Vector2{-90, 90}));
    EXPECT_EQ(Scrolled(), (Vector2{200, 150}));
}

TEST_F(DragRelays, ANestedViewLetsGoAtTheHandOverAndFreesItsParentWhenItGoes) {
    app.Play(Hand().Press(kOnShelf).MoveTo(kOnShelf + Vector2{0, 200}, 0.2));
    // The hand-over ends the shelf's own drag before it begins the page's, while the finger is
    // still down.
    EXPECT_FALSE(Shelf().IsDragged());
    EXPECT_TRUE(Page().IsDragged());

    // Destroying the shelf runs its `Disabled`, which ends the page's drag for the contact that
    // was handed over.
    Shelf().GetObject().Destroy();
    EXPECT_FALSE(Page().IsDragged());
}

TEST_F(DragRelays, ACardPassesItsDragsUpwardsWhileItIsValid) {
    const auto dragCard = [&] {
        const Spot card("Page/Content/Shelf/Content/Card");
        app.Play(Hand().Drag(card, card.position + Vector2{-100, 60}));
    };
    dragCard();
    const Vector2 scrolled = Scrolled();
    // The dispatcher reaches both views. The shelf sees a mostly sideways drag and scrolls by 100,
    // while the page receives the same events directly and scrolls by 60.
    EXPECT_EQ(scrolled, (Vector2{100, 60}));
    EXPECT_FALSE(Page().IsDragged());

    // An invalid dispatcher still receives the drag but drops it, so neither view moves.
    app.Find<DragEventDispatcher>("Page/Content/Shelf/Content/Card").SetValid(false);
    dragCard();
    EXPECT_EQ(Scrolled(), scrolled);
}

TEST_F(DragRelays, ACardThatIsDestroyedUnderTheFingerEndsItsDrag) {
    const Spot card("Page/Content/Shelf/Content/Card");
    app.Play(Hand().Press(card).MoveTo(card.position + Vector2{0, 100}, 0.1));
    ASSERT_TRUE(Page().IsDragged());

    // The finger never lifts here. The card's `Disabled` sends an end for each contact still in
    // its set, and that frees the views above.
    app.Find<DragEventDispatcher>("Page/Content/Shelf/Content/Card").GetObject().Destroy();
    app.Step();
    EXPECT_FALSE(Page().IsDragged() || Shelf().IsDragged());
}

}  // namespace
}  // namespace Zentile
