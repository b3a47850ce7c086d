#pragma once

#include "app/tour/Tourist.h"

namespace Zentile::Tour {

/// What the tour logs once the title has answered its tap.
inline constexpr std::string_view kTitleTookTap = "The title took the tap";

/// Takes the tourist from the title's first frame until the next scene has been entered. It agrees to
/// whatever the title asks on the way, but does not resume a play.
Engine::Task<> PassTitle(Tourist& tourist);

}  // namespace Zentile::Tour
