#pragma once

#include <optional>
#include <string>

#include "core/util/Parser.h"
#include "core/util/SerializableGuid.h"
#include "net/api/Reply.h"

namespace Zentile::GameRequest {

/// What it takes to sign in.
struct AccountData {
    std::string Token;
    std::string Identifier;  ///< The player's id.

    /// Reads the account from a reply. None without an id or a token: stored, such an account would lock the
    /// player out.
    static std::optional<AccountData> Read(Parser result);
};

/// The outcome of signing in.
struct PlayableAccountData {
    std::string Session;
    std::string Token;
    std::string PlayerIdentifier;
    int Notification = 0;  ///< Always 0.
    int IsCreated = 0;
    int IsAllowedTransistVarnex = 0;
};

/// Getting a device and its player known to the server.
namespace Account {

struct DeviceInfo {
    std::string DeviceName;
    std::string GraphicsDeviceName;
    std::string ProcessorType;
    int GraphicsMemorySize = 0;  ///< This and the system's memory are in megabytes.
    int SystemMemorySize = 0;
};

/// Asks the server for a device id: the first step on a new device.
Reply<SerializableGuid> IssueDeviceID();

/// Makes a new player. The last three arguments name an account of the previous game. The message of a
/// successful response is the "error" of its data.
Reply<AccountData> Regist(std::string platformUser, std::string applicationAccount, std::string editorAccount,
                          std::string edtorPassword);

/// Signs in with the token and the device id of the account file.
Reply<PlayableAccountData> SignIn(const DeviceInfo& deviceInfo);
Reply<> SignOut();

/// Tells the server of the attribution service's ids: `token` is the advertising id and `device` its device
/// id.
Reply<> RegistAdId(const std::string& player, const std::string& token, const std::string& device,
                   int isStressCheck);
/// Tells the server the token under which push messages reach this device.
Reply<> RegistDeviceToken(const std::string& notificationToken);

}  // namespace Account
}  // namespace Zentile::GameRequest
