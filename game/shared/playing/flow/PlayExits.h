#pragma once

#include "shared/playing/flow/PlayContext.h"
#include "shared/playing/flow/PlayOverlays.h"

/// The ways out of a play scene. When the next scene cannot be loaded, the game reboots.
namespace Zentile::PlayExits {

/// Opens a new session for the chart and plays it alone, in the scene `Play`. Returns false when the server
/// gave no session; the player has then been told why. Both arguments belong to the flow, which must
/// therefore await this task.
Engine::Task<bool> Retry(const PlayContext& play, const PlayOverlays& overlays);

/// Tells the player why the play comes to nothing, gives it up on the server, and leads home.
Engine::Task<> GiveUp(const PlayContext& play, const PlayOverlays& overlays, std::string message);

/// Leads home, as below a play that was resumed lies no selection.
Engine::Task<> GoHome();

/// Returns to the music selection of the current mode, at the played chart.
Engine::Task<> BackToSelection(const PlayContext& play);

/// Leaves after a result: to the music selection, or in the `Normal` mode to the home scene while that still
/// has its second tip to show.
Engine::Task<> BackAfterResult(const PlayContext& play);

}  // namespace Zentile::PlayExits
