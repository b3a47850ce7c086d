/*
 * Holds the table that pairs each member of `ErrorCode` with its name as text. A new member needs
 * its own row here, and a number outside the enum has none.
 */
#include "matching/protocol/ErrorCode.h"

namespace MatchingPlay {

// The parameter has no name because its value is never read: its type alone picks this overload.
std::span<const Engine::EnumName<ErrorCode>> NamesOf(ErrorCode) {
    using enum ErrorCode;
    // The table is static because the returned span only points to it; an ordinary local array
    // would be gone after the return.
    static constexpr Engine::EnumName<ErrorCode> kNames[] = {
        {Cancelled, "Cancelled"},
        {Unknown, "Unknown"},
        {InvalidArgument, "InvalidArgument"},
        {DeadlineExceeded, "DeadlineExceeded"},
        {NotFound, "NotFound"},
        {AlreadyExists, "AlreadyExists"},
        {PermissionDenied, "PermissionDenied"},
        {ResourceExhausted, "ResourceExhausted"},
        {FailedPrecondition, "FailedPrecondition"},
        {Aborted, "Aborted"},
        {OutOfRange, "OutOfRange"},
        {Unimplemented, "Unimplemented"},
        {Internal, "Internal"},
        {Unavailable, "Unavailable"},
        {DataLoss, "DataLoss"},
        {Unauthenticated, "Unauthenticated"},
        {UserAbort, "UserAbort"},
        {InvalidPlayer, "InvalidPlayer"},
        {FailedReserveRoom, "FailedReserveRoom"},
        {AssignedInvalidRoom, "AssignedInvalidRoom"},
        {FailedJoinRoom, "FailedJoinRoom"},
        {FailedAccessCache, "FailedAccessCache"},
        {FailedAcquiredCacheLock, "FailedAcquiredCacheLock"},
        {NotFoundCacheKey, "NotFoundCacheKey"},
    };
    return kNames;
}

}  // namespace MatchingPlay
