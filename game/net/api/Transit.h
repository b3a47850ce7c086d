#pragma once

#include <string>
#include <string_view>

#include "net/api/Account.h"
#include "net/api/Reply.h"

namespace Zentile::GameRequest {

/// The account that a take-over code points to, shown before the take-over is completed.
struct AccountProperty {
    std::string PlayerIdentifier;
    std::string Name;
    int BlockCount = 0;
    int FreeBlockCount = 0;
    int CoinCount = 0;
    int FreeCoinCount = 0;
    int TransitCount = 0;     ///< How many take-overs have been done.
    int TransitCapacity = 0;  ///< How many take-overs are allowed.
};

/// Linking an account to the maker's ID service, and taking it over to another device through that link.
namespace Transit {

/// The game's own link address, with which the ID service leads back to the game.
inline constexpr std::string_view kLinkAddress = "com.varnex.android.zentile.varnexid://varnexid";

/// The page of the ID service that opens first.
enum class EnterpriseAccountEntryMode { Login = 0, Regist = 1 };

/// The address to open in the browser. The ID service then calls `redirect`, or `kLinkAddress` when that is
/// empty, with the `code` that the other commands take.
Reply<std::string> GetVarnexIdURL(std::string_view redirect, EnterpriseAccountEntryMode entry);

/// Links the account to the ID that `code` stands for. Gives true when the link would replace another: the
/// message then asks the player, who may have it sent again with `overwrite`.
Reply<bool> AssociateVarnexId(std::string code, bool overwrite);

Reply<AccountProperty> ReserveVarnexId(const std::string& code);
Reply<AccountData> CompleteVarnexId(const std::string& code, const std::string& targetPlayer,
                                    const std::string& platformUser);

}  // namespace Transit
}  // namespace Zentile::GameRequest
