#pragma once

#include "core/scene/ContextMutex.h"
#include "startup/testing/SceneRig.h"

namespace Zentile::Testing {

/// The ways in which a command can fail, for a test that tries each in turn.
enum class Outage { Refusal, NoAnswer, StoppedService, Maintenance };

inline constexpr Outage kOutages[] = {Outage::Refusal, Outage::NoAnswer, Outage::StoppedService,
                                      Outage::Maintenance};

/// Has that command fail during `acts`; a stopped service fails every other too. The refusal is
/// `kNotOffered`.
inline void During(SceneRig& rig, Outage outage, std::string_view command,
                   const std::function<void()>& acts) {
    switch (outage) {
        case Outage::Refusal: rig.service.script.Refuse(command); break;
        case Outage::NoAnswer: rig.service.script.LeaveUnanswered(command); break;
        case Outage::StoppedService: rig.service.Stop(); break;
        case Outage::Maintenance: rig.service.script.Refuse(command, Server::Refusals::kMaintenance); break;
    }
    acts();
    if (outage == Outage::StoppedService) rig.service.Restart();
    rig.service.script.Restore(command);
}

/// What a scene says of the outage when it passes on the server's word, and has `ownText` for no connection.
inline std::string_view MessageOf(Outage outage, std::string_view ownText) {
    if (outage == Outage::Refusal) return Server::Refusals::kNotOffered.message;
    if (outage == Outage::Maintenance) return Server::Refusals::kMaintenance.message;
    return outage == Outage::StoppedService ? ownText : "";
}

/// Whether the scene's "Overlays" leave the player free: no lock, loading popup or error.
inline bool IsFree(SceneRig& rig) {
    return !rig.Find<ContextMutex>("Overlays").IsLocked() && !rig.IsShown("Overlays/Loading") &&
           !rig.IsShown("Overlays/Error");
}

}  // namespace Zentile::Testing
