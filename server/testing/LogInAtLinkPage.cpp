/*
 * Posts a login form and cuts the quoted argument of the play command out of the page that comes
 * back.
 */
#include "server/testing/LogInAtLinkPage.h"

#include "engine/net/HttpClient.h"

using namespace Engine;

namespace Server::Testing {

// Both texts are taken by value, so that the coroutine owns them while it waits.
Task<std::string> LogInAtLinkPage(std::string url, std::string form) {
    const HttpRequest request{url, ToBytes(form), {{"Content-Type", "application/x-www-form-urlencoded"}}};
    const HttpResponse reply = co_await HttpClient::Instance().Send(request);
    constexpr std::string_view kCommand = "./play '";
    const std::string_view page = AsText(reply.body);
    const std::size_t command = page.find(kCommand);
    if (command == page.npos) co_return "";
    const std::string_view rest = page.substr(command + kCommand.size());
    // From ./play 'abc' this gives abc.
    co_return std::string(rest.substr(0, rest.find('\'')));
}

}  // namespace Server::Testing
