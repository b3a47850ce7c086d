/*
 * Presents one album and turns clicks on its draw buttons into requests for the scene to carry
 * out. `Open` stores the album first, since the helpers that fill in costs, progress and buttons
 * all read it from there. While the popup is open, a change in the player's possessions refreshes
 * the songs and runs `ShowOffer` again, so the buttons keep up with tickets and charts won.
 */
#include "scenes/lottery/albums/GachaPopup.h"

#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"
#include "records/player/PlayerProperty.h"
#include "records/songs/MusicRecords.h"
#include "scenes/lottery/rules/Holdings.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<GachaPopup> registration;
}

void GachaPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("title", _title);
    fields.Optional("singleCost", _singleCost);
    fields.Optional("multiCost", _multiCost);
    fields.Optional("pickupCost", _pickupCost);
    fields.Optional("singleButton", _singleButton);
    fields.Optional("multiButton", _multiButton);
    fields.Optional("pickupButton", _pickupButton);
    fields.Required("musicList", _musicList);
    fields.Optional("jacket", _jacket);
    fields.Optional("slider", _slider);
    fields.Optional("percentText", _percentText);
    fields.Optional("completeArea", _completeArea);
    fields.Optional("noDrawArea", _noDrawArea);
}

void GachaPopup::Start() {
    for (const auto& [button, type] : Draws()) {
        // The type is copied because the loop's variable is gone by the time of a click. The album
        // is read at the click, so one subscription serves whichever album is open.
        ClicksOf(button).Subscribe(*this, [this, type = type] { _onSelect.Emit({_specification, type}); });
    }
    GetAnimator().OnEntered("ShowIdle").Subscribe(*this, [this] { _title->Play(); });
    // A pick-up ticket may be had at the exchange, which opens over this popup, and a draw whose reply was
    // lost has won charts all the same.
    PlayerProperty::OnChangePossesions().Subscribe(*this, [this] {
        // Before the first `Open` there is no album, and `ShowOffer` would dereference null.
        if (!IsOpen()) return;
        _musicList->Refresh();
        ShowOffer(Lottery::AlbumProgress::Of(*_specification));
    });
    CloseOn(OnBack());
}

// Everything is filled in before `Show`, so the popup does not appear with the texts and buttons
// of the album opened before.
Task<bool> GachaPopup::Open(Record<GachaSpecification> gacha, Lottery::AlbumProgress progress) {
    _specification = std::move(gacha);
    _title->SetText(_specification->DispName);
    ShowCosts();
    _musicList->SetItems(MusicRecords::GetAll(_specification->MusicList));
    ShowOffer(progress);
    BundleImage::Show(_jacket, _specification->SmallJacketPath);
    return Show();
}

std::array<std::pair<Ref<Button>, GachaType>, 3> GachaPopup::Draws() const {
    return {{{_singleButton, GachaType::One},
             {_multiButton, GachaType::Ten},
             {_pickupButton, GachaType::Pickup}}};
}

void GachaPopup::ShowOffer(Lottery::AlbumProgress progress) {
    ShowProgress(progress);
    ShowDraws();
}

void GachaPopup::ShowCosts() {
    _singleCost->SetText(std::to_string(_specification->SinglePrice));
    _multiCost->SetText(std::to_string(_specification->DecuplePrice));
    // A pick-up draw costs one ticket whatever the album, so this price does not come from the
    // record.
    _pickupCost->SetText("1");
}

// The percentage runs to 100 but the slider to 1: a progress of 37.5 reads "37.5%" and sets the
// slider to 0.375.
void GachaPopup::ShowProgress(Lottery::AlbumProgress progress) {
    _percentText->SetText(Formatter::Format("{0:F1}%", progress.Percent()));
    _slider->SetValue(progress.Percent() / 100);
    _completeArea->SetActive(progress.IsComplete());
}

// The tickets are counted once, so all three buttons are judged by the same number.
void GachaPopup::ShowDraws() {
    const int tickets = Lottery::Holdings::PickupTicketsOfAllKinds();
    bool hasDraw = false;
    for (const auto& [button, type] : Draws()) {
        const bool isOffered = Lottery::IsOffered(*_specification, type, tickets);
        CanvasGroupExtension::SetVisible(button, isOffered);
        hasDraw |= isOffered;
    }
    // The notice needs both conditions. If one button is on offer it stays hidden, and so it does
    // when no chart is left to win, where the lack of buttons needs no excuse.
    _noDrawArea->SetActive(!hasDraw && !Lottery::ChartsLeft(*_specification).empty());
}

}  // namespace Zentile
