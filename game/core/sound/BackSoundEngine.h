#pragma once

#include <vector>

#include "core/resident/SingletonMonoBehaviour.h"
#include "engine/base/EnumNames.h"

namespace Engine {
class SoundClip;
class SoundSource;
}  // namespace Engine

namespace Zentile {

enum class BackgroundSound { None = 0, MainTheme = 1, Title = 100, Standby = 200 };
std::span<const Engine::EnumName<BackgroundSound>> NamesOf(BackgroundSound);

/// The menu music: one piece at a time, which plays on through scene changes.
class BackSoundEngine final : public SingletonMonoBehaviour<BackSoundEngine> {
public:
    /// At start-up, before the first scene loads: makes the resident instance.
    static void OnRuntimeLoad();

    /// Starts the piece from its beginning, unless it is playing already. False, with the music untouched,
    /// when there is no such piece.
    static bool Play(BackgroundSound sound);
    static void Stop();

    void Describe(Engine::Fields& fields) override;

private:
    struct SoundChannel {
        void Describe(Engine::Fields& fields);

        BackgroundSound label = BackgroundSound::None;
        std::shared_ptr<Engine::SoundClip> clip;
    };

    Engine::Ref<Engine::SoundSource> _source;
    BackgroundSound _played = BackgroundSound::None;
    std::vector<SoundChannel> _sounds;
};

}  // namespace Zentile
