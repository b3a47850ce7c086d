#pragma once

#include "engine/content/Prefab.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/motion/Ease.h"
#include "ui/page/Direction.h"

namespace Zentile {

/// A carousel that wraps around: `capacity` slots side by side in the scroll view beside it, with the
/// selected element in the middle one. It holds no data, and the owner fills each item as it is made. With
/// fewer elements than slots an element has several items; a single one stands alone.
///
/// Place "Ui/Pages/Carousel.template". The slots together must be wider than the viewport.
class ScatterScroll : public Engine::Component {
public:
    enum class Mode {
        /// A swipe turns it by one element; the strip does not follow the finger.
        Page,
        /// The strip follows the finger, and snaps to an element when that lets go.
        Banner,
    };

    template <class T>
    struct Indexed {
        int index = 0;
        T content;
    };

    struct Item {
        int index = 0;
        Engine::Ref<Engine::Object> instance;
    };

    struct Change {
        int index = 0;
        Engine::Ref<Engine::Object> instance;
        Direction direction = Direction::Forward;
    };

    void Describe(Engine::Fields& fields) override;

    Engine::Stream<Item> OnCreateItem() const { return _onCreateItem.AsStream(); }
    /// Emits the new middle item when a slide has brought it there.
    Engine::Stream<Change> OnChangeItem() const { return _onChangeItem.AsStream(); }

    int Count() const { return _count; }
    /// Sets the number of elements and makes all items anew. The selection stays if its element does, and
    /// else becomes the last element.
    void SetCount(int count);
    int Selected() const { return _index; }

    int Capacity() const { return _capacity; }
    /// The pitch of the slots.
    float Stride() const { return _stride; }
    /// The index of the middle slot.
    int Offset() const { return _capacity / 2; }
    /// The element in the leftmost slot.
    int BeginIndex() const { return Wrap(_index - Offset()); }
    Engine::Ref<Engine::Rect> Content() const { return _scroll->Content(); }
    /// Whether a slide is running.
    bool IsPlaying() const { return _isPlaying; }

    /// Brings an element to the middle at once, without `OnChangeItem`. Returns false when there is no such
    /// element.
    bool Focus(int index);
    /// These slide by one element, unless a slide is running or there is no other element.
    void Advance() { Slide(1); }
    void Previous() { Slide(-1); }

private:
    void Wake() override { SetCount(_count); }
    void Start() override;

    int Wrap(int index) const { return _count > 0 ? (index % _count + _count) % _count : index; }
    int Slots() const { return _count >= 2 ? _capacity : std::max(_count, 0); }
    bool MaySlide() const { return _count >= 2 && !_isPlaying; }
    /// How far the strip can move and how far it has, in slots.
    float ScrollStride() const;
    float Position() const;

    void Slide(int delta);
    void Snap();
    void Swipe(const Engine::PointerEvent& end);
    void TurnWheel(const Engine::WheelEvent& wheel);
    void GlideTo(float goal, int delta);
    void Arrive(int delta);

    void LayOut();
    void MoveBy(int delta);
    void Create(int index, int slot);
    void Place(Engine::Rect& item, int slot) const;

    Mode _mode = Mode::Banner;
    Engine::Prefab _prefab;
    int _capacity = 3;
    float _stride = 0;
    Engine::Ease _ease = Engine::Ease::Linear;
    /// The seconds that a slide takes.
    float _slideDuration = 0.1f;
    /// How many slots past the middle a drag must end for the carousel to move on.
    float _scrollThreshold = 0.4f;
    Engine::Ref<Engine::Button> _next;
    Engine::Ref<Engine::Button> _previous;
    Engine::Ref<Engine::ScrollView> _scroll;

    int _count = 0;
    /// The items in the slots, from left to right.
    std::vector<Indexed<Engine::Ref<Engine::Rect>>> _items;
    int _index = 0;
    bool _isPlaying = false;
    /// The game time from which on the wheel turns it again.
    double _wheelTurnsFrom = 0;
    Engine::Subject<Item> _onCreateItem{*this};
    Engine::Subject<Change> _onChangeItem{*this};
};

std::span<const Engine::EnumName<ScatterScroll::Mode>> NamesOf(ScatterScroll::Mode);

}  // namespace Zentile
