/*
 * Shows the songs of one album as a selectable list and turns taps into changes of the shared
 * model or into events for the owner. Open fills _displayed, and the list's row numbers index into
 * it from then on. Selecting a row goes two ways: TakeRow previews the song and shows the play
 * button, while the row's own panel writes the song to the model. The difficulty goes round
 * through the model too, whose change brings back new marks for the rows.
 */
#include "scenes/select/album/MusicListPopup.h"

#include "core/util/Debug.h"
#include "core/view/CanvasGroupExtension.h"
#include "engine/canvas/layout/Layout.h"
#include "engine/content/Registration.h"
#include "records/player/PlayResultRecords.h"
#include "records/songs/MusicRecords.h"
#include "scenes/select/model/Positions.h"
#include "scenes/select/panels/MusicSelectPanel.h"
#include "scenes/select/panels/RowMarks.h"
#include "ui/mark/SwitchMarks.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<MusicListPopup> registration;

// Ids without a record are dropped and the rest sorted by name, so a row number is no index into
// the album's MusicList. If the album lists 12, 5 and 9 and 5 is unknown, two rows result, in the
// order of their names.
RecordList<Music> SongsOf(const GachaSpecification& album) {
    RecordList<Music> songs;
    for (const int id : album.MusicList) {
        if (const Record<Music> song = MusicRecords::Get(id)) songs.push_back(song);
    }
    return MusicSupport::SortByName(std::move(songs));
}

// Steps round in a circle: Basic, Advance, Extreme and then Basic again. Any other difficulty is
// given back unchanged, so the button has no effect on it.
PlayDifficulty After(PlayDifficulty difficulty) {
    using enum PlayDifficulty;
    if (difficulty == Basic) return Advance;
    if (difficulty == Advance) return Extreme;
    return difficulty == Extreme ? Basic : difficulty;
}

}  // namespace

void MusicListPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("playButton", _playButton);
    fields.Required("downloadButton", _downloadButton);
    fields.Optional("disableButton", _disableButton);
    fields.Required("closeButton", _closeButton);
    fields.Required("list", _list);
    fields.Optional("extent", _extent);
    fields.Optional("title", _title);
    fields.Optional("jacket", _jacket);
    fields.Optional("difficultyButton", _difficultyButton);
    fields.Optional("difficultyImage", _difficultyImage);
    fields.Optional("model", _model);
}

void MusicListPopup::Wake() {
    PopupFrame::Wake();
    // Subscribed before anybody else can be, so that they find it closed.
    OnEnd().Subscribe(*this, [this] {
        _isOpened = false;
        HideActions();
    });
    // The title starts to scroll and OnAppear emits when the animator enters this state, not when
    // Open is called.
    GetAnimator().OnEntered("ShowIdle").Subscribe(*this, [this] {
        _title->Play();
        _onAppear.Emit();
    });
}

void MusicListPopup::Start() {
    _list->OnCreateItem().Subscribe(*this, [this](const auto& row) { FillRow(row); });
    // A tap on the row that is already selected changes no selection, so it comes in as a stream
    // of its own and plays the preview again.
    Merge(_list->OnChangeSelect(), _list->OnTapSelected()).Subscribe(*this, [this](int row) {
        TakeRow(row);
    });
    _model->OnChangeDifficulty().Subscribe(*this, [this](PlayDifficulty now) { FollowDifficulty(now); });
    WireButtons();
    HideActions();
}

void MusicListPopup::WireButtons() {
    Merge(_closeButton->OnClick(), OnBack()).Subscribe(*this, [this] { Close(); });
    // Only the model is written here. The picture and the marks follow in FollowDifficulty, as
    // they do for a change made elsewhere.
    _difficultyButton->OnClick().Subscribe(*this,
                                           [this] { _model->SetDifficulty(After(_model->Difficulty())); });
    _downloadButton->OnClick().Subscribe(*this, [this] { _onDownload.Emit(); });
    _playButton->OnClick().Subscribe(*this, [this] {
        // Switched off before the event goes out, so that a second click cannot ask for another
        // play while the first is handled.
        SetButtonsInteractable(false);
        _onPlay.Emit();
    });
    FocusHierarchy()->OnChangeFocus().Subscribe(*this, [this](const Ref<Object>& focused) {
        // Only focus on the popup's own object counts, not on one of its children.
        if (focused.Get() == &GetObject()) SetButtonsInteractable(true);
    });
}

