#pragma once

#include "records/songs/MarkerAssetCache.h"
#include "shared/playing/display/PlayMusicInformation.h"
#include "shared/playing/flow/PlayContext.h"
#include "shared/playing/flow/PlayGraph.h"
#include "shared/playing/flow/PlayOverlays.h"

namespace Zentile {

/// The steps of a play scene from its settings to the end of its chart, in their order. One that answers
/// false has shown its message and rebooted, and the flow ends there.
class PlayStage {
public:
    PlayStage(PlayContext& play, const PlayOverlays& overlays) : _play(play), _overlays(overlays) {}

    void Describe(Engine::Fields& fields);

    const Engine::Ref<SessionPlayer>& Session() const { return _sessionPlayer; }

    /// Gives the session player the player's settings. From now on it judges only while its song runs, so no
    /// stray touch counts, and an interrupted hold can be taken up again before the song goes on.
    void Configure(Engine::Lifetime& flow);
    /// Checks that the scene's command named a play session.
    Engine::Task<bool> CheckSession() const;
    void FollowWithGraph(Engine::Lifetime& flow) { _graph.Follow(flow, _sessionPlayer, _graphView); }

    Engine::Task<> ShowSong() const;
    /// Loads the marker skin, the chart and the song, and hands them to the session player.
    Engine::Task<bool> Load();
    /// Puts an interrupted play back, with its score and its graph. Returns false, without a message, when
    /// the play cannot be restored.
    bool Restore(std::int64_t position, std::span<const JudgedPlayPoint> judgements);

    /// Keeps the play as it stands in the `PlaySessionCache`.
    void Store() const;
    /// Does so unless `PlayToEnd` has ended, since the server may have taken the result already.
    void StoreUnlessEnded() const;
    /// Waits for the chart's end, and puts the outcome into the context.
    Engine::Task<> PlayToEnd();

private:
    Engine::Task<bool> Refuse(std::string message) const;

    PlayContext& _play;
    const PlayOverlays& _overlays;
    Engine::Ref<SessionPlayer> _sessionPlayer;
    Engine::Ref<SequenceGraphView> _graphView;
    Engine::Ref<PlayMusicInformation> _fumenStatusView;
    Engine::Ref<MarkerAssetCache> _markerCache;
    std::shared_ptr<SimpleMessage> _sessionErrorMessage;
    std::shared_ptr<SimpleMessage> _failedLoadMusic;
    PlayGraph _graph;
    /// Whether `PlayToEnd` has put the outcome into the context.
    bool _hasEnded = false;
};

}  // namespace Zentile
