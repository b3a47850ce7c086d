#pragma once

#include "net/api/Account.h"
#include "scenes/entry/widgets/KeyChainProfile.h"

/// How a device gets its account and a session. What the server refuses is thrown as a `StartFailure`.
namespace Zentile::DeviceAccount {

/// Has the server make a new player, and adopts it.
Engine::Task<Engine::Result<>> Register(std::shared_ptr<const KeyChainProfile> previousAccount);

/// Makes the account the device's own. When its file cannot be written it holds for this run only, which the
/// player must be told.
Engine::Result<> Adopt(const GameRequest::AccountData& account, const SerializableGuid& device);

/// Opens a session for the device's account.
Engine::Task<> SignIn();

}  // namespace Zentile::DeviceAccount
