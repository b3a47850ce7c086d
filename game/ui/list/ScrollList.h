#pragma once

#include "ui/list/VirtualList.h"

namespace ReactiveView {

/// A virtual list of equally sized elements, all made from one template. Place
/// "Ui/Lists/ScrollList.template".
class ScrollList : public VirtualList, public IAlignedContainer {
public:
    ScrollList() { _forearmCount = 1; }

    void Describe(Engine::Fields& fields) override;

    /// The elements that exist, in the order in which they were made, not that of their indices.
    const std::vector<Item>& Displayeds() const { return _displayed; }

    /// Each of the three setters makes all elements anew, even when the value is the old one.
    int Count() const { return _count; }
    void SetCount(int count);
    /// The template of the elements. Without one the list has no elements.
    const Engine::Prefab& Template() const { return _prefab; }
    void SetTemplate(Engine::Prefab prefab);
    Direction ScrollDirection() const { return _direction; }
    void SetScrollDirection(Direction direction);

    float HeaderPadding() const override { return _headerPadding; }
    float FooterPadding() const { return _footerPadding; }
    float Spacing() const override { return _spacing; }
    float Stride() const override { return _stride; }
    int ScrollOrientedCount() const override { return _count; }

    /// Scrolls to the top or the left end, whatever the index. It always returns true.
    bool Focus(int index);

protected:
    /// Where the cell of an index begins, from the content's top or left edge.
    float FrontOf(int index) const { return _headerPadding + (_stride + _spacing) * index; }

    float _stride = 250;

private:
    std::optional<IndexRange> LayOut() override;
    void Create(int index) override;

    Engine::Prefab _prefab;
    Alignment _alignment = Alignment::Center;
    float _headerPadding = 25;
    float _footerPadding = 25;
    float _spacing = 25;
    int _count = 0;
};

}  // namespace ReactiveView
