/*
 * Looks up a player by the submitted id and sends that player a friend request. The form starts
 * `Search`, which clears the old result, remembers the id and waits for the reply; a success shows
 * the player and wakes the button unless the limit is reached. The button starts `SendRequest`,
 * which asks the player whose id `Search` left behind and then reads the refreshed records to see
 * whether the request arrived. `ClearResult` must run before a new lookup, because its counter
 * tells old replies from the current one.
 */
#include "scenes/menu/friends/FriendSearchPopup.h"

#include "engine/content/Registration.h"
#include "net/NetworkResponseException.h"
#include "net/api/Friend.h"
#include "records/community/FriendRecords.h"
#include "ui/failure/RefreshAfter.h"
#include "ui/failure/RunUnderLock.h"
#include "ui/failure/ShowFailure.h"
#include "ui/failure/WasCarriedOut.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<FriendSearchPopup> registration;
}

void FriendSearchPopup::Describe(Fields& fields) {
    PlayerPopup::Describe(fields);
    fields.Required("friendSearchForm", _friendSearchForm);
    fields.Required("applyingButton", _applyingButton);
    fields.Required("inputGuideMessage", _inputGuideMessage);
    fields.Required("resultErrorMessage", _resultErrorMessage);
    fields.Required("requestSentMessage", _requestSentMessage);
    fields.Required("requestLimitMessage", _requestLimitMessage);
    fields.Required("resultArea", _resultArea);
    fields.Required("loadingPopup", _loadingPopup);
    fields.Required("errorMessagePopup", _errorMessagePopup);
}

void FriendSearchPopup::Start() {
    PlayerPopup::Start();
    _friendSearchForm->OnSubmit().Subscribe(*this, [this](const std::string& id) { return Search(id); });
    _applyingButton->OnActiveClick().Subscribe(
        *this, [this] { return RebootOnServerError(_errorMessagePopup, SendRequest()); });
}

Task<bool> FriendSearchPopup::Open() {
    ClearResult();
    _requestLimitMessage->SetActive(false);
    _friendSearchForm->Clear();
    return Show();
}

void FriendSearchPopup::SetApplyingLimitOver(bool isOver) {
    _isApplyingLimitOver = isOver;
    _applyingButton->SetState(!isOver);
    if (!isOver) return;
    _requestSentMessage->SetActive(false);
    _requestLimitMessage->SetActive(true);
}

void FriendSearchPopup::ClearResult() {
    ++_generation;
    ClearPlayer();
    _resultArea->SetActive(false);
    _inputGuideMessage->SetActive(true);
    _resultErrorMessage->SetActive(false);
    _requestSentMessage->SetActive(false);
    _applyingButton->SetState(false);
}

/// A search that fails says nothing, and leaves the guide standing.
Task<> FriendSearchPopup::Search(std::string id) {
    ClearResult();
    // Stored before the reply, while `ClearResult` has the button off, so a request cannot go to
    // the new id before its player is shown.
    _targetPlayerIdentifier = id;
    const int generation = _generation;
    const auto search = GameRequest::Friend::SearchFriendId(id);
    const auto failure = co_await FailureOf<Net::NetworkResponseException>(search);
    // Submitting A may set the counter to 5 and B to 6. If A's reply comes after that, 5 is not 6,
    // and A ends here without overwriting the result area that now belongs to B.
    if (failure || generation != _generation) co_return;

    const auto& reply = search.Result();
    if (reply.IsSuccess()) {
        SetPlayer(*reply.Contents);
        _resultArea->SetActive(true);
        _inputGuideMessage->SetActive(false);
        _applyingButton->SetState(!_isApplyingLimitOver);
    } else if (reply.Result == Net::StatusCode::DataError) {
        _resultErrorMessage->SetActive(true);
        _inputGuideMessage->SetActive(false);
    }
}

Task<> FriendSearchPopup::SendRequest() {
    // One request for each search. Only the next search wakes the button again.
    _applyingButton->SetState(false);
    // A copy, because a search submitted during the wait overwrites the member, and the lookup
    // below must be about the player who was asked.
    const std::string player = _targetPlayerIdentifier;
    const auto reply = co_await _loadingPopup->During(
        RefreshAfter(GameRequest::Friend::FollowRequest(player), {FriendRecords::Reset}));
    // The service may have taken the request although no reply came.
    const bool isListed = FirstWithId(FriendRecords::ApplyingFriends(), UserIdentifier(player)) != nullptr;
    if (WasCarriedOut(reply, isListed)) {
        _requestSentMessage->SetActive(true);
        _requestLimitMessage->SetActive(false);
    } else {
        co_await ShowFailure(_errorMessagePopup, reply.Message);
    }
}

}  // namespace Zentile
