/*
 * Runs a choice in two panels: a tapped row fills and opens the confirmation, whose ticket button
 * closes the popup with confirm set. The chosen song and difficulty are kept in members that
 * outlast a closing, so that Answer can join them to the confirm flag and the list can scroll back
 * to the song. The "Play" flags of the two animators decide which panel is open, and StepBack
 * reads them back.
 */
#include "scenes/lottery/draw/ConfirmPickupPopup.h"

#include "core/util/ElementAt.h"
#include "engine/content/Registration.h"
#include "scenes/lottery/draw/JukeBoxPickupMusicCard.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ConfirmPickupPopup> registration;
}

void ConfirmPickupPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Optional("pickupList", _pickupList);
    fields.Optional("confirmPopup", _confirmPopup);
    fields.Required("listAnimator", _listAnimator);
    fields.Required("list", _list);
    fields.Required("popupBackButton", _popupBackButton);
    fields.Required("confirmAnimator", _confirmAnimator);
    fields.Required("titleLabel", _titleLabel);
    fields.Required("artistLabel", _artistLabel);
    fields.Optional("jacket", _jacket);
    fields.Optional("diffImage", _diffImage);
    fields.Optional("bscIcon", _icons.Basic);
    fields.Optional("advIcon", _icons.Advance);
    fields.Optional("extIcon", _icons.Extreme);
    fields.Required("ticketButton", _ticketButton);
    fields.Required("confirmBackButton", _confirmBackButton);
}

void ConfirmPickupPopup::Start() {
    _list->OnCreateItem().Subscribe(*this, [this](const ScrollableSelectableList::Item& row) { Bind(row); });
    _list->OnChangeSelect().Subscribe(*this, [this](int index) { return Choose(index); });
    _listAnimator->OnEntered("ShowIdle").Subscribe(*this, [this] { ScrollToLastChoice(); });
    WireMarquees();
    _confirmBackButton->OnClick().Subscribe(*this, [this] { ShowPanel(Panel::List); });
    OnBack().Subscribe(*this, [this] { StepBack(); });
    // Only confirm is given here; Answer adds the song and difficulty that Choose has stored.
    CloseOn(_ticketButton, {.confirm = true});
    CloseOn(_popupBackButton, {});
}

void ConfirmPickupPopup::WireMarquees() {
    for (const Ref<ScrollText>& label : {_titleLabel, _artistLabel}) {
        // The label is captured by copy, since the braced list of the loop is gone by the time the
        // animator enters a state.
        _confirmAnimator->OnEntered("ShowIdle").Subscribe(*this, [label] { label->Play(); });
        _confirmAnimator->OnEntered("End").Subscribe(*this, [label] { label->Stop(); });
    }
}

Task<Lottery::PickupChoice> ConfirmPickupPopup::Open(std::vector<Lottery::Chart> charts, int ticketCount) {
    SetItems(std::move(charts));
    ShowPanel(Panel::List);
    _ticketButton->SetInteractable(ticketCount > 0);
    // Clears the confirm flag of an earlier opening, but leaves the song and difficulty, which
    // ScrollToLastChoice still uses.
    SetAnswer({});
    return Show();
}

void ConfirmPickupPopup::Close() {
    // This also drops a choice that still waits for its jacket.
    _list->SetSelected(-1);
    ShowPanel(Panel::None);
    PopupFrame::Close();
}

void ConfirmPickupPopup::SetItems(std::vector<Lottery::Chart> charts) {
    _displayed = std::move(charts);
    _list->SetCount(static_cast<int>(_displayed.size()));
}

std::optional<Lottery::Chart> ConfirmPickupPopup::Selected() const {
    const Lottery::Chart chart = ElementAt(_displayed, _list->Selected());
    return chart.first ? std::optional(chart) : std::nullopt;
}

void ConfirmPickupPopup::SetSelDifficulty(PlayDifficulty difficulty) {
    _difficulty = difficulty;
    if (const auto icon = _icons[difficulty]) _diffImage->SetSprite(icon);
}

void ConfirmPickupPopup::ShowPanel(Panel panel) {
    // At most one panel plays at a time; with Panel::None both comparisons are false and both
    // panels go.
    _listAnimator->SetBool("Play", panel == Panel::List);
    _confirmAnimator->SetBool("Play", panel == Panel::Confirmation);
}

void ConfirmPickupPopup::Bind(const ScrollableSelectableList::Item& row) const {
    const auto [song, difficulty] = ElementAt(_displayed, row.index);
    const Ref<JukeBoxPickupMusicCard> card = row.item->Get<JukeBoxPickupMusicCard>();
    if (!IdentifiableExtend::IsValid(song) || !card) return;
    card->SetIdentifier(song->Identifier);
    card->SetTitle(song->DisplayOrientedTitle);
    card->SetArtist(song->DisplayOrientedArtist);
    card->SetDiffIcon(difficulty);
    BundleImage::Show(card->Jacket(), song->PreviewJacketPath);
}

// Fills the confirmation at once but opens it only after the jacket has been awaited, so that the
// panel does not appear with the previous song's picture.
Task<> ConfirmPickupPopup::Choose(int index) {
    const Lottery::Chart chart = ElementAt(_displayed, index);
    const Record<Music>& song = chart.first;
    if (!IdentifiableExtend::IsValid(song)) co_return;
    _music = song->Identifier;
    _titleLabel->SetText(song->DisplayOrientedTitle);
    _artistLabel->SetText(song->DisplayOrientedArtist);
    SetSelDifficulty(chart.second);
    co_await BundleImage::Show(_jacket, song->PreviewJacketPath);
    // During the wait another row may be tapped, or Close may set the selection to -1. After taps
    // on row 2 and then row 5, the call for 2 finds 5 selected and ends here, and the call for 5
    // opens the panel.
    if (!_list || _list->Selected() != index) co_return;
    ShowPanel(Panel::Confirmation);
    _onSelect.Emit(chart);
    // Clearing the selection lets the same row count as a change when it is tapped again. It must
    // follow the test above, which compares the selection with the index.
    _list->SetSelected(-1);
}

void ConfirmPickupPopup::ScrollToLastChoice() {
    // Only the song's id is compared, not the difficulty: with ids 4, 9, 9 and a last choice of 9,
    // index 1 gets the focus. Without a match the list goes to its first row.
    const auto found = std::ranges::find_if(_displayed, [this](const Lottery::Chart& chart) {
        return IdentifiableExtend::IsValid(chart.first) && chart.first->Identifier == _music;
    });
    _list->Focus(found == _displayed.end() ? 0 : static_cast<int>(found - _displayed.begin()));
}

void ConfirmPickupPopup::StepBack() {
    // Back leaves one level at a time: from the confirmation to the list, and from the list out of
    // the popup without confirming.
    if (_confirmAnimator->GetBool("Play")) return ShowPanel(Panel::List);
    CloseWith({});
}

}  // namespace Zentile
