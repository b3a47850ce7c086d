/*
 * Rebuilds a row of copies in one pass: the old ones are destroyed, then each new one is marked,
 * ordered, stored and only then announced.
 */
#include "ui/list/LineupList.h"

#include "engine/content/Registration.h"
#include "ui/mark/SwitchMarks.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<LineupList> registration;

}  // namespace

void LineupList::Describe(Fields& fields) {
    fields.Beside("content", _content);
    fields.Optional("reference", _reference);
    fields.Required("prefab", _prefab);
}

void LineupList::SetCount(int count) {
    for (const Ref<Object>& item : std::exchange(_items, {})) item->Destroy();
    for (int index = 0; index < count; ++index) {
        Object& item = _prefab.Instantiate(_content->GetObject());
        item.Get<BreakMark>()->SetVisible(index < count - 1);
        // If copies start out behind a reference at 3, the first goes to 2 and pushes the
        // reference to 4. The next then goes to 3, so the items keep their order.
        if (_reference) item.SetSiblingIndex(std::max(0, _reference->GetObject().SiblingIndex() - 1));
        _items.emplace_back(item);
        _onCreateItem.Emit({index, item});
    }
}

}  // namespace Zentile