Task<bool> MusicListPopup::Open(Record<GachaSpecification> spec, int focusMusic) {
    _isOpened = true;
    SetButtonsInteractable(true);
    const Task<bool> closed = Show();

    // A row that is still selected belongs to the album before.
    _list->SetSelected(-1);
    _displayed = SongsOf(*spec);
    // The songs must be in _displayed before the count is set, since FillRow looks up each row
    // there.
    _list->SetCount(std::ssize(_displayed));
    // Where the list scrolls to depends on its height.
    _extent->SetSize(Axis::Vertical, _list->ContentStretch());
    Layout::Settle();
    // With displayed ids 12, 9 and 5, a focus of 9 selects row 1 and scrolls to it. An id that is
    // not among them gives a negative row: nothing is selected and the list goes to row 0.
    const int row = Positions::Of(_displayed, focusMusic);
    if (row >= 0) _list->SetSelected(row);
    _list->Focus(std::max(row, 0));

    if (_title) _title->SetText(spec->DispName);
    BundleImage::Show(_jacket, spec->SmallJacketPath);
    return closed;
}

void MusicListPopup::Close() {
    // The buttons go off first, so that no click on them counts while the popup closes.
    SetButtonsInteractable(false);
    _list->SetSelected(-1);
    PopupFrame::Close();
}

void MusicListPopup::SetMode(ActiveMode mode) {
    using enum ActiveMode;
    _activeMode = mode;
    // The range test relies on the order of the enumerators, from Idle at 0 to Download at 2. A
    // new mode needs a place in it and a button below.
    if (mode < Idle || mode > Download) return Debug::Log("{0} is not supported!", static_cast<int>(mode));
    CanvasGroupExtension::SetVisible(_playButton, mode == Play);
    CanvasGroupExtension::SetVisible(_downloadButton, mode == Download);
    CanvasGroupExtension::SetVisible(_disableButton, mode == Idle);
}

void MusicListPopup::SetButtonsInteractable(bool interactable) const {
    // The difficulty button is not among these and keeps its state.
    for (const Ref<Button>& button : {_playButton, _downloadButton, _closeButton})
        button->SetInteractable(interactable);
}

void MusicListPopup::HideActions() const {
    for (const Ref<Button>& button : {_playButton, _downloadButton}) button->GetObject().SetActive(false);
}

// A row of -1 means that nothing is selected. For a real row the order matters: OnSelect emits
// after the mode is Play, so a listener that then sets Download is not overruled.
void MusicListPopup::TakeRow(int row) {
    if (row == -1) return SetMode(ActiveMode::Idle);
    const Record<Music> song = Positions::At(_displayed, row);
    if (!IdentifiableExtend::IsValid(song)) return _playButton->GetObject().SetActive(false);
    _onPreview.Emit(song);
    SetMode(ActiveMode::Play);
    _onSelect.Emit();
}

/// The rows stay where they are and only change their marks, so that the next tap may already fall on one.
void MusicListPopup::FollowDifficulty(PlayDifficulty difficulty) {
    // Only the rows that the list holds now are marked anew. Those made later get their marks in
    // FillRow.
    for (const auto& [index, row] : _list->Items()) ShowMarks(*row, Positions::At(_displayed, index));
    _difficultyImage->SetDifficulty(difficulty);
}

void MusicListPopup::FillRow(const ScrollableSelectableList::Item& row) {
    const Record<Music> song = Positions::At(_displayed, row.index);
    ShowMarks(*row.item, song);
    // The stream starts with the present song, so a row that is made after its song was chosen
    // does not have to wait for the next change.
    RowMarks::ScrollWhileChosen(*row.item, song, _model->OnChangeMusic().StartWith(_model->Music()));

    const Ref<MusicSelectPanel> panel = row.item->Get<MusicSelectPanel>();
    if (!panel) return;
    panel->OnSelect().Subscribe(*panel, [this, song] {
        // Opening at the chosen song selects its row too, and must not reset the chosen chart.
        if (!IdentifiableExtend::IsEqual(song, _model->Music())) _model->SetMusic(song);
    });
    panel->SetArtist(song->DisplayOrientedArtist);
    panel->SetTitle(song->DisplayOrientedTitle);
    BundleImage::Show(panel->JacketImage(), song->JacketPath);
}

void MusicListPopup::ShowMarks(Object& row, const Record<Music>& song) const {
    // The difficulty comes from the model, so FillRow and FollowDifficulty mark rows by the same
    // value. A song whose flags hold GachaUnlock for Basic but not for Extreme shows its lock only
    // on Extreme.
    const PlayDifficulty difficulty = _model->Difficulty();
    row.GetInTree<LockMark>()->SetLocked(
        !EnumExtend::Contains(song->FumenAccessibility[difficulty], ContentAccessibility::GachaUnlock));
    RowMarks::ShowBest(row, PlayResultRecords::GetAchievement(song, difficulty));
}

}  // namespace Zentile
