#pragma once

#include "engine/content/Prefab.h"
#include "engine/controls/ScrollView.h"
#include "ui/list/Direction.h"
#include "ui/list/IAlignedContainer.h"

namespace ReactiveView {

/// A long list in the scroll view beside it, of which only the elements in or near the viewport exist. It
/// knows nothing of the data: its owner says how many there are and fills each element as it is made. The
/// classes derived from it say where the cells lie.
///
/// An element is made for one index and destroyed when that leaves the window, never used again. So whatever
/// is hung on it (subscriptions, picture loads, assets) can never end up in another's row.
class VirtualList : public Engine::Component {
public:
    /// Where an element sits in its cell.
    enum class Alignment { Front, Center, Back };

    struct Item {
        int Index = 0;
        /// The element belongs to the list: change it at will, but do not destroy it.
        Engine::Ref<Engine::Object> Element;
        /// Which template it was made from, in a list that has several.
        int Identifier = 0;
    };

    void Describe(Engine::Fields& fields) override;

    /// Emits after the element has been placed. It runs while the list scrolls: begin anything slow here and
    /// finish it later.
    Engine::Stream<Item> OnCreateItem() const { return _onCreateItem.AsStream(); }

    /// Destroys every element.
    void Clear();
    /// Brings the elements in line with the window. Scrolling and a new viewport size do so by themselves.
    void Rebuild();

protected:
    /// A stretch of the content along one axis, counted from its top or left edge.
    struct Cell {
        float front = 0;
        float length = 0;
    };

    void Wake() override;
    void Start() override;

    /// Gives the content its length and returns the elements that are to exist, or none to leave the list as
    /// it is.
    virtual std::optional<IndexRange> LayOut() = 0;
    /// Makes the element for an index with `Instantiate`, `Place` and `Announce`.
    virtual void Create(int index) = 0;

    void Remake();
    /// Scrolls on the owner's behalf: from 0, the front of the content, to 1.
    void ScrollTo(float progress);
    Engine::Object& Instantiate(const Engine::Prefab& prefab, std::string name) const;
    void Place(Engine::Object& element, Direction direction, Cell cell, Alignment alignment) const;
    void Announce(const Item& item);

    Engine::Ref<Engine::ScrollView> _scrollRect;
    Direction _direction = Direction::Vertical;
    /// How many elements (in a grid, rows) are kept alive beyond each end of the window.
    int _forearmCount = 0;
    std::vector<Item> _displayed;

private:
    void DestroyOutOfRange();

    /// The indices that are to exist.
    IndexRange _range;
    /// The game time at which the owner last changed the list or scrolled it. An element that the player's
    /// own scroll brings in is no newer than that to a double tap.
    double _arrangedAt = 0;
    Engine::Subject<Item> _onCreateItem{*this};
};

std::span<const Engine::EnumName<VirtualList::Alignment>> NamesOf(VirtualList::Alignment);

}  // namespace ReactiveView
