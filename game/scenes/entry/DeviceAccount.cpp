/*
 * Gets the device an account from the server and opens a session with it. A registration takes two
 * requests, one for a device id and one for the player, and their answers meet in `Adopt`, which
 * stores them. A refused request ends the work with a `StartFailure`, while a file that cannot be
 * written is only reported in the result.
 */
#include "scenes/entry/DeviceAccount.h"

#include "engine/outside/Device.h"
#include "engine/outside/GameService.h"
#include "net/account/AccountFile.h"
#include "scenes/entry/StartFailure.h"
#include "services/promotion/KestraneService.h"

namespace Zentile::DeviceAccount {

using namespace Engine;
namespace Account = GameRequest::Account;

Task<Result<>> Register(std::shared_ptr<const KeyChainProfile> previousAccount) {
    const SerializableGuid device = co_await DataOrThrow(Account::IssueDeviceID());
    // The credentials of the previous account go along with the request, so the profile must not
    // be null.
    const GameRequest::AccountData account = co_await DataOrThrow(
        Account::Regist(GameService::Current().UserId(), previousAccount->ApplicationAccount,
                        previousAccount->EditorAccount, previousAccount->EditorPassword));
    co_return Adopt(account, device);
}

Result<> Adopt(const GameRequest::AccountData& account, const SerializableGuid& device) {
    const Result<> saved = Net::AccountFile::Reset(account.Identifier, account.Token, device.ToString());
    if (!saved) Log::Warning("The account cannot be saved: {}", saved.Why().message);
    // This runs even when the save has failed, since the account still holds for this run.
    KestraneService::RegisterUser(account.Identifier);
    return saved;
}

Task<> SignIn() {
    const DeviceDescription& device = Device::Current().Description();
    return AcceptedOrThrow(Account::SignIn({.DeviceName = device.model,
                                            .GraphicsDeviceName = device.graphics,
                                            .ProcessorType = device.processor,
                                            .GraphicsMemorySize = device.graphicsMegabytes,
                                            .SystemMemorySize = device.systemMegabytes}));
}

}  // namespace Zentile::DeviceAccount
