#pragma once

#include <span>
#include <string>

#include "core/model/player/PresentSpecification.h"
#include "net/api/Reply.h"

namespace Zentile::GameRequest::Present {

struct PresentBoxStatus {
    RecordList<PresentSpecification> box;
    RecordList<PresentSpecification> history;
};

/// The present box and its history. Unless the reply holds both lists, the response has no data.
Reply<PresentBoxStatus> GetPresentBoxStatus();
Reply<RecordList<PresentSpecification>> GetPresentList();
Reply<RecordList<PresentSpecification>> GetHistory();

/// Takes presents out of the box, and gives the server's description of what was received.
Reply<std::string> ReceivePresent(std::span<const int> identifiers);
Reply<std::string> ReceivePresent(int identifier);

}  // namespace Zentile::GameRequest::Present
