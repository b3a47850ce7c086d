/*
 * Keeps the ticks as song ids in `_selected`, and treats the toggles of the rows as a view of that
 * set. A change of a toggle goes through `Tick` into the set, and a newly made row takes its state
 * from it. Because `Tick` publishes only real changes, the list can switch toggles itself without
 * emitting for each.
 */
#include "scenes/select/panels/SoundSourceList.h"

#include "engine/content/Registration.h"
#include "engine/controls/Toggle.h"
#include "scenes/select/model/Positions.h"
#include "ui/card/MusicCard.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;
using ReactiveView::ScrollList;

namespace {
const Registration<SoundSourceList> registration;
}

void SoundSourceList::Describe(Fields& fields) {
    fields.Beside("listView", _listView);
    fields.Optional("emptyNotice", _emptyNotice);
}

void SoundSourceList::Wake() {
    _listView->OnCreateItem().Subscribe(*this, [this](const ScrollList::Item& row) { FillRow(row); });
}

void SoundSourceList::SetContents(RecordList<Music> contents) {
    // The ticks go first, so that no old id can tick a song in the new contents.
    _selected.clear();
    PublishSelected();
    _contents = std::move(contents);
    Rebuild();
}

RecordList<Music> SoundSourceList::Selecteds() const {
    RecordList<Music> ticked;
    std::ranges::copy_if(_contents, std::back_inserter(ticked), [this](const Record<Music>& music) {
        return _selected.contains(music->Identifier);
    });
    return ticked;
}

void SoundSourceList::SelectAll() {
    // The set is filled before the toggles switch: each toggle's `Tick` then finds its id present
    // and stays silent, which leaves the one emission below.
    for (const Record<Music>& music : _contents) _selected.insert(music->Identifier);
    SwitchShownRows(true);
    PublishSelected();
}

void SoundSourceList::DeselectAll() {
    _selected.clear();
    SwitchShownRows(false);
    PublishSelected();
}

void SoundSourceList::Rebuild() {
    _listView->SetCount(static_cast<int>(_contents.size()));
    _emptyNotice->SetActive(_contents.empty());
}

void SoundSourceList::SwitchShownRows(bool isOn) const {
    for (const ScrollList::Item& row : _listView->Displayeds()) row.Element->GetInTree<Toggle>()->SetOn(isOn);
}

void SoundSourceList::FillRow(const ScrollList::Item& row) {
    const Record<Music> music = Positions::At(_contents, row.Index);
    if (!IdentifiableExtend::IsValid(music)) return;

    const Ref<MusicCard> card = row.Element->GetInTree<MusicCard>();
    card->SetTitle(music->DisplayOrientedTitle);
    card->SetArtist(music->DisplayOrientedArtist);
    BundleImage::Show(card->JacketImage(), music->JacketPath);

    const Ref<Toggle> toggle = row.Element->GetInTree<Toggle>();
    toggle->Changes().Subscribe(*row.Element, [this, id = music->Identifier](bool isOn) { Tick(id, isOn); });
    // The toggle gets what the set already holds, so a `Tick` that this causes changes nothing and
    // filling a row publishes nothing.
    toggle->SetOn(_selected.contains(music->Identifier));
}

void SoundSourceList::Tick(int music, bool isOn) {
    // For song 7, a first tick inserts it and gives true, and a second gives false; unticking it
    // when it is absent erases 0 ids and gives false.
    const bool hasChanged = isOn ? _selected.insert(music).second : _selected.erase(music) > 0;
    if (hasChanged) PublishSelected();
}

}  // namespace Zentile
