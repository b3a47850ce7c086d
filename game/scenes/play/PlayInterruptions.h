#pragma once

#include "net/Response.h"
#include "shared/playing/flow/AttendedSong.h"
#include "ui/popup/play/RestartPopup.h"

namespace Zentile {

/// What stops a single play and lets it go on: the pause button, the back key, a lost focus or sound device,
/// the pause menu that they open, and an interruption of the audio. It also stores the play whenever the game
/// may be about to end.
class PlayInterruptions {
public:
    PlayInterruptions(const PlayContext& play, const PlayOverlays& overlays, const PlayStage& stage)
        : _play(play), _overlays(overlays), _stage(stage), _song(stage) {}

    void Describe(Engine::Fields& fields);

    /// Begins to listen for interruptions; the flow calls it at its start. `isResumed` tells that the play
    /// goes on with one that was interrupted.
    void Wire(Engine::Component& flow, bool isResumed);

    /// Counts in and starts the song. Nothing is stored before the first call: a play that is still loading
    /// would overwrite the one it is to resume.
    Engine::Task<> CountInAndPlay(Engine::Ref<PlayStartPopup> countIn);
    /// Whether the server may have given the session up, as no reply came to that, although the play went on.
    bool IsSessionInDoubt() const { return _isSessionInDoubt; }

private:
    void Store() const;
    Engine::Task<> Interrupt();

    Engine::Task<> RunPauseMenu();
    /// Gives the session up on the server. What was stored of the play goes with it.
    Engine::Task<Net::Response<>> CancelSession();
    Engine::Task<> Exit();
    /// Gives the play up for a new try. False when the session could not be cancelled, so that the play is
    /// still there to go on with.
    Engine::Task<bool> Retry();
    Engine::Task<> Leave() const;

    const PlayContext& _play;
    const PlayOverlays& _overlays;
    const PlayStage& _stage;
    AttendedSong _song;
    Engine::Ref<Engine::Button> _cancelButton;
    Engine::Ref<RestartPopup> _restartPopup;
    Engine::Ref<PlayStartPopup> _restartEffectPopup;
    std::shared_ptr<SimpleMessage> _interruptionPlayMessage;

    bool _isResumed = false;
    /// True from the first count-in until the play is given up.
    bool _isWorthStoring = false;
    bool _isSessionInDoubt = false;
};

}  // namespace Zentile
