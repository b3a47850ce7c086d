/*
 * Lists albums and reports a tapped one together with its progress, worked out afresh at that
 * moment. Rows are bound as the inner list creates them, by their index into `_displayed`, which
 * therefore has to be replaced before the count is set.
 */
#include "scenes/lottery/albums/JukeBoxAlbumList.h"

#include "core/util/ElementAt.h"
#include "engine/content/Registration.h"
#include "scenes/lottery/albums/JukeBoxAlbumCard.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<JukeBoxAlbumList> registration;
}

void JukeBoxAlbumList::Describe(Fields& fields) {
    fields.Beside("list", _list);
}

void JukeBoxAlbumList::Start() {
    _list->OnCreateItem().Subscribe(*this, [this](const ScrollableSelectableList::Item& row) { Bind(row); });
    _list->OnChangeSelect().Subscribe(*this, [this] { ReportPick(); });
}

void JukeBoxAlbumList::SetItems(RecordList<GachaSpecification> albums) {
    _displayed = std::move(albums);
    _list->SetCount(static_cast<int>(_displayed.size()));
}

Record<GachaSpecification> JukeBoxAlbumList::Selected() const {
    return ElementAt(_displayed, _list->Selected());
}

void JukeBoxAlbumList::Bind(const ScrollableSelectableList::Item& row) const {
    const Record<GachaSpecification> album = ElementAt(_displayed, row.index);
    const Ref<JukeBoxAlbumCard> card = row.item->Get<JukeBoxAlbumCard>();
    // An index without a valid album, or a row without a card, is left as it is.
    if (!IdentifiableExtend::IsValid(album) || !card) return;
    const auto progress = Lottery::AlbumProgress::Of(*album);
    card->SetIdentifier(album->Identifier);
    card->SetTitle(album->DispName);
    card->SetReleaseRatio(progress.Percent());
    card->SetCompleted(progress.IsComplete());
    BundleImage::Show(card->Jacket(), album->SmallJacketPath);
}

void JukeBoxAlbumList::ReportPick() {
    const Record<GachaSpecification> album = Selected();
    // Clearing the selection below may itself count as a change. No album is selected then, and
    // the report ends here.
    if (!album) return;
    _onSelect.Emit({album, Lottery::AlbumProgress::Of(*album)});
    // Cleared after the report, so `Selected` still answers while subscribers run. Without this,
    // tapping the same album again would be no change and would not open it.
    _list->SetSelected(-1);
}

}  // namespace Zentile
