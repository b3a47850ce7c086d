#pragma once

#include "matching/protocol/Messages.h"

namespace MatchingPlay {

/// What the hub tells of its own accord. The calls come on the main thread, in the order in which they were
/// sent.
class IMacthingEventReceiver {
public:
    virtual ~IMacthingEventReceiver() = default;

    virtual void OnJoin(NetworkPlayer player, NetworkRoom room) = 0;
    virtual void OnLeave(NetworkPlayer player, NetworkRoom room) = 0;
    virtual void OnNotifyPlayerPrepared(NetworkPlayer player, MatchingCondition condition) = 0;
    virtual void OnCloseMatching(MatchingMethod matching, NetworkRoom room, MatchingCondition condition) = 0;
    /// The thresholds are the total scores at which the last bonus was gained and the next one will be.
    virtual void OnRequestStart(int bonusCount, int previousBonusThreshold, int nextBonusThreshold,
                                BonusRarity rarity) = 0;
    virtual void OnChangeScore(NetworkPlayer player, int score) = 0;
    virtual void OnChangeCombo(NetworkPlayer player, int combo) = 0;
    virtual void OnChangeBonus(int index, int previousBonusThreshold, int nextBonusThreshold) = 0;
    virtual void OnChangeRarity(BonusRarity rarity) = 0;
    virtual void OnFinished(MultiPlayResult totalResult) = 0;
};

}  // namespace MatchingPlay
