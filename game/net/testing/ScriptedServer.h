#pragma once

#include <deque>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/data/Json.h"
#include "net/transport/HttpTransport.h"

namespace Net::Testing {

/// A game server without a network: it takes the transport's place under the whole request layer and answers
/// as its test says. An answer holds for every later command of that name; a command that has none fails the
/// test.
///
///     Engine::Testing::TestApplication app;
///     ScriptedServer& server = ScriptedServer::Start();
///     server.Answer("user.GetMarker", R"({"marker_list": []})");
///     const auto response = app.Await(User::GetMarker());
class ScriptedServer final : public HttpTransport {
public:
    /// Makes the reply to a command from its "params".
    using Handler = std::function<Engine::HttpResponse(const Engine::JsonObject&)>;

    /// One attempt of one command.
    struct Exchange {
        Engine::HttpRequest request;
        /// The deciphered command, with its envelope.
        Engine::JsonObject command;
        /// When the attempt was sent, in seconds of real time.
        double sentAt;
        std::shared_ptr<Engine::HttpTransfer::State> state;

        std::string Name() const;
        const Engine::JsonObject& Params() const;
        /// Ends an exchange that is held, with that response.
        void Finish(Engine::HttpResponse response) const;
    };

    /// Makes a scripted server the transport of the running application, which owns it.
    static ScriptedServer& Install();
    /// Installs a server, and also sets up the request component and the game's host, as the network's
    /// start-up would.
    static ScriptedServer& Start();

    /// A whole reply with that text, as the real server would send it.
    static Engine::HttpResponse Enciphered(std::string_view text);
    /// A whole reply that tells of a success, whose "result" is that JSON text.
    static Engine::HttpResponse Success(std::string_view result = "{}");

    void Answer(const std::string& command, std::string_view result = "{}");
    /// Answers a command with that text as the whole reply, not only as its "result".
    void AnswerWhole(const std::string& command, std::string_view reply);
    void Refuse(const std::string& command, int resultCode, std::string_view message = "");
    void Script(const std::string& command, Engine::HttpResponse response);
    void Script(const std::string& command, Handler handler);

    /// Exchanges stay open from now on, until the test finishes them or `Release` answers them.
    void Hold() { _isHolding = true; }
    void Release();

    const std::deque<Exchange>& Exchanges() const { return _exchanges; }
    /// The names of the commands sent since the last call, attempts included.
    std::vector<std::string> TakeCommands();

private:
    Engine::HttpTransfer Start(Engine::HttpRequest request) override;
    void Serve(const Exchange& exchange) const;

    std::map<std::string, Handler> _handlers;
    std::deque<Exchange> _exchanges;
    std::size_t _taken = 0;
    bool _isHolding = false;
};

}  // namespace Net::Testing
