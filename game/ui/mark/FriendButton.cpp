/*
 * Listens to both the friends and the waiting requests, and works out the badge afresh from the
 * two lists whenever either changes.
 */
#include "ui/mark/FriendButton.h"

#include <algorithm>

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<FriendButton> registration;
}  // namespace

void FriendButton::Describe(Fields& fields) {
    fields.Optional("notification", _notification);
}

void FriendButton::Start() {
    // Without a badge there is nothing to show, so no subscription is made and `ShowNews` can rely
    // on `_notification`.
    if (!_notification) return;
    _notification->SetEnabled(false);
    // Each stream brings only its own list, so the other is read from `FriendRecords`.
    FriendRecords::OnChangeWaitingFriends().Subscribe(
        *this,
        [this](const FriendRecords::WaitingList& requests) { ShowNews(FriendRecords::Friends(), requests); });
    FriendRecords::OnChangeFriends().Subscribe(*this, [this](const FriendRecords::FriendList& friends) {
        ShowNews(friends, FriendRecords::WaitingFriends());
    });
}

void FriendButton::ShowNews(const FriendRecords::FriendList& friends,
                            const FriendRecords::WaitingList& requests) {
    _notification->SetEnabled(std::ranges::any_of(friends, &FriendSpecification::NewFriendFlag) ||
                              std::ranges::any_of(requests, &WaitingFriendSpecification::IsNotRead));
}

}  // namespace Zentile
