/*
 * Names the request that fetches the store's packs and leaves the rest of the refresh to
 * `ResetFrom`.
 */
#include "records/store/MusicPackRecords.h"

#include "engine/content/Registration.h"
#include "net/api/Store.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<MusicPackRecords> registration;

}  // namespace

Task<bool> MusicPackRecords::Reset() {
    return ResetFrom(GameRequest::Store::GetPackInfo());
}

}  // namespace Zentile
