#pragma once

#include "ui/list/VirtualList.h"

namespace ReactiveView {

/// A virtual list of elements of several kinds, each kind with a template and a cell length of its own. An
/// item's `Identifier` is its kind. Place "Ui/Lists/ScrollMultiList.template" and give it its `replicas`.
class ScrollMultiList : public VirtualList {
public:
    using Direction = ReactiveView::Direction;

    /// One kind of element.
    struct Replica {
        Engine::Prefab Prefab;
        /// The length of its cell along the scroll axis.
        float Stride = 0;
        VirtualList::Alignment Alignment = VirtualList::Alignment::Front;

        void Describe(Engine::Fields& fields);
    };

    void Describe(Engine::Fields& fields) override;

    /// The kind of every element, as its position in `replicas`. A kind that has no replica reads as -1: such
    /// an element is never shown and has no length, but keeps its index and the spacing on both sides.
    std::vector<int> Items() const;
    /// Sets the kind of every element, and makes all elements anew.
    void SetItems(const std::vector<int>& kinds);
    int Count() const { return static_cast<int>(_elements.size()); }
    int ScrollOrientedCount() const { return Count(); }

    /// Scrolls an element to the top or the left edge of the viewport, as far as the content allows. Returns
    /// false when there is no such element.
    bool Focus(int index);

private:
    static constexpr int kNoReplica = -1;

    /// One element's kind and cell. The cells are worked out once, so that scrolling only has to search them.
    struct Entry {
        int kind = kNoReplica;
        Cell cell;
    };

    std::optional<IndexRange> LayOut() override;
    void Create(int index) override;

    float ContentLength() const;
    IndexRange Touching(float start, float end) const;

    std::vector<Replica> _replicas;
    float _headerPadding = 0;
    float _footerPadding = 0;
    float _spacing = 0;
    std::vector<Entry> _elements;
};

}  // namespace ReactiveView

namespace Zentile {
using ReactiveView::ScrollMultiList;
}
