#pragma once

#include <map>

#include "engine/canvas/Rect.h"
#include "engine/content/Prefab.h"
#include "ui/button/SelectableButton.h"

namespace Zentile {

/// A choice of one among a few panels, all of which exist at once; a layout on `content` places them. For
/// many, see `ScrollableSelectableList`.
class SelectableList final : public Engine::Component {
public:
    struct Item {
        int index = 0;
        Engine::Ref<SelectableButton> item;
    };

    int Count() const { return _count; }
    /// Makes all panels anew and then selects none. Throws `InvalidOperationError` when `panelPrefab` has no
    /// `SelectableButton` on its root.
    void SetCount(int count);

    /// The index of the selected panel; -1 when none is selected.
    int Selected() const { return _selected; }
    /// Selects the panel at that index. Any number is stored; one without a panel only unselects the former
    /// panel.
    void SetSelected(int index);

    /// Emits each panel as it is made, for the owner to fill.
    Engine::Stream<Item> OnCreateItem() const { return _onCreateItem.AsStream(); }
    /// Emits the index at each click and each `SetSelected`, even when it is the selected one already.
    Engine::Stream<int> OnChangeSelect() const { return _onChangeSelect.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { object.GetOrAdd<Engine::Rect>(); }

    void CreatePanel(int index);
    Engine::Ref<SelectableButton> PanelAt(int index) const;

    Engine::Prefab _panelPrefab;
    Engine::Ref<Engine::Rect> _content;
    std::map<int, Engine::Ref<SelectableButton>> _panels;
    int _count = 0;
    int _selected = -1;
    Engine::Subject<Item> _onCreateItem{*this};
    Engine::Subject<int> _onChangeSelect{*this};
};

}  // namespace Zentile
