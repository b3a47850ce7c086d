#pragma once

#include "net/api/Reply.h"
#include "net/service/ServiceStatus.h"

namespace Zentile::GameRequest::Data {

/// Asks for the service status. A reply with data also sends all later commands to the `ServiceEntryPoint`,
/// or to the built-in address again when that is empty.
Reply<ServiceStatus> GetServerURL();

}  // namespace Zentile::GameRequest::Data

namespace Zentile::GameRequest::DebugData {

Reply<> GetServerRevision();

}  // namespace Zentile::GameRequest::DebugData
