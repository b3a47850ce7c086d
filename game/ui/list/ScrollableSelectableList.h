#pragma once

#include <map>

#include "engine/content/Prefab.h"
#include "engine/controls/ScrollView.h"
#include "ui/list/Direction.h"

namespace Zentile {

class SelectableButton;

/// The list of most scenes: one column (or row) of panels in a scroll view, one of which may be selected by a
/// tap or by the owner. It holds no data. Panels exist only for a window of `capacity` elements at the scroll
/// position, and the owner fills each as it is made.
///
/// Place "Ui/Lists/ScrollableSelectableList.template". A panel has a `SelectableButton` on its root, a height
/// and equal side margins, like "Ui/Lists/Row.template". `capacity` must exceed by two the panels that the
/// tallest viewport shows.
class ScrollableSelectableList : public Engine::Component {
public:
    using Mode = ReactiveView::Direction;

    struct Item {
        int index = 0;
        /// The panel belongs to the list, which destroys it when its element leaves the window.
        Engine::Ref<Engine::Object> item;
    };

    void Describe(Engine::Fields& fields) override;

    Engine::Stream<Item> OnCreateItem() const { return _onCreateItem.AsStream(); }
    /// Emits at every `SetSelected`, also when the value is the old one.
    Engine::Stream<int> OnChangeSelect() const { return _onChangeSelect.AsStream(); }
    /// Emits the selected element when the player taps it once more, which changes nothing in the list.
    Engine::Stream<int> OnTapSelected() const { return _onTapSelected.AsStream(); }

    int Count() const { return _count; }
    /// Sets the number of elements and makes all panels anew. The selection stays, and the list scrolls to it
    /// if it names an element.
    void SetCount(int count);
    /// Adds elements behind the last until there are that many. The panels that exist stay, and so does what
    /// the viewport shows, for a finger may be on it.
    void Grow(int count);
    /// The index of the selected element; -1 when none is selected.
    int Selected() const { return _selected; }
    void SetSelected(int index);
    /// Scrolls an element to the start of the viewport, without selecting it. Returns false when there is no
    /// such element.
    bool Focus(int index);

    /// The panels that exist, by ascending element.
    std::vector<Item> Items() const;
    /// The first element that has a panel, and the largest value that this can take.
    int Offset() const { return _offset; }
    int OffsetCapacity() const { return std::max(0, _count - _capacity); }
    /// The length of the content.
    float ContentStretch() const { return _stride * _count + _headerPadding + _footerPadding; }

private:
    struct Panel {
        Engine::Ref<Engine::Object> object;
        Engine::Ref<SelectableButton> button;
    };

    void Start() override;

    bool IsElement(int index) const { return index >= 0 && index < _count; }
    int Shown() const { return std::min(_count, _capacity); }
    float Extent() const;
    /// How far the content can move, and how many elements the viewport cannot show.
    float Scrollable() const { return ContentStretch() - Extent(); }
    float HiddenCount() const { return _count - Extent() / _stride; }
    int OffsetAt(float progress) const;

    void StretchContent();
    void ScrollTo(int index, float lead);
    void FollowScroll();
    void MoveWindow(int offset);
    void BindWindow(bool descending);
    void Bind(int index);
    void UnbindAllBut(int first, int count);
    void ShowSelected(int index, bool selected);

    Engine::Prefab _panelPrefab;
    int _capacity = 10;
    /// The pitch of the panels: their length and the gap between them.
    float _stride = 220;
    float _headerPadding = 0;
    float _footerPadding = 0;
    /// The parent of the panels; the scroll view's content unless it is set.
    Engine::Ref<Engine::Rect> _target;
    Mode _mode = Mode::Vertical;
    Engine::Ref<Engine::ScrollView> _scroll;

    std::map<int, Panel> _panels;
    int _offset = 0;
    int _count = 0;
    int _selected = -1;
    /// The game time at which the owner last changed the list or scrolled it. A panel that the player's own
    /// scroll brings in is no newer than that to a double tap.
    double _arrangedAt = 0;
    /// True while the list itself moves the scroll view. The view reports from inside its setters, which is
    /// too early for the window to follow.
    bool _isRepositioning = false;
    Engine::Subject<Item> _onCreateItem{*this};
    Engine::Subject<int> _onChangeSelect{*this};
    Engine::Subject<int> _onTapSelected{*this};
};

}  // namespace Zentile
