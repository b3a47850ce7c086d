/*
 * Sends one name after another to the server while the popup stays open. A click runs `Submit`,
 * which runs `Rename`, while `Open` waits for whichever comes first: the popup's end or a failure
 * that `Submit` passes on through `_onFailure`.
 */
#include "scenes/menu/profile/NameInputPopup.h"

#include "engine/content/Registration.h"
#include "net/NetworkResponseException.h"
#include "net/api/User.h"
#include "records/player/PlayerProperty.h"
#include "records/songs/FumenRecords.h"
#include "ui/failure/RefreshAfter.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<NameInputPopup> registration;
}

void NameInputPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("closeButton", _closeButton);
    fields.Required("setButton", _setButton);
    fields.Required("input", _input);
    fields.Required("ng", _ng);
    fields.Required("playerName", _playerName);
    fields.Required("nameChangeMessage", _nameChangeMessage);
    fields.Required("resultMessage", _resultMessage);
    fields.Required("loadingPopup", _loadingPopup);
}

void NameInputPopup::Start() {
    _ng->SetActive(false);
    _playerName->SetText(PlayerProperty::Name());
    PlayerProperty::OnChangeProperty().Subscribe(*this, [this] {
        _playerName->SetText(PlayerProperty::Name());
        OfferIfChanged();
    });
    _input->Changes().Subscribe(*this, [this] { OfferIfChanged(); });
    _setButton->OnClick().Subscribe(*this, [this] { return Submit(); });
    CloseOn(_closeButton);
    CloseOn(OnBack());
}

Task<bool> NameInputPopup::Open() {
    _input->SetText("");
    _ng->SetActive(false);
    Appear();
    // The end is mapped to a null exception pointer so that both streams carry one type. Null then
    // stands for a plain close, and anything else is thrown again to the caller.
    const auto plainEnd = OnEnd().Map([](bool) { return std::exception_ptr(); });
    const std::exception_ptr failure = co_await Merge(plainEnd, _onFailure.AsStream()).First();
    if (failure) std::rethrow_exception(failure);
    co_return Answer();
}

// The button is offered for any text that differs from the current name, even an empty one, since
// judging it is left to the server.
void NameInputPopup::OfferIfChanged() {
    const bool isNew = _input->GetText() != PlayerProperty::Name();
    _setButton->SetInteractable(isNew);
    // A change whose reply was lost may prove to have been made.
    if (!isNew) _ng->SetActive(false);
}

Task<> NameInputPopup::Submit() {
    if (const auto failure = co_await FailureOf<Net::NetworkResponseException>(Rename()))
        _onFailure.Emit(failure->Thrown);
}

Task<> NameInputPopup::Rename() {
    Subscription loading = _loadingPopup->OpenWhileHeld();
    // Copied before the wait, so the check below compares the name that was sent even if the input
    // has changed since.
    const std::string name = _input->GetText();
    // The player's own charts, which are among the bookmarks, carry the name too.
    const auto reply = co_await RefreshAfter(GameRequest::User::SetUserName(name),
                                             {PlayerProperty::Reset, FumenRecords::Reload});
    // A failed reply still counts as a rename if the refreshed name equals the one sent.
    const bool isRenamed = reply.IsSuccess() || PlayerProperty::Name() == name;
    _ng->SetActive(!isRenamed);
    // Releases the loading popup before the result message, which would otherwise be awaited with
    // it still held.
    loading = {};
    if (isRenamed) co_await _resultMessage->Open(TextOf(_nameChangeMessage));
}

}  // namespace Zentile
