#pragma once

#include "engine/motion/timeline/TimelinePlayer.h"

/// These two wait for a timeline's next stop or pause. Without a player the wait ends at once; cancelling
/// fails it with `Cancelled`. For a tween there is `Tween::Finished`.
namespace Zentile::PlayableDirectorExtension {

inline Engine::Task<> WaitUntilStopped(Engine::Ref<Engine::TimelinePlayer> director,
                                       Engine::CancelToken token = {}) {
    if (director) co_await director->OnStopped().First(token);
}

inline Engine::Task<> WaitUntilPaused(Engine::Ref<Engine::TimelinePlayer> director,
                                      Engine::CancelToken token = {}) {
    if (director) co_await director->OnPaused().First(token);
}

}  // namespace Zentile::PlayableDirectorExtension
