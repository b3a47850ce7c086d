/*
 * Fills the cards of a scrolling list with albums. SetAlbums stores the records and sets the
 * list's count; the list asks for panels through the subscription made in Wake, and FillCard looks
 * up the album by the panel's index and passes its taps on to OnSelect.
 */
#include "scenes/select/album/AlbumGroup.h"

#include "engine/content/Registration.h"
#include "scenes/select/model/Positions.h"
#include "shared/albums/MusicSelectAlbumCard.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<AlbumGroup> registration;
}

void AlbumGroup::Describe(Fields& fields) {
    fields.Required("list", _list);
    fields.Optional("title", _title);
}

void AlbumGroup::Wake() {
    _list->OnCreateItem().Subscribe(*this, [this](const auto& panel) { return FillCard(panel); });
}

void AlbumGroup::SetAlbums(RecordList<GachaSpecification> albums) {
    _albums = std::move(albums);
    // Comes after the albums are stored, because FillCard reads them by index.
    _list->SetCount(std::ssize(_albums));
}

Task<> AlbumGroup::FillCard(ScrollableSelectableList::Item panel) {
    const Record<GachaSpecification> album = Positions::At(_albums, panel.index);
    const Ref<MusicSelectAlbumCard> card = panel.item->Get<MusicSelectAlbumCard>();
    if (!IdentifiableExtend::IsValid(album) || !card) co_return;

    // The name waits for the jacket, so that the two appear together.
    co_await BundleImage::Show(card->JacketImage(), album->SmallJacketPath);
    // The card may have been destroyed while the jacket was loading.
    if (!card) co_return;
    card->SetComment(album->DispName);
    // The subscription is bound to the card and keeps its own album, so a later SetAlbums does not
    // change what this tap emits.
    card->OnSelect().Subscribe(*card, [this, album] { _onSelect.Emit(album); });
}

}  // namespace Zentile
