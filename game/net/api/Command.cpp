/*
 * Builds each command as a name with its parameters and hands it to the request layer. `Send` is
 * the way out for the templates in the header, and the remaining functions read lenient replies or
 * make common parameters.
 */
#include "net/api/Command.h"

#include "engine/outside/Device.h"
#include "net/MorvantiRequest.h"
#include "net/UserImplementsClass.h"
#include "net/api/Acts.h"

using namespace Engine;

namespace Zentile::GameRequest {

namespace {

JsonObject CommandOf(std::string_view name, JsonObject params) {
    return {{"command_name", name}, {"params", std::move(params)}};
}

}  // namespace

Reply<> Send(std::string_view name, JsonObject params) {
    Net::MorvantiRequest& requests = Net::MorvantiRequest::Instance();
    JsonObject command = CommandOf(name, std::move(params));
    // An act goes through `PushOnce`, so that sending it again for lack of an answer does not
    // count twice.
    return IsAct(name) ? requests.PushOnce(std::move(command)) : requests.PushRequest(std::move(command));
}

bool IsUnanswered(std::string_view name, JsonObject params) {
    // Builds the command just as `Send` does, since the two must match to be recognised as the
    // same act.
    return Net::MorvantiRequest::Instance().IsUnanswered(CommandOf(name, std::move(params)));
}

Parser ObjectIn(Parser parent, std::string_view key) {
    // Static, so that the object outlives the `Parser` returned over it.
    static const JsonObject kEmpty;
    const bool isEmptyArray = parent.HasArray(key) && parent.Array(key).empty();
    // A missing key, null and `[]` all give the empty object, while `[1]` goes on to `Object` and
    // gives none.
    return parent.LeavesOut(key) || isEmptyArray ? Parser(kEmpty) : parent.Object(key);
}

bool MayBeList(Parser parent, std::string_view key) {
    return parent.LeavesOut(key) || parent.HasArray(key);
}

JsonArray IdList(const std::string& key, std::span<const int> identifiers) {
    return ArrayOf(identifiers, [&](int id) { return JsonObject{{key, id}}; });
}

Json PlatformParam() {
    // Asks the host at each call, so one installed later with `SetInstance` is respected.
    return Net::UserImplementsClass::Instance().GetPlatform();
}

Json OsVersionParam() {
    return Device::Current().Description().system;
}

}  // namespace Zentile::GameRequest
