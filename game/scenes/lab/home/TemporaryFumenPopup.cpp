/*
 * Lists the usable drafts and emits the id of the one to edit, upload or delete, leaving the work
 * to its listeners. Fill takes a fresh copy of the drafts into `_displayed`, and Bind fills the
 * rows from it by index. Fill runs at each opening and whenever the stored drafts change, so the
 * rows follow a deletion while the popup is open.
 */
#include "scenes/lab/home/TemporaryFumenPopup.h"

#include "engine/content/Registration.h"
#include "engine/task/Waits.h"
#include "play/chart/FumenData.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "scenes/lab/LabRules.h"
#include "scenes/lab/card/TemporaryFumenCard.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<TemporaryFumenPopup> registration;
}

void TemporaryFumenPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("closeButton", _closeButton);
    fields.Required("list", _list);
    fields.Optional("scrollRect", _scrollRect);
    fields.Optional("fumenCountText", _fumenCountText);
}

void TemporaryFumenPopup::Start() {
    CloseOn(_closeButton);
    CloseOn(OnBack());
    _list->OnCreateItem().Subscribe(*this, [this](const ScrollableSelectableList::Item& row) { Bind(row); });
    FumenRecords::OnChangeIncompletes().Subscribe(*this, [this] { Fill(); });
}

Task<bool> TemporaryFumenPopup::Open() {
    Fill();
    const Task<bool> answer = Show();
    co_await NextFrame();
    if (_scrollRect) _scrollRect->SetNormalizedPosition(Axis::Vertical, 1);
    // Awaited after the scrolling, because the answer stays pending until the popup closes.
    co_return co_await answer;
}

void TemporaryFumenPopup::Close() {
    _list->SetSelected(-1);
    PopupFrame::Close();
}

void TemporaryFumenPopup::Fill() {
    // The drafts are replaced before the count is set, since Bind looks rows up in `_displayed`.
    _displayed = LabRules::UsableDrafts();
    _fumenCountText->SetText(std::to_string(_displayed.size()));
    _list->SetCount(std::ssize(_displayed));
}

void TemporaryFumenPopup::Bind(const ScrollableSelectableList::Item& row) {
    const Ref<TemporaryFumenCard> card = row.item->Get<TemporaryFumenCard>();
    if (!card) return;
    const IncompleteEditFumen& draft = *_displayed.at(row.index);
    card->SetNoteCount(std::ssize(draft.Sequence->Notes()));
    // For a song that is not found, the title, artist and jacket stay as they are; the note count
    // and the buttons still work.
    if (const Record<Music> song = MusicRecords::Get(draft.Music)) {
        card->SetTitle(song->DisplayOrientedTitle);
        card->SetArtist(song->DisplayOrientedArtist);
        BundleImage::Show(card->JacketImage(), song->JacketPath);
    }
    // The handlers copy the id, because `draft` refers into `_displayed`, which the next Fill
    // replaces. Being tied to the row, they do not depend on its number either.
    card->OnEdit().Subscribe(*row.item, [this, id = draft.Identifier] { _onSelect.Emit(id); });
    card->OnUpload().Subscribe(*row.item, [this, id = draft.Identifier] { _onUpload.Emit(id); });
    card->OnDelete().Subscribe(*row.item, [this, id = draft.Identifier] { _onDelete.Emit(id); });
}

}  // namespace Zentile
