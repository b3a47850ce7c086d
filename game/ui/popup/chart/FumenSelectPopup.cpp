/*
 * Joins two selections, a song row and a difficulty button, into one chart. `SetCandidates` stores
 * the songs and makes the rows, `Open` preselects, and `Answer` looks the chart up from what is
 * selected at that time. `CandidateAt` and `IsAccessible` hold the range and lock checks, so that
 * the lock marks, the decide button and the answer follow the same rule.
 */
#include "ui/popup/chart/FumenSelectPopup.h"

#include "engine/content/Registration.h"
#include "records/songs/FumenRecords.h"
#include "ui/card/MusicCard.h"
#include "ui/mark/SwitchMarks.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<FumenSelectPopup> registration;

bool IsDifficulty(int index) {
    return index >= 0 && index <= static_cast<int>(PlayDifficulty::Extreme);
}

}  // namespace

void FumenSelectPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("musicList", _musicList);
    fields.Required("difficultyList", _difficultyList);
    fields.Required("decide", _decide);
}

// The list is wired on waking and not at the start: it makes its rows inside `SetCandidates`, which an owner
// may call before that.
void FumenSelectPopup::Wake() {
    PopupFrame::Wake();
    _musicList->OnCreateItem().Subscribe(*this,
                                         [this](const ScrollableSelectableList::Item& row) { FillRow(row); });
    // Both lists lead to the same refresh: another song changes the locks of all difficulties, and
    // another difficulty changes whether the decide button may be pressed.
    Merge(_musicList->OnChangeSelect(), _difficultyList->OnChangeSelect()).Subscribe(*this, [this] {
        ShowAccessibility();
    });
    CloseOn(_decide);
}

void FumenSelectPopup::SetCandidates(RecordList<Music> candidates) {
    // The songs must be stored before the count is set, because the rows are made inside
    // `SetCount` and `FillRow` reads them from `_displayed`.
    _displayed = std::move(candidates);
    _musicList->SetCount(static_cast<int>(_displayed.size()));
    ShowAccessibility();
}

Task<Record<FumenSpecification>> FumenSelectPopup::Open(int music, FumenKind kind) {
    const auto found = std::ranges::find_if(
        _displayed, [music](const Record<Music>& song) { return song && song->Identifier == music; });
    // The row index is the song's place among the candidates, so the third one gives 2. For an
    // unknown id it is -1, for which `CandidateAt` gives an empty record, and nothing is
    // accessible.
    _musicList->SetSelected(found == _displayed.end() ? -1 : static_cast<int>(found - _displayed.begin()));
    _musicList->Focus(0);
    _difficultyList->SetSelected(static_cast<int>(EnumExtend::ToDifficulty(kind)));
    return Show();
}

Record<FumenSpecification> FumenSelectPopup::Answer() const {
    const int difficulty = _difficultyList->Selected();
    // The same test as for the decide button. It also guarantees a song below, where the record is
    // used without a further check.
    if (!IsAccessible(difficulty)) return {};
    return FumenRecords::GetOfficialFumen(CandidateAt(_musicList->Selected())->Identifier,
                                          static_cast<PlayDifficulty>(difficulty));
}

Record<Music> FumenSelectPopup::CandidateAt(int index) const {
    return index >= 0 && index < std::ssize(_displayed) ? _displayed[index] : Record<Music>();
}

bool FumenSelectPopup::IsAccessible(int difficulty) const {
    const Record<Music> song = CandidateAt(_musicList->Selected());
    // The order matters: an empty record must not be read, and a number outside the difficulties
    // must not become an index.
    return song && IsDifficulty(difficulty) &&
           song->FumenAccessibility[static_cast<PlayDifficulty>(difficulty)] != ContentAccessibility::Lock;
}

void FumenSelectPopup::FillRow(const ScrollableSelectableList::Item& row) const {
    const Record<Music> song = CandidateAt(row.index);
    const Ref<MusicCard> card = row.item->GetInTree<MusicCard>();
    if (!song || !card) return;
    card->SetTitle(song->DisplayOrientedTitle);
    card->SetArtist(song->DisplayOrientedArtist);
    BundleImage::Show(card->JacketImage(), song->PreviewJacketPath);
}

void FumenSelectPopup::ShowAccessibility() const {
    const bool hasSong = static_cast<bool>(CandidateAt(_musicList->Selected()));
    const auto buttons = _difficultyList->Items();
    for (int index = 0; index < std::ssize(buttons); ++index) {
        // `IsAccessible` is also false without a song and for a button past the last difficulty.
        // The two tests before it keep the lock off in those cases, so a lock means that this
        // song's chart is locked.
        if (const Ref<LockMark> lock = buttons[index]->GetObject().Get<LockMark>())
            lock->SetLocked(hasSong && IsDifficulty(index) && !IsAccessible(index));
    }
    _decide->SetInteractable(IsAccessible(_difficultyList->Selected()));
}

}  // namespace Zentile
