/*
 * Shows an album's songs sorted by name and reports the one to be previewed. Rows find their song
 * by index in `_displayed`, so its order must match the list's for as long as the rows stand.
 * `SetItems` starts over with another album, while `Refresh` swaps in newer records at the same
 * places.
 */
#include "scenes/lottery/albums/JukeBoxMusicList.h"

#include "engine/content/Registration.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "scenes/lottery/albums/JukeBoxMusicCard.h"
#include "scenes/lottery/rules/AlbumProgress.h"
#include "ui/mark/SwitchMarks.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<JukeBoxMusicList> registration;

// One official chart with hold notes is enough, whatever its difficulty and whether or not it has
// been won.
bool HasOfficialHolds(const Music& song) {
    return std::ranges::any_of(FumenRecords::GetMusicFumens(song.Identifier), [](const auto& chart) {
        return EnumExtend::IsOfficial(chart->Kind) && chart->HasHoldNotes;
    });
}

}  // namespace

void JukeBoxMusicList::Describe(Fields& fields) {
    fields.Required("list", _list);
}

void JukeBoxMusicList::Start() {
    _list->OnCreateItem().Subscribe(*this, [this](const ScrollableSelectableList::Item& row) { Bind(row); });
    // A change of selection and a tap on the selected row are merged, so a song can be reported
    // twice running. An index of -1 from a cleared selection finds no song and is dropped.
    Merge(_list->OnChangeSelect(), _list->OnTapSelected()).Subscribe(*this, [this](int index) {
        const Record<Music> song = ElementAt(_displayed, index);
        if (IdentifiableExtend::IsValid(song)) _onSelect.Emit(song);
    });
}

void JukeBoxMusicList::SetItems(RecordList<Music> songs) {
    _displayed = MusicSupport::SortByName(std::move(songs));
    // Cleared before the new count is set, or the old index would point at an unrelated song of
    // the new album.
    _list->SetSelected(-1);
    _list->SetCount(static_cast<int>(_displayed.size()));
    _list->Focus(0);
}

void JukeBoxMusicList::Refresh() {
    for (Record<Music>& song : _displayed) {
        // A song that the records no longer give keeps its old entry. Dropping it would shift the
        // index of each song after it.
        if (const Record<Music> current = MusicRecords::Get(song->Identifier)) song = current;
    }
    for (const ScrollableSelectableList::Item& row : _list->Items()) Bind(row);
}

void JukeBoxMusicList::Bind(const ScrollableSelectableList::Item& row) const {
    const Record<Music> song = ElementAt(_displayed, row.index);
    if (!song) return;
    // Each row needs a `HoldMarkerIcon` in its tree, as this is used without a check, whereas the
    // card may be absent.
    row.item->GetInTree<HoldMarkerIcon>()->SetHasHoldMarker(HasOfficialHolds(*song));
    const Ref<JukeBoxMusicCard> card = row.item->Get<JukeBoxMusicCard>();
    if (!card) return;
    card->SetUnlockedBasic(Lottery::IsWon(*song, PlayDifficulty::Basic));
    card->SetUnlockedAdvance(Lottery::IsWon(*song, PlayDifficulty::Advance));
    card->SetUnlockedExtreme(Lottery::IsWon(*song, PlayDifficulty::Extreme));
    card->SetArtist(song->DisplayOrientedArtist);
    card->SetTitle(song->DisplayOrientedTitle);
    BundleImage::Show(card->Jacket(), song->JacketPath);
}

}  // namespace Zentile
