/*
 * Fills the cached album groups by passing the headline request to the list cache's own reset.
 */
#include "records/songs/AlbumGroupRecords.h"

#include "engine/content/Registration.h"
#include "net/api/Music.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<AlbumGroupRecords> registration;

}  // namespace

Task<bool> AlbumGroupRecords::Reset() {
    return ResetFrom(GameRequest::Music::GetHeadlineList());
}

}  // namespace Zentile
