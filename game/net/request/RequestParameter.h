#pragma once

#include <optional>
#include <string>

#include "engine/task/CompletionSource.h"
#include "net/Response.h"
#include "net/transport/RequestStatus.h"

namespace Net {

/// One request on its way through the manager's queues.
struct RequestParameter {
    std::string Url;
    /// The command with its envelope.
    Engine::JsonObject Parameter;
    /// The caller waits on this.
    Engine::CompletionSource<Net::Response<>> Completion;

    /// Deciphered, once it has come.
    std::string ResponseText;
    /// Decoded; none when the text is no JSON object.
    std::optional<Engine::JsonObject> Response;
    /// The server's text for the player.
    std::string UserError;

    /// Each resumes the caller inside the call, and one of them is called once. `Done` takes the outcome from
    /// the reply: the caller gets the server's code, or a `NetworkResponseException`.
    void Done();
    void Fail(RequestFailure failure);

    std::string CommandName() const;
};

}  // namespace Net
