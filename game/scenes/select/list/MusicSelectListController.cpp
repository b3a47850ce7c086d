/*
 * Keeps the song list and the difficulty buttons in step with the selector, in both directions.
 * Taps reach the selector as a song or a difficulty, and its streams come back to set the selected
 * row, the buttons and the overlays. `_displayedMusics` turns row indices into songs and songs
 * into positions, so it has to match the list that the rows are made from. Rows are filled as the
 * list makes them and then follow the selector through subscriptions of their own.
 */
#include "scenes/select/list/MusicSelectListController.h"

#include "core/scene/SystemContext.h"
#include "core/util/Debug.h"
#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"
#include "records/community/FestivalRecords.h"
#include "records/player/PlayResultRecords.h"
#include "scenes/select/model/Positions.h"
#include "scenes/select/panels/RowMarks.h"
#include "ui/card/MusicCard.h"
#include "ui/mark/SwitchMarks.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;
using IdentifiableExtend::IsValid;

namespace {

const Registration<MusicSelectListController> registration;

/// Each mode has its own way of unlocking charts.
bool IsUnlocked(const Music& music, PlayDifficulty difficulty) {
    const bool isPlus = SystemContext::CurrentMode() == ActivityMode::Plus;
    // Only the flag of the current mode counts: a chart with `GachaUnlock` alone is locked in
    // `Plus` and open elsewhere.
    return EnumExtend::Contains(
        music.FumenAccessibility[difficulty],
        isPlus ? ContentAccessibility::StoreUnlock : ContentAccessibility::GachaUnlock);
}

bool IsInRunningFestival(const Music& music) {
    // One festival that is being held and also lists the song is enough.
    return std::ranges::any_of(FestivalRecords::FumenCreateContents(), [&](const auto& festival) {
        return festival->Common->IsHolding() &&
               std::ranges::count(festival->TargetMusics, music.Identifier) > 0;
    });
}

}  // namespace

void MusicSelectListController::Describe(Fields& fields) {
    fields.Required("selector", _selector);
    fields.Required("musicList", _musicList);
    fields.Optional("suggestContent", _suggestContent);
    fields.Optional("basicModeButton", _modeButtons.Basic);
    fields.Optional("advanceModeButton", _modeButtons.Advance);
    fields.Optional("extremeModeButton", _modeButtons.Extreme);
    fields.Optional("editModeButton", _editModeButton);
    fields.Optional("basicAccessibility", _accessibility.Basic);
    fields.Optional("advanceAccessibility", _accessibility.Advance);
    fields.Optional("extremeAccessibility", _accessibility.Extreme);
}

void MusicSelectListController::Start() {
    _musicList->OnChangeSelect().Subscribe(
        *this, [this](int index) { _selector->SetCurrentMusic(Positions::At(_displayedMusics, index)); });
    // Subscribed before the first `ShowList` below, which makes rows at once; rows made earlier
    // would stay unfilled.
    _musicList->OnCreateItem().Subscribe(*this, [this](const ScrollableSelectableList::Item& row) {
        SetUpRow(*row.item, Positions::At(_displayedMusics, row.index));
    });
    // A list that stays empty is never published again.
    _selector->OnChangeMusicList()
        .StartWith(_selector->CurrentCandidateMusics())
        .Subscribe(*this, [this](const MusicSelector::Archive& list) { ShowList(list); });
    _selector->OnChangePlayMusic().Subscribe(*this,
                                             [this](const Record<Music>& music) { FollowMusic(music); });
    // The four buttons are optional, but the handlers use them together without checks, so a scene
    // that lacks one gets no difficulty wiring.
    if (_modeButtons.Basic && _modeButtons.Advance && _modeButtons.Extreme && _editModeButton)
        WireDifficultyButtons();
}

void MusicSelectListController::WireDifficultyButtons() {
    for (const auto& [difficulty, button] : _modeButtons.AsEnumerable()) {
        // Choosing one difficulty turns the other buttons off, and their `false` is dropped here.
        // From Basic to Extreme, only Extreme's `true` reaches the selector.
        button->OnChangeState().Subscribe(*this, [this, chosen = difficulty](bool isSelected) {
            if (isSelected) ChooseDifficulty(chosen);
        });
    }
    _selector->OnChangePlayDifficulty().Subscribe(
        *this, [this](PlayDifficulty difficulty) { ShowDifficulty(difficulty); });
}

