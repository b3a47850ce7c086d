#include "app/testing/shaker/Browser.h"

#include "engine/outside/LaunchUrl.h"
#include "server/Site.h"
#include "server/testing/LogInAtLinkPage.h"

namespace Zentile::Shaker {
namespace {

using namespace Engine;

/// Logs in and hands the game the address to which the ID service leads back; none comes when it is out.
Task<> LogIn(std::string url, std::string form) {
    co_await InProcessHome();
    const std::string address = co_await Server::Testing::LogInAtLinkPage(std::move(url), std::move(form));
    if (!address.empty()) LaunchUrl::Current().Set(address);
}

}  // namespace

Task<Result<>> Browser::OpenInBrowser(std::string url) {
    if (url.find(Server::Site::kLinkPath) == url.npos) co_return {};
    if (_dice.Chance(0.1)) co_return Failure{"the player has no browser"};
    if (_dice.Chance(0.3)) co_return {};
    const std::string name = _dice.Chance(0.5) ? "zen" : "tile";
    _journal.Note("    log in as {} in the browser", name);
    LogIn(std::move(url), "name=" + name + "&passphrase=sixteen+panels");
    co_return {};
}

}  // namespace Zentile::Shaker
