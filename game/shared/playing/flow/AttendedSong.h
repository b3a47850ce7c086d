#pragma once

#include "shared/playing/controls/PlayStartPopup.h"
#include "shared/playing/flow/PlayStage.h"

namespace Zentile {

/// The song of a play by one player, which never runs on unseen or unheard: it pauses when the window loses
/// the focus, and when the sound device is lost.
class AttendedSong {
public:
    explicit AttendedSong(const PlayStage& stage) : _stage(stage) {}

    /// Begins to watch the focus and the sound device, for as long as `flow` lives.
    void Wire(Engine::Lifetime& flow);

    /// Counts in and starts the song, which pauses again at once if nobody is there to play it.
    Engine::Task<> CountInAndPlay(Engine::Ref<PlayStartPopup> countIn);
    void PauseIfPlaying() const;
    /// Stops the song for good, also one that is being counted in.
    void GiveUp();

    /// Whether a pause is one from which the song can go on. It is not at the chart's end, where the song
    /// pauses too, and not once it was given up.
    bool CanGoOn() const { return !_isGivenUp && !_stage.Session()->IsOnEndPosition(); }

private:
    void Interrupt();

    const PlayStage& _stage;
    bool _hasFocus = true;
    /// Whether the focus or the sound device was lost since the last count-in began.
    bool _wasInterrupted = false;
    bool _isGivenUp = false;
};

}  // namespace Zentile
