/*
 * Plays the server's end of the protocol inside the process. Start deciphers each request, records
 * it as an exchange and, unless the server is holding, has Serve look up the handler for the
 * command's name. The handler's response goes into the state that the exchange shares with the
 * caller's transfer, and that completes the transfer. The scripting methods all end in one handler
 * per name, so the latest script for a name replaces the one before.
 */
#include "net/testing/ScriptedServer.h"

#include <gtest/gtest.h>

#include "engine/lifetime/Services.h"
#include "engine/time/Time.h"
#include "net/NetworkService.h"
#include "net/request/Aes.h"

using namespace Engine;

namespace Net::Testing {
namespace {

// The server reads what the client writes and the other way round, so its two keys are the
// client's, swapped.
Crypt::Aes ServerCipher() {
    const auto client = Crypt::Aes::Configured();
    return {.EncryptKey = client.DecryptKey, .DecryptKey = client.EncryptKey};
}

}  // namespace

std::string ScriptedServer::Exchange::Name() const {
    return *command.Find("command_name")->As<std::string>();
}

const JsonObject& ScriptedServer::Exchange::Params() const {
    return *command.Find("params")->As<JsonObject>();
}

// The response is stored before the flag is set, so a transfer seen as done already has its reply.
void ScriptedServer::Exchange::Finish(HttpResponse response) const {
    state->response = std::move(response);
    state->done = true;
}

ScriptedServer& ScriptedServer::Install() {
    return Services::Provide<HttpTransport>(std::make_shared<ScriptedServer>());
}

ScriptedServer& ScriptedServer::Start() {
    Zentile::NetworkService::CreateRequestComponent();
    return Install();
}

HttpResponse ScriptedServer::Enciphered(std::string_view text) {
    return {.status = 200,
            .headers = {{"Content-Type", std::string(Crypt::Aes::kContentType)}},
            .body = ServerCipher().Encrypt(text)};
}

HttpResponse ScriptedServer::Success(std::string_view result) {
    return Enciphered(fmt::format(R"({{"resultCode":200,"result":{}}})", result));
}

// A result that is no JSON is reported here, where the test made the slip, and not later as a
// puzzling failure in the request layer.
void ScriptedServer::Answer(const std::string& command, std::string_view result) {
    EXPECT_TRUE(Json::Parse(result)) << "the answer to " << command << " is no JSON";
    Script(command, Success(result));
}

void ScriptedServer::AnswerWhole(const std::string& command, std::string_view reply) {
    Script(command, Enciphered(reply));
}

void ScriptedServer::Refuse(const std::string& command, int resultCode, std::string_view message) {
    AnswerWhole(command, Json(JsonObject{{"resultCode", resultCode}, {"errorMessage", message}}).ToText());
}

// The handler keeps the response and returns a copy, so every later command of that name gets the
// same one.
void ScriptedServer::Script(const std::string& command, HttpResponse response) {
    Script(command, [response = std::move(response)](const JsonObject&) { return response; });
}

void ScriptedServer::Script(const std::string& command, Handler handler) {
    _handlers[command] = std::move(handler);
}

// Holding ends first, so commands sent from now on are answered at once. Exchanges that the test
// has finished itself are skipped and keep their response.
void ScriptedServer::Release() {
    _isHolding = false;
    for (const Exchange& exchange : _exchanges) {
        if (!exchange.state->done) Serve(exchange);
    }
}

// _taken counts the exchanges already reported. With five recorded and three taken, this returns
// the names of the last two and a further call returns none.
std::vector<std::string> ScriptedServer::TakeCommands() {
    std::vector<std::string> names;
    for (; _taken < _exchanges.size(); ++_taken) names.push_back(_exchanges[_taken].Name());
    return names;
}

HttpTransfer ScriptedServer::Start(HttpRequest request) {
    // The body has to be read before the request is moved into the exchange below. A body that is
    // missing or does not decipher to JSON ends the test here.
    Json command = Json::Parse(*ServerCipher().Decrypt(request.body.value())).value();
    const auto state = std::make_shared<HttpTransfer::State>();
    _exchanges.push_back({std::move(request), std::move(*command.As<JsonObject>()), Time::Real(), state});
    if (!_isHolding) Serve(_exchanges.back());
    return HttpTransfer(state, [] {});
}

void ScriptedServer::Serve(const Exchange& exchange) const {
    const auto handler = _handlers.find(exchange.Name());
    if (handler != _handlers.end()) return exchange.Finish(handler->second(exchange.Params()));
    // The failure does not stop the test, so the exchange is still finished, with code 404;
    // otherwise the caller would wait for a reply that never comes.
    ADD_FAILURE() << "the test has no answer to " << exchange.Name();
    exchange.Finish(Enciphered(R"({"resultCode":404})"));
}

}  // namespace Net::Testing
