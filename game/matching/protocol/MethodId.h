#pragma once

#include <cstdint>

namespace MatchingPlay {

/// How a request or a broadcast is named on the wire: the 32-bit FNV-1a hash of its name.
enum class MethodId : std::int32_t {
    GetLocalPlayer = 360127615,
    Reserve = 1473378027,
    Join = 805458841,
    RequestNext = 1066181167,
    RequestStart = -889360406,
    SendScore = -1823524285,
    SendCombo = 118041015,
    RegisterResult = 1420870041,
    Leave = -97570208,

    OnJoin = -1297457280,
    OnLeave = 532410095,
    OnNotifyPlayerPrepared = 863795985,
    OnCloseMatching = -1071248525,
    OnRequestStart = -1697598333,
    OnChangeScore = -922901670,
    OnChangeCombo = -49106386,
    OnChangeBonus = -273195761,
    OnChangeRarity = -283796973,
    OnFinished = -1880932674,
};

}  // namespace MatchingPlay
