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
    /// Whether the request is sent only while no other waits, and given up as soon as one does.
    bool GivesWay = false;

    /// The reply's deciphered text, once it has come.
    std::string ResponseText;
    /// The decoded reply; none when its text is no JSON object.
    std::optional<Engine::JsonObject> Response;
    /// The server's text for the player.
    std::string UserError;

    /// These answer the caller, who resumes inside the call; exactly one of them is called, once. `Done`
    /// takes the outcome from the reply: the caller gets the server's code, or a `NetworkResponseException`.
    void Done();
    void Fail(RequestFailure failure);

    std::string CommandName() const;
};

}  // namespace Net
