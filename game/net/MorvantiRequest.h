#pragma once

#include "net/request/RequestManager.h"
#include "net/request/SingletonBehaviour.h"

namespace Net {

/// The way to the game server: the resident component that wraps each command in the envelope and queues it.
class MorvantiRequest : public SingletonBehaviour<MorvantiRequest, RequestManager> {
public:
    /// Sends a command, which holds "command_name" and "params". A failure is a `Response` with its code and
    /// the text for the player; the task itself fails only with a `NetworkResponseException`. It cannot be
    /// cancelled, and ends whatever becomes of the caller's scene.
    Engine::Task<Response<>> PushRequest(Engine::JsonObject command);

    /// The address that the server named. While it is empty, commands go to the connection's own.
    std::string SwitchUrl;

protected:
    void initialize() override;
    void OnParseResult(const Engine::JsonObject& result) override;
};

}  // namespace Net

namespace Zentile {

/// The game's request component, which `NetworkService` creates.
class ZentileRequest final : public Net::MorvantiRequest {};

}  // namespace Zentile
