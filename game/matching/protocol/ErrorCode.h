#pragma once

#include "engine/base/EnumNames.h"

namespace MatchingPlay {

/// Why an operation of the hub failed. A hub may send numbers that are no member.
enum class ErrorCode {
    // The status codes of gRPC.
    Cancelled = 1,
    Unknown = 2,
    InvalidArgument = 3,
    DeadlineExceeded = 4,
    NotFound = 5,
    AlreadyExists = 6,
    PermissionDenied = 7,
    ResourceExhausted = 8,
    FailedPrecondition = 9,
    Aborted = 10,
    OutOfRange = 11,
    Unimplemented = 12,
    Internal = 13,
    Unavailable = 14,
    DataLoss = 15,
    Unauthenticated = 16,

    /// The hub never sends this code. The game uses it to pick the message for an interrupted match.
    UserAbort = 200,

    // The hub's own codes.
    InvalidPlayer = 400,
    FailedReserveRoom = 410,
    AssignedInvalidRoom = 411,
    FailedJoinRoom = 420,
    FailedAccessCache = 500,
    FailedAcquiredCacheLock = 501,
    NotFoundCacheKey = 502,
};

std::span<const Engine::EnumName<ErrorCode>> NamesOf(ErrorCode);

}  // namespace MatchingPlay
