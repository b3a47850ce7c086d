#pragma once

#include <optional>

#include "matching/protocol/ErrorCode.h"
#include "matching/rpc/RpcException.h"

namespace MatchingPlay {

/// The failure of an operation of the `MatchingSystem`.
struct MatchingException : Engine::Error {
    MatchingException(MatchingPlay::ErrorCode error, const std::string& message)
        : Error(message), ErrorCode(error) {}
    explicit MatchingException(MatchingPlay::ErrorCode error)
        : MatchingException(error, "the matching failed") {}
    /// The message is the status's detail, which a hub writes for the player.
    explicit MatchingException(const RpcException& failure)
        : Error(failure.Status.Detail),
          ErrorCode(static_cast<MatchingPlay::ErrorCode>(failure.Status.Code)),
          InnerException(failure) {}

    MatchingPlay::ErrorCode ErrorCode;
    std::optional<RpcException> InnerException;
};

}  // namespace MatchingPlay
