/*
 * Asks the server for the adverts on offer and turns an unsuccessful or unreadable reply into an
 * empty offer.
 */
#include "services/adverts/AdvertOffers.h"

#include "engine/base/Log.h"
#include "net/NetworkResponseException.h"

namespace Zentile {

using namespace Engine;

Task<GameRequest::Video::AdvertiseServiceStatus> AdvertOffers(SerializableGuid play) {
    try {
        const auto reply = co_await GameRequest::Video::CheckVideoTerm(play);
        if (reply.IsSuccess()) co_return reply.Contents;
    } catch (const Net::NetworkResponseException&) {
        // Caught first, so that the broader handler below cannot swallow it.
        throw;
    } catch (const Error& error) {
        Log::Warning("The adverts on offer cannot be read: {}", error.what());
    }
    co_return {};
}

}  // namespace Zentile
