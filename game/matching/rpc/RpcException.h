#pragma once

#include <string>

#include "engine/base/Errors.h"

namespace MatchingPlay {

/// How a call or a request ended.
struct RpcStatus {
    /// A status code of gRPC, or one of the hub's own.
    int Code = 0;
    std::string Detail;

    bool IsOk() const { return Code == 0; }
};

/// An error reply of the hub, or the end of the call.
struct RpcException : Engine::Error {
    /// `message` is what an error reply adds for developers.
    explicit RpcException(RpcStatus status, const std::string& message = {})
        : Error(message.empty() ? status.Detail : message), Status(std::move(status)) {}

    RpcStatus Status;
};

}  // namespace MatchingPlay
