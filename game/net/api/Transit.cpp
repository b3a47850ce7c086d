/*
 * Builds the address for linking an account, and sends the commands that use the code which comes
 * back through the redirect. That code goes into each of the other three commands: one links the
 * account, one reads the account that the code points to, and one completes the take-over and
 * reads the account data.
 */
#include "net/api/Transit.h"

#include <fmt/core.h>

#include "engine/net/Url.h"
#include "net/api/Command.h"

namespace Zentile::GameRequest::Transit {

Reply<std::string> GetVarnexIdURL(std::string_view redirect, EnterpriseAccountEntryMode entry) {
    // The text starts with "&" because it is appended to an address that must already have a
    // query. The redirect is escaped so that an "&" within it stays part of its value. For
    // `Regist` the text ends in "&entry=1".
    const std::string query = fmt::format(
        "&redirect_uri={}&entry={}", Engine::Url::EscapeForQuery(redirect.empty() ? kLinkAddress : redirect),
        static_cast<int>(entry));
    // The query is captured by value, since the reader runs when the reply is in, after this
    // function has returned.
    return Ask<std::string>("transit.GetVarnexIdURL", {},
                            [query](Parser result) { return result.Text("url") + query; });
}

// A coroutine, so it takes the code by value: its own copy stays alive across the wait, whatever
// the caller does with the string.
Reply<bool> AssociateVarnexId(std::string code, bool overwrite) {
    auto response =
        co_await Send("transit.AssociateVarnexId", {{"code", code}, {"overwrite", overwrite ? 1 : 0}});
    // The server's question to the player has to replace the message before the conversion below,
    // which builds the returned response from this one. Without data the message stays as it came.
    if (const Parser result = response.Data()) response.Message = result.Text("overwrite_message");
    co_return Convert<bool>(response, response.Data(),
                            [](Parser result) { return result.Int("overwrite_confirm") == 1; });
}

Reply<AccountProperty> ReserveVarnexId(const std::string& code) {
    return Ask<AccountProperty>("transit.ReserveVarnexId", {{"code", code}}, [](Parser result) {
        return AccountProperty{
            .PlayerIdentifier = result.Text("player_id"),
            .Name = result.Text("name"),
            .BlockCount = result.Int("vm_block_amounts"),
            .FreeBlockCount = result.Int("vm_block_amounts_free"),
            .CoinCount = result.Int("vm_coin_amounts"),
            .FreeCoinCount = result.Int("vm_coin_amounts_free"),
            .TransitCount = result.Int("transit_count"),
            .TransitCapacity = result.Int("max_transit_count"),
        };
    });
}

// Sends the code again, together with a player id under the key from which `ReserveVarnexId` reads
// one.
Reply<AccountData> CompleteVarnexId(const std::string& code, const std::string& targetPlayer,
                                    const std::string& platformUser) {
    return Ask<AccountData>("transit.CompleteVarnexId",
                            {{"code", code},
                             {"player_id", targetPlayer},
                             {"platform", PlatformParam()},
                             {"os_id", platformUser},
                             {"os_version", OsVersionParam()}},
                            AccountData::Read);
}

}  // namespace Zentile::GameRequest::Transit
