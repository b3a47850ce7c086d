/*
 * Fills the three friend lists and their capacities from a single reply, so that they always
 * describe the same moment on the server.
 */
#include "records/community/FriendRecords.h"

#include "engine/content/Registration.h"
#include "net/api/Friend.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<FriendRecords> registration;

}  // namespace

Task<bool> FriendRecords::Reset() {
    return Refresh(GameRequest::Friend::GetFriendList(),
                   [](std::optional<GameRequest::Friend::FriendList> lists) {
                       FriendRecords& self = *Instance();
                       self._friends.Replace(std::move(lists->Friends));
                       self._applying.Replace(std::move(lists->ApplyingFriends));
                       self._waiting.Replace(std::move(lists->WaitingFriends));
                       self._friendCapacity = lists->FriendCapcity;
                       self._requestCapacity = lists->RequestCapacity;
                       self._receivedCapacity = lists->ReceivedCapacity;
                       // Published only once everything is replaced. A listener that calls
                       // `IsFullFriends` then compares the new friends with the new capacity, not
                       // with the one from the reply before.
                       self._friends.Publish();
                       self._applying.Publish();
                       self._waiting.Publish();
                   });
}

}  // namespace Zentile
