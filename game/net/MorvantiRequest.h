#pragma once

#include <functional>
#include <map>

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

    /// Sends a command that pays for something, gives something or makes something. Without an answer nobody
    /// knows whether it was carried out. So when the same is sent again, it goes out under the id of that
    /// first one, by which the server knows a repeat, until it is answered or forgotten.
    Engine::Task<Response<>> PushOnce(Engine::JsonObject command);
    /// Whether `PushOnce` would send this command as the repeat of one that got no answer.
    bool IsUnanswered(const Engine::JsonObject& command) const;
    /// Call this when the player is told that a command without an answer was carried out. It forgets that
    /// one: from then on, whoever sends the same means another.
    void Forget(const std::string& unansweredId);
    /// Call this when the player goes to another scene. It leaves behind the commands without an answer.
    void LeaveUnansweredBehind();
    /// Call this when the player can see what became of the commands that were left behind. It forgets them
    /// all.
    void ForgetLeftBehind();

    /// Calls `ask`. What it asks the server before it first waits gives way to all other requests, so that
    /// the player never waits for it: it is sent when the line is free, once, and fails when the line is
    /// needed.
    Engine::Task<bool> InBackground(const std::function<Engine::Task<bool>()>& ask);

    /// The address that the server named. While it is empty, commands go to the connection's own.
    std::string SwitchUrl;

protected:
    void initialize() override;
    void OnParseResult(const Engine::JsonObject& result) override;

private:
    Engine::Task<Response<>> Push(Engine::JsonObject command, std::string id);

    struct Unanswered {
        std::string id;
        bool isLeftBehind = false;
    };
    /// The commands that have ended without an answer, by their texts.
    std::map<std::string, Unanswered> _unanswered;
    bool _isInBackground = false;
};

}  // namespace Net

namespace Zentile {

/// The game's request component, which `NetworkService` creates.
class ZentileRequest final : public Net::MorvantiRequest {};

}  // namespace Zentile
