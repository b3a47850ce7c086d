/*
 * Sends the commands that make a device and its player known to the server, and shapes their
 * replies. A new device asks for a device id, registers a player and then signs in. Nothing here
 * writes the account file, but `SignIn` reads it, so the caller must store a new account with
 * `AccountFile::Reset` before signing in.
 */
#include "net/api/Account.h"

#include "net/account/AccountFile.h"
#include "net/api/Command.h"

using namespace Engine;

namespace Zentile::GameRequest {

std::optional<AccountData> AccountData::Read(Parser result) {
    AccountData account{.Token = result.Text("token"), .Identifier = result.Text("player_id")};
    // With none returned here, `Convert` gives the caller a response without data, even though the
    // server answered.
    if (account.Token.empty() || account.Identifier.empty()) return std::nullopt;
    return account;
}

namespace Account {

Reply<SerializableGuid> IssueDeviceID() {
    // `Guid` keeps only a view of its key and runs when the reply has come, which is why the key
    // is a literal.
    return Ask<SerializableGuid>("account.IssueDeviceID",
                                 {{"platform", PlatformParam()}, {"os_version", OsVersionParam()}},
                                 Guid("device_id"));
}

Reply<AccountData> Regist(std::string platformUser, std::string applicationAccount, std::string editorAccount,
                          std::string edtorPassword) {
    auto response = co_await Send("account.Regist", {{"platform", PlatformParam()},
                                                     {"os_id", platformUser},
                                                     {"os_version", OsVersionParam()},
                                                     {"uuid", applicationAccount},
                                                     {"lab_user_id", editorAccount},
                                                     {"lab_user_password", edtorPassword}});
    // Has to happen before `Convert`, which builds the typed response from this one. Without data
    // the message stays as it came.
    if (const Parser result = response.Data()) response.Message = result.Text("error");
    co_return Convert<AccountData>(response, response.Data(), AccountData::Read);
}

Reply<PlayableAccountData> SignIn(const DeviceInfo& deviceInfo) {
    // Token and device id are taken from the account at the moment of the call. If this is the
    // first use of the account, its file is loaded here.
    const JsonObject params{
        {"token", Net::AccountFile::Token()},
        {"device_id", Net::AccountFile::DeviceIdentifier()},
        {"device_name", deviceInfo.DeviceName},
        {"graphics_device_name", deviceInfo.GraphicsDeviceName},
        {"processor_type", deviceInfo.ProcessorType},
        {"graphics_memory_size", deviceInfo.GraphicsMemorySize},
        {"system_memory_size", deviceInfo.SystemMemorySize},
    };
    // The reader gives the contents directly and not in an optional, so it refuses no data; a
    // caller that needs a session or a token must check for empty texts. A token in the reply is
    // handed on and not stored.
    return Ask<PlayableAccountData>("account.SignIn", params, [](Parser result) {
        return PlayableAccountData{
            .Session = result.Text("ssid"),
            .Token = result.Text("token"),
            .PlayerIdentifier = result.Text("player_id"),
            .IsCreated = result.Int("user_create"),
            .IsAllowedTransistVarnex = result.Object("transit").Int("varnex_id"),
        };
    });
}

Reply<> SignOut() {
    return Send("account.SignOut");
}

// The player's id comes from the caller here, not from the account file as the values in `SignIn`
// do.
Reply<> RegistAdId(const std::string& player, const std::string& token, const std::string& device,
                   int isStressCheck) {
    // The argument names differ from the keys: `token` goes out as `ad_id` and `device` as
    // `adjust_id`. `idfv` is sent as null.
    return Send("account.RegistAdId", {{"player_id", player},
                                       {"ad_id", token},
                                       {"idfv", nullptr},
                                       {"adjust_id", device},
                                       {"is_stress_check", isStressCheck}});
}

Reply<> RegistDeviceToken(const std::string& notificationToken) {
    return Send("account.RegistDeviceToken", {{"device_token", notificationToken}});
}

}  // namespace Account
}  // namespace Zentile::GameRequest
