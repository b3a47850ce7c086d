#pragma once

#include "core/util/OrderedMap.h"
#include "net/Policy.h"
#include "net/api/Reply.h"

namespace Zentile::GameRequest::Policy {

/// The policies that the player has yet to agree to, each with its current revision. Fails when the server
/// names one twice.
Reply<OrderedMap<Net::Policy, int>> CheckUsePolicy();

}  // namespace Zentile::GameRequest::Policy
