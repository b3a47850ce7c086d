#pragma once

#include "net/api/FestivalContent.h"
#include "net/api/Reply.h"

/// The commands of the festivals. Their two lists come as they were sent; `FestivalContent.h` reads the
/// elements.
namespace Zentile::GameRequest::Festival {

/// An absent list means that there are no festivals.
Reply<Engine::JsonArray> GetFestivalList();
Reply<Engine::JsonArray> FumenCreateGetDetails();

Reply<> EntryFumenCreateFestival(int festival_id);

}  // namespace Zentile::GameRequest::Festival
