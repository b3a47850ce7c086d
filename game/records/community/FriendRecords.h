#pragma once

#include "core/model/player/FriendSpecification.h"
#include "records/RecordCache.h"

namespace Zentile {

/// The player's friends, the requests sent ("applying") and those received ("waiting"); a refresh publishes
/// them in this order. Refresh the `MusicRecords` first: a friend's song is looked up when the reply comes.
class FriendRecords final : public SingletonMonoBehaviour<FriendRecords> {
public:
    using FriendList = RecordList<FriendSpecification>;
    using ApplyingList = RecordList<ApplyingFriendSpecification>;
    using WaitingList = RecordList<WaitingFriendSpecification>;

    static const FriendList& Friends() { return Instance()->_friends.Get(); }
    static const ApplyingList& ApplyingFriends() { return Instance()->_applying.Get(); }
    static const WaitingList& WaitingFriends() { return Instance()->_waiting.Get(); }

    static Engine::Stream<FriendList> OnChangeFriends() { return Instance()->_friends.OnChange(); }
    static Engine::Stream<ApplyingList> OnChangeApplyingFriends() { return Instance()->_applying.OnChange(); }
    static Engine::Stream<WaitingList> OnChangeWaitingFriends() { return Instance()->_waiting.OnChange(); }

    /// The most that each list may hold; 0 until the first refresh.
    static int FriendCapacity() { return Instance()->_friendCapacity; }
    static int RequestCapacity() { return Instance()->_requestCapacity; }
    static int ReceivedCapacity() { return Instance()->_receivedCapacity; }
    static bool IsFullFriends() { return std::ssize(Friends()) >= FriendCapacity(); }

    static Engine::Task<bool> Reset();

private:
    PublishedList<Record<FriendSpecification>> _friends;
    PublishedList<Record<ApplyingFriendSpecification>> _applying;
    PublishedList<Record<WaitingFriendSpecification>> _waiting;
    int _friendCapacity = 0;
    int _requestCapacity = 0;
    int _receivedCapacity = 0;
};

}  // namespace Zentile
