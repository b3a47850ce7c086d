#pragma once

#include "play/chart/FumenData.h"
#include "play/session/SessionPlayer.h"
#include "startup/testing/SceneRig.h"

namespace Zentile::Testing {

/// The scene `Play` on the rig, for a player who has bought every pack and has seen the home's tips.
class PlayRig : public SceneRig {
public:
    explicit PlayRig(RigOptions options = {});

    /// A chart of eight taps in two seconds.
    static FumenData ShortChart();
    /// The record of an official chart of the first song, for which the service now gives these notes. The
    /// game fetches a chart once, so each difficulty serves for one.
    Record<FumenSpecification> Official(const FumenData& notes = ShortChart(),
                                        PlayDifficulty difficulty = PlayDifficulty::Basic);
    /// Opens a session for the chart, as the music selection does.
    Request::PlayCommand Admit(Record<FumenSpecification> fumen,
                               MusicPlayCategory category = MusicPlayCategory::Arcade);

    /// Enters the scene and runs it until the song has just started.
    void Begin(const Request::PlayCommand& command);
    void UntilPlaying();
    /// Queues a touch, `lateMs` late, for each note that is still to come and that `hits` accepts.
    void TouchNotes(const std::function<bool(const INote&)>& hits = {}, double lateMs = 0);
    /// Runs frames, the last a shorter one, until the song stands at that position in ms.
    void PlayTo(std::int64_t position, double frame = Engine::Testing::TestApplication::kFrame);
    /// Runs frames until the result's buttons can be pressed.
    void UntilControls();
    /// Takes the steps above in turn, for a play in which every note is hit.
    void PlayToControls(const Request::PlayCommand& command);

    static SessionPlayer& Session() { return Find<SessionPlayer>(); }
    static Engine::Spot Panel(int lane) { return fmt::format("Screen/Field/Panels/Lane{}", lane); }
    /// The moment of `Time::Real` at which the running song was at 0.
    static double SongStart();
};

}  // namespace Zentile::Testing
