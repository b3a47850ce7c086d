/*
 * Makes a panel for each index and moves the selection between them. SetCount replaces the panels
 * through CreatePanel and ends with none selected. A change of a panel's state leads back to
 * SetSelected, which unselects the former panel, selects the new one and emits the index.
 */
#include "ui/select/SelectableList.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<SelectableList> registration;
}

void SelectableList::Describe(Fields& fields) {
    fields.Required("panelPrefab", _panelPrefab);
    fields.Beside("content", _content);
}

void SelectableList::SetCount(int count) {
    // The map is emptied before the first panel is destroyed, so PanelAt finds none that is on its
    // way out.
    for (const auto& [index, panel] : std::exchange(_panels, {})) panel->GetObject().Destroy();
    _count = count;
    for (int index = 0; index < _count; ++index) CreatePanel(index);
    SetSelected(-1);
}

void SelectableList::SetSelected(int index) {
    PanelAt(_selected)->SetSelected(false);
    // The index changes between the two calls, so each panel's own index equals _selected while
    // its state changes, and the listener in CreatePanel does not call back here.
    _selected = index;
    PanelAt(index)->SetSelected(true);
    _onChangeSelect.Emit(_selected);
}

void SelectableList::CreatePanel(int index) {
    Object& instance = _panelPrefab.Instantiate(_content->GetObject());
    const Ref<SelectableButton> panel = instance.Get<SelectableButton>();
    if (!panel && !instance.HasEnded()) {
        instance.Destroy();
        throw InvalidOperationError("the panels of " + GetObject().Path() + " have no SelectableButton");
    }
    _panels[index] = panel;
    panel->OnChangeState().Subscribe(*this, [this, index] {
        if (_selected != index) SetSelected(index);
    });
    panel->SetSelected(index == _selected);
    _onCreateItem.Emit({index, panel});
}

Ref<SelectableButton> SelectableList::PanelAt(int index) const {
    const auto found = _panels.find(index);
    return found == _panels.end() ? nullptr : found->second;
}

}  // namespace Zentile
