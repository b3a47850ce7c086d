#pragma once

#include "engine/content/Template.h"
#include "engine/controls/ScrollView.h"
#include "ui/list/Direction.h"
#include "ui/list/IAlignedContainer.h"

namespace ReactiveView {

/// A long list of equally sized elements in the scroll view beside it, of which only those in or near the
/// viewport exist. It knows nothing of the data: its owner sets the count and fills each element as it is
/// made.
///
/// An element is made for one index and destroyed when that leaves the window, never used again. So whatever
/// is hung on it (subscriptions, picture loads, assets) can never end up in another's row.
class ScrollList : public Engine::Component, public IAlignedContainer {
public:
    /// Where an element sits in its cell along the scroll axis.
    enum class Alignment { Front, Center, Back };

    struct Item {
        int Index = 0;
        /// The list's: change it at will, but do not destroy it.
        Engine::Ref<Engine::Object> Element;
    };

    void Describe(Engine::Fields& fields) override;

    /// After the element has been placed and added to `Displayeds`. It runs while the list scrolls: begin
    /// anything slow here and finish it later.
    Engine::Stream<Item> OnCreateItem() const { return _onCreateItem.AsStream(); }
    /// In the order in which they were made, not that of their indices.
    const std::vector<Item>& Displayeds() const { return _displayed; }

    /// Each of the three setters makes all elements anew, even when the value is the old one.
    int Count() const { return _count; }
    void SetCount(int count);
    /// Without one there are no elements.
    const std::shared_ptr<Engine::Template>& Template() const { return _prefab; }
    void SetTemplate(std::shared_ptr<Engine::Template> prefab);
    Direction ScrollDirection() const { return _direction; }
    void SetScrollDirection(Direction direction);

    float HeaderPadding() const override { return _headerPadding; }
    float FooterPadding() const { return _footerPadding; }
    float Spacing() const override { return _spacing; }
    float Stride() const override { return _stride; }
    int ScrollOrientedCount() const override { return _count; }

    /// Scrolls to the top or the left end, whatever the index. Always true.
    bool Focus(int index);
    /// Destroys every element.
    void Clear();
    /// Brings the elements in line with the window. Scrolling and a new viewport size do so by themselves.
    void Rebuild();

private:
    void Wake() override;
    void Start() override;

    void Remake();
    float ContentLength() const;
    void DestroyWhere(const std::function<bool(const Item&)>& isUnwanted);
    void Create(int index);
    void Place(Engine::Rect& element, int index) const;

    std::shared_ptr<Engine::Template> _prefab;
    float _stride = 250;
    Alignment _alignment = Alignment::Center;
    float _headerPadding = 25;
    float _footerPadding = 25;
    float _spacing = 25;
    Direction _direction = Direction::Vertical;
    /// Elements kept alive beyond each end of the window.
    int _forearmCount = 1;
    Engine::Ref<Engine::ScrollView> _scrollRect;
    int _count = 0;
    std::vector<Item> _displayed;
    /// Those that are to exist.
    IndexRange _range;
    Engine::Subject<Item> _onCreateItem{*this};
};

std::span<const Engine::EnumName<ScrollList::Alignment>> NamesOf(ScrollList::Alignment);

}  // namespace ReactiveView
