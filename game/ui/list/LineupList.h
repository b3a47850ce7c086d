#pragma once

#include "engine/canvas/Rect.h"
#include "engine/content/Prefab.h"
#include "engine/stream/Subject.h"

namespace Zentile {

/// Puts a few copies of a template into a layout. A `BreakMark` on the copies shows between neighbours, and
/// not after the last. Place "Ui/Lists/LineupList.template". No scene places it yet.
class LineupList : public Engine::Component {
public:
    struct Item {
        int index = 0;
        Engine::Ref<Engine::Object> item;
    };

    void Describe(Engine::Fields& fields) override;

    Engine::Stream<Item> OnCreateItem() const { return _onCreateItem.AsStream(); }

    int Count() const { return static_cast<int>(_items.size()); }
    /// Replaces all items with `count` new ones.
    void SetCount(int count);

private:
    void AddNeeded(Engine::Object& object) override { object.GetOrAdd<Engine::Rect>(); }

    /// The parent of the items; its own rect unless it is set.
    Engine::Ref<Engine::Rect> _content;
    /// An optional sibling of the items. Each new item is put two places before it, so that one other object
    /// stays between them.
    Engine::Ref<Engine::Rect> _reference;
    Engine::Prefab _prefab;
    std::vector<Engine::Ref<Engine::Object>> _items;
    Engine::Subject<Item> _onCreateItem{*this};
};

}  // namespace Zentile
