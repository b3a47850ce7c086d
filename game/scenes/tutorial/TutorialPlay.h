#pragma once

#include "engine/canvas/Group.h"
#include "shared/playing/flow/AttendedSong.h"
#include "ui/popup/play/RestartPopup.h"

namespace Zentile {

/// The tutorial's one play, from the loading of its song to the submission of its result. Nothing of an
/// unfinished one is stored: a game that is killed meanwhile plays it again.
class TutorialPlay {
public:
    static constexpr int kMusic = 109000000;

    explicit TutorialPlay(const PlayOverlays& overlays) : _overlays(overlays) {}

    void Describe(Engine::Fields& fields);

    /// Keeps the graph in step, and answers a pause and an interruption of the sound, for as long as `flow`
    /// lives. The flow calls it at its start.
    void Wire(Engine::Lifetime& flow);

    /// Runs the play, and ends with the loading popup open. False when the song cannot be played: the player
    /// has been told, and the game has rebooted.
    Engine::Task<bool> Run();

    /// The play's session and rank. Both are valid once `Run` has answered true.
    const SerializableGuid& Session() const { return _play.session; }
    ScoreRank Rating() const { return _play.playResult.Rating; }

private:
    Engine::Task<bool> FindChart();
    Engine::Task<SerializableGuid> OpenSession() const;
    Engine::Task<> PlayToEnd();
    Engine::Task<> Submit() const;

    Engine::Task<> OfferPauseMenu();
    Engine::Task<> TellOfInterruption();
    Engine::Task<> FadeScreen(float alpha) const;

    const PlayOverlays& _overlays;
    PlayContext _play;
    PlayStage _stage{_play, _overlays};
    AttendedSong _song{_stage};

    /// The group of all that belongs to the play. It is seen only from the count-in to the end of the chart.
    Engine::Ref<Engine::Group> _screen;
    /// The count-ins before the song and after a pause.
    Engine::Ref<PlayStartPopup> _startPopup;
    Engine::Ref<PlayStartPopup> _restartEffectPopup;
    Engine::Ref<RestartPopup> _restartPopup;
    std::shared_ptr<SimpleMessage> _interruptionPlayMessage;
    std::shared_ptr<SimpleMessage> _missingSongMessage;
};

}  // namespace Zentile
