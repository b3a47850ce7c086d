#pragma once

#include "core/resident/SingletonMonoBehaviour.h"
#include "core/scene/TransitionCommand.h"

namespace Zentile {

/// Which of the two selection scenes the player used last, for as long as the game runs. It can be used
/// without the component.
class UserOptionContext final : public SingletonMonoBehaviour<UserOptionContext> {
public:
    /// Makes the resident component. Called at start-up, after the first scene has loaded.
    static void Initialize() { Engine::Object::Create("[UserOptionContext]").Add<UserOptionContext>(); }

    static MusicSelectStyle FocusedMusicSelectStyle();
    static void SetFocusedMusicSelectStyle(MusicSelectStyle style);

    /// The command that opens music selection at that choice: in the style used last, but always as a list in
    /// the `Plus` mode. Throws `OutOfRangeError` for a number that is no mode or style.
    static TransitionCommand Publish(ActivityMode mode, Record<FumenSpecification> fumen, Record<Music> music,
                                     PlayDifficulty difficulty);
};

}  // namespace Zentile
