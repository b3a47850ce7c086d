#include "scenes/menu/friends/FriendSearchPopup.h"

#include "engine/content/Registration.h"
#include "net/NetworkResponseException.h"
#include "net/api/Friend.h"
#include "records/RefreshLater.h"
#include "records/community/FriendRecords.h"
#include "ui/failure/FailureOf.h"
#include "ui/failure/RunUnderLock.h"
#include "ui/failure/ShowFailure.h"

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
    _targetPlayerIdentifier = id;
    const int generation = _generation;
    const auto search = GameRequest::Friend::SearchFriendId(id);
    const auto failure = co_await FailureOf<Net::NetworkResponseException>(search);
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
    // One request for each search. Only the next search wakes the button again, perhaps during the refresh.
    _applyingButton->SetState(false);
    const auto reply =
        co_await _loadingPopup->During(GameRequest::Friend::FollowRequest(_targetPlayerIdentifier));
    if (reply.IsSuccess()) {
        _requestSentMessage->SetActive(true);
        _requestLimitMessage->SetActive(false);
    } else {
        co_await ShowFailure(_errorMessagePopup, reply.Message);
    }
    co_await RefreshNowOrLater({FriendRecords::Reset});
}

}  // namespace Zentile