void MusicSelectListController::ChooseDifficulty(PlayDifficulty difficulty) {
    for (const auto& [other, button] : _modeButtons.AsEnumerable()) {
        if (other != difficulty) button->SetSelected(false);
    }
    _editModeButton->SetSelected(false);
    _selector->SetCurrentDifficulty(difficulty);
}

void MusicSelectListController::ShowDifficulty(PlayDifficulty difficulty) const {
    // A difficulty without a button falls through to Basic and is logged; the selector's own
    // difficulty stays as it was.
    if (const Ref<SelectableButton> button = _modeButtons[difficulty]) return button->SetSelected(true);
    _modeButtons.Basic->SetSelected(true);
    Debug::LogAssertion("{0} is not supported", static_cast<int>(difficulty));
}

void MusicSelectListController::ShowList(const MusicSelector::Archive& list) {
    // Replaced before the list is touched, because the handlers for selection and new rows look
    // their index up in it.
    _displayedMusics = list.Collections;
    CanvasGroupExtension::SetVisible(_suggestContent, _displayedMusics.empty());

    // Selected first: the list makes its rows around the selected one, and else would make them twice.
    const int position = Positions::Of(_displayedMusics, _selector->CurrentMusic());
    _musicList->SetSelected(position);
    _musicList->SetCount(std::ssize(_displayedMusics));
    _musicList->Focus(position);
}

void MusicSelectListController::FollowMusic(const Record<Music>& music) {
    // The selector may have dropped its song without a new list, and the row could not be tapped again.
    if (!IsValid(music)) return _musicList->SetSelected(-1);

    // The comparison ends the round trip of a tap: if row 7 is already selected and the selector
    // reports its song, the list is not focused again. A song chosen elsewhere moves the selection
    // and the focus.
    if (const int position = Positions::Of(_displayedMusics, music); position != _musicList->Selected()) {
        _musicList->SetSelected(position);
        _musicList->Focus(position);
    }
    // Locks depend on the song, so each overlay is set anew. Without a valid song the return above
    // leaves them as they were.
    for (const auto& [difficulty, overlay] : _accessibility.AsEnumerable())
        overlay->SetAccessibility(IsUnlocked(*music, difficulty) ? Accessibility::Playable
                                                                 : Accessibility::Lock);
}

void MusicSelectListController::SetUpRow(Object& row, const Record<Music>& music) const {
    if (!IsValid(music)) return;
    KeepResultMarks(row, music);
    KeepLockMark(row, music);
    row.GetInTree<FestivalMark>()->SetLocked(IsInRunningFestival(*music));
    // Starting with the current song lets a row made after the choice know whether it is the
    // chosen one.
    RowMarks::ScrollWhileChosen(row, music,
                                _selector->OnChangePlayMusic().StartWith(_selector->CurrentMusic()));

    const Ref<MusicCard> card = row.GetInTree<MusicCard>();
    card->SetArtist(music->DisplayOrientedArtist);
    card->SetTitle(music->DisplayOrientedTitle);
    BundleImage::Show(card->JacketImage(), music->JacketPath);
}

void MusicSelectListController::KeepResultMarks(Object& row, const Record<Music>& music) const {
    // Tied to the row and not to the controller, since the handler holds the row by reference.
    _selector->OnChangePlayDifficulty().Subscribe(row, [&row, music](PlayDifficulty difficulty) {
        RowMarks::ShowBest(row, PlayResultRecords::GetAchievement(music, difficulty));
    });
}

void MusicSelectListController::KeepLockMark(Object& row, const Record<Music>& music) const {
    // The difficulty comes from the kind of the current chart, while the lock is that of the row's
    // own song: with an Extreme chart current, each row tells whether its own Extreme chart is
    // locked.
    const auto follow = [lock = row.GetInTree<LockMark>(), selector = _selector, music] {
        lock->SetLocked(!IsUnlocked(*music, EnumExtend::ToDifficulty(selector->CurrentFumen()->Kind)));
    };
    _selector->OnChangePlayFumen().Subscribe(row, follow);
    follow();
}

}  // namespace Zentile
