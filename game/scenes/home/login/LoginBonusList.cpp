/*
 * Builds one panel per day from a prefab, announces each to the owner for filling, and passes on
 * the end of its stamp.
 */
#include "scenes/home/login/LoginBonusList.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<LoginBonusList> registration;

}  // namespace

void LoginBonusList::Describe(Fields& fields) {
    fields.Required("itemPrefab", _itemPrefab);
    fields.Required("content", _content);
}

void LoginBonusList::SetCount(int count) {
    for (const auto& [index, panel] : std::exchange(_panels, {})) panel->GetObject().Destroy();
    for (int index = 0; index < count; ++index) {
        const auto panel = _itemPrefab.Instantiate(*_content).Get<LoginBonusItem>();
        if (!panel) continue;
        panel->OnEnd().Subscribe(*panel, [this, panel] { _onEnd.Emit(panel); });
        // Stored before it is announced, so a listener already finds it in `Items`.
        _panels[index] = panel;
        _onCreateItem.Emit({index, panel});
    }
}

void LoginBonusList::PlayGetBonus(int index) {
    // The check matters, as `[]` would insert an empty panel.
    if (_panels.contains(index)) _panels[index]->Play();
}

void LoginBonusList::PlayGetBonusIdle(int index) {
    for (const auto& [day, panel] : _panels) {
        // For index 2 this marks panels 0 and 1; today's is left to `PlayGetBonus`.
        if (day < index) panel->PlayIdle();
    }
}

}  // namespace Zentile
