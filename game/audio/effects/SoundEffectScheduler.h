#pragma once

#include <vector>

#include "core/resident/SingletonMonoBehaviour.h"

namespace Engine {
class SoundSource;
}

namespace Zentile {

struct SoundEffectClip;

enum class SoundEffectPlayType {
    /// The sound always starts, also over an earlier copy of itself.
    Mix,
    /// The sound does not start while a copy plays, nor in the frame in which one has ended.
    Exclusive,
};

/// Plays every sound effect on a free one of the sources on its own, resident object. A request that finds
/// none free, or comes before the scheduler has started, is dropped.
/// Where there is none, as around a widget that is opened alone, effects are silent.
class SoundEffectScheduler final : public SingletonMonoBehaviour<SoundEffectScheduler> {
public:
    static void RequestPlay(const SoundEffectClip& clip, SoundEffectPlayType type);
    /// Stops every copy of the sound.
    static void RequestStop(const SoundEffectClip& clip);

private:
    void Start() override;
    void Update() override;

    std::vector<Engine::Ref<Engine::SoundSource>> _sourceList;
};

}  // namespace Zentile
