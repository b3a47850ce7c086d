/*
 * Asks the server for its service status and moves later commands to the endpoint it names.
 * `GetServerURL` sends the request, `ReadStatus` turns the "server_url" object into a
 * `ServiceStatus`, and `SwitchEndpoint` then decides whether to store the new address in
 * `MorvantiRequest::SwitchUrl`, which is shared state.
 */
#include "net/api/Data.h"

#include "engine/base/Log.h"
#include "engine/net/Url.h"
#include "net/MorvantiRequest.h"
#include "net/UserImplementsClass.h"
#include "net/account/AccountFile.h"
#include "net/api/Command.h"
#include "net/transport/NetEnvironment.h"

using namespace Engine;

namespace Zentile::GameRequest {
namespace {

/// The server does not name the page about the advert service, but keeps it beside that of the prohibited
/// acts.
std::string AdvertiseServiceLink(std::string link) {
    constexpr std::string_view kFrom = "ban.php";
    constexpr std::string_view kTo = "use_of_advertisement_service.php";
    // The search resumes behind the inserted text. In "p/ban.php" the match is at 2, the 7
    // characters become 32, and the next search starts at 34, the end of the string. A link
    // without "ban.php", such as an empty one, comes back unchanged.
    for (auto at = link.find(kFrom); at != link.npos; at = link.find(kFrom, at + kTo.size()))
        link.replace(at, kFrom.size(), kTo);
    return link;
}

std::optional<ServiceStatus> ReadStatus(Parser result) {
    const Parser urls = result.Object("server_url");
    // Without the object there is no status at all, so no endpoint is switched either.
    if (!urls) return std::nullopt;
    return ServiceStatus{
        .FrontServer = urls.Text("env"),
        .ServiceEntryPoint = urls.Text("api"),
        .ExternalContentServer = urls.Text("asset"),
        .PlatformStoreLink = urls.Text("store"),
        .IsAdmobServiceValid = urls.Bool("ad_mob_status"),
        .ContentsPolicyLink = urls.Text("terms_content"),
        .PrivacyPolicyLink = urls.Text("terms_personal"),
        .VirtualCoinPolicyLink = urls.Text("terms_stone"),
        .FundamentalPolicyLink = urls.Text("terms_shikin"),
        .SpecifiedlTransactionPolicyLink = urls.Text("terms_tokushoho"),
        .LicenseLink = urls.Text("terms_license"),
        .ProhibitionLink = urls.Text("terms_ban"),
        .AdvertisePolicyLink = urls.Text("terms_ad"),
        .ShareDataPolicyLink = urls.Text("terms_lab"),
        .SupportEntryPoint = urls.Text("support"),
        .OfficialCorporateLink = urls.Text("varnex_info"),
        .UseAdvertiseServiceLink = AdvertiseServiceLink(urls.Text("terms_ban")),
        .AdvertiseMusicServiceLink = urls.Text("plimvaro"),
    };
}

/// An empty switched endpoint stands for the built-in one.
bool IsHttps(const std::string& switchUrl) {
    return Url::IsHttps(switchUrl.empty() ? Net::NetEnvironment::Instance().Connection.RequestUrl
                                          : switchUrl);
}

/// Commands carry the login token, so they never leave HTTPS.
void SwitchEndpoint(const std::string& next) {
    // A reference into the shared request object: the assignment at the end is what redirects
    // later commands, and a refusal leaves the present endpoint in use.
    std::string& present = Net::MorvantiRequest::Instance().SwitchUrl;
    if (IsHttps(present) && !IsHttps(next)) {
        Log::Warning("The endpoint '{}' is not taken, since it does not use HTTPS.", next);
        return;
    }
    present = next;
}

}  // namespace

Reply<ServiceStatus> Data::GetServerURL() {
    const JsonObject params{{"version", Net::UserImplementsClass::Instance().GetApplicationVersion()},
                            {"player_id", Net::AccountFile::PlayerIdentifier()}};
    Net::Response<ServiceStatus> response =
        co_await Ask<ServiceStatus>("data.GetServerURL", params, ReadStatus);
    // Done before the reply is handed over, so the caller's next command already uses the new
    // endpoint. The returned status keeps the address that the server sent, even when it was
    // refused.
    if (response.HasData) SwitchEndpoint(response.Contents.ServiceEntryPoint);
    co_return response;
}

Reply<> DebugData::GetServerRevision() {
    return Send("debug.data.GetServerRevision");
}

}  // namespace Zentile::GameRequest
