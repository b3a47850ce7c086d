#pragma once

#include "net/api/FestivalContent.h"
#include "net/api/Reply.h"

/// The two lists come as they were sent; `FestivalContent.h` reads their elements.
namespace Zentile::GameRequest::Festival {

/// An absent list means that there are no festivals.
Reply<Engine::JsonArray> GetFestivalList();
Reply<Engine::JsonArray> FumenCreateGetDetails();

Reply<> EntryFumenCreateFestival(int festival_id);

}  // namespace Zentile::GameRequest::Festival
