/*
 * Signs the player in with a description of the device, after creating an account if the account
 * file is empty. Replies pass through one helper that turns a missing result into an exception, so
 * the steps read in sequence without checks.
 */
#include "scenes/lobby/SignIn.h"

#include "engine/outside/Device.h"
#include "engine/outside/GameService.h"
#include "net/account/AccountFile.h"
#include "net/api/Account.h"

namespace Zentile {
namespace {

using namespace Engine;
namespace Account = GameRequest::Account;

template <class T>
Task<T> Insist(GameRequest::Reply<T> reply) {
    const Net::Response<T> response = co_await reply;
    if (!response.HasData) throw Error(response.Message);
    co_return response.Contents;
}

Task<> Register() {
    const SerializableGuid device = co_await Insist(Account::IssueDeviceID());
    const auto account = co_await Insist(Account::Regist(GameService::Current().UserId(), "", "", ""));
    // Written last: if either request above throws, the file stays as it was, and an empty one
    // makes the next sign-in register again.
    const Result<> saved = Net::AccountFile::Reset(account.Identifier, account.Token, device.ToString());
    if (!saved) throw Error(saved.Why().message);
}

}  // namespace

Task<> SignIn() {
    if (Net::AccountFile::IsEmpty()) co_await Register();
    const DeviceDescription& device = Device::Current().Description();
    co_await Insist(Account::SignIn({.DeviceName = device.model,
                                     .GraphicsDeviceName = device.graphics,
                                     .ProcessorType = device.processor,
                                     .GraphicsMemorySize = device.graphicsMegabytes,
                                     .SystemMemorySize = device.systemMegabytes}));
}

}  // namespace Zentile
