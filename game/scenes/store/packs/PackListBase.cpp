/*
 * Runs a list of packs for the classes derived from it. They hand their packs to `Display`, the
 * list asks `Bind` to fill each row by its index, and `ShowPrice` lets the derived class decide
 * how the price reads. A tap goes through `Choose`, which emits the pack and clears the selection.
 */
#include "scenes/store/packs/PackListBase.h"

#include "core/util/ElementAt.h"
#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Fields.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;

void PackListBase::Describe(Fields& fields) {
    fields.Optional("list", _list);
    fields.Optional("freeText", _freeText);
    fields.Optional("paidText", _paidText);
    fields.Optional("emptyContentArea", _emptyContentArea);
}

void PackListBase::Start() {
    _list->OnCreateItem().Subscribe(*this, [this](const ScrollableSelectableList::Item& row) { Bind(row); });
    _list->OnChangeSelect().Subscribe(*this, [this](int index) { Choose(index); });
}

void PackListBase::SetVisible(bool visible) {
    _visible = visible;
    CanvasGroupExtension::SetVisible(_content, visible);
}

void PackListBase::Display(RecordList<MusicPack> packs) {
    // The packs are stored before the count is set, because `Bind` looks them up for the rows that
    // the list creates.
    _displayed = std::move(packs);
    _list->SetCount(static_cast<int>(_displayed.size()));
    CanvasGroupExtension::SetVisible(_emptyContentArea, _displayed.empty());
}

void PackListBase::Bind(const ScrollableSelectableList::Item& row) const {
    const Record<MusicPack> pack = ElementAt(_displayed, row.index);
    const Ref<StorePackCard> card = row.item->Get<StorePackCard>();
    if (!pack || !card) return;
    card->SetIdentifier(pack->Identifier);
    card->Title()->SetText(pack->DispName);
    ShowPrice(*card, *pack);
    BundleImage::Show(card->Jacket(), pack->SmallJacketPath);
}

void PackListBase::Choose(int index) {
    const Record<MusicPack> pack = ElementAt(_displayed, index);
    // An index without a pack, such as the -1 of a cleared selection, ends here and emits nothing.
    if (!IdentifiableExtend::IsValid(pack)) return;
    _onSelect.Emit(pack);
    // The list reports changes of selection, so a row that stayed selected would not report a
    // second tap.
    _list->SetSelected(-1);
}

}  // namespace Zentile
