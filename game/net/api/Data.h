#pragma once

#include "net/api/Reply.h"
#include "net/service/ServiceStatus.h"

namespace Zentile::GameRequest::Data {

/// With its data it also sends all later commands to the `ServiceEntryPoint`, or to the built-in address
/// again when that is empty.
Reply<ServiceStatus> GetServerURL();

}  // namespace Zentile::GameRequest::Data

namespace Zentile::GameRequest::DebugData {

Reply<> GetServerRevision();

}  // namespace Zentile::GameRequest::DebugData
