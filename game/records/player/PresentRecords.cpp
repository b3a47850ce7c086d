/*
 * Fetches the present box and the history of received presents in one request, and publishes them
 * as two lists.
 */
#include "records/player/PresentRecords.h"

#include "engine/content/Registration.h"
#include "net/api/Present.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<PresentRecords> registration;

}  // namespace

Task<bool> PresentRecords::Reset() {
    return Refresh(GameRequest::Present::GetPresentBoxStatus(),
                   [](GameRequest::Present::PresentBoxStatus status) {
                       PresentRecords& self = *Instance();
                       // Both lists are replaced before either is published, so a subscriber to
                       // the first already reads the new second one.
                       self._box.Replace(std::move(status.box));
                       self._received.Replace(std::move(status.history));
                       self._box.Publish();
                       self._received.Publish();
                   });
}

}  // namespace Zentile
