#pragma once

#include "core/text/ErrorTable.h"
#include "engine/canvas/Group.h"
#include "play/chart/FumenData.h"
#include "records/songs/MarkerAssetCache.h"
#include "shared/playing/controls/PlayStartPopup.h"
#include "shared/playing/display/PlayMusicInformation.h"
#include "shared/playing/flow/PlayGraph.h"
#include "ui/popup/NowLoadingPopup.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"
#include "ui/popup/play/RestartPopup.h"

namespace Zentile {

/// The tutorial's one play, from the loading of its song to the submission of its result. Nothing of an
/// unfinished one is stored: a game that is killed meanwhile plays it again.
class TutorialPlay {
public:
    static constexpr int kMusic = 109000000;

    struct Outcome {
        SerializableGuid session;
        PlayResult result;
    };

    /// The two popups are the flow's.
    TutorialPlay(const Engine::Ref<NowLoadingPopup>& loadingPopup,
                 const Engine::Ref<MessagePopup>& errorMessagePopup)
        : _loadingPopup(loadingPopup), _errorMessagePopup(errorMessagePopup) {}

    void Describe(Engine::Fields& fields);

    /// Keeps the graph in step, and answers a lost focus, a pause and an interruption of the sound, for as
    /// long as `flow` lives.
    void Watch(Engine::Lifetime& flow);

    /// Ends with the loading popup open. None when the song cannot be played: the player has been told, and
    /// the game has rebooted.
    Engine::Task<std::optional<Outcome>> Run();

private:
    using Chart = std::shared_ptr<const FumenData>;

    Engine::Task<SerializableGuid> OpenSession(Record<FumenSpecification> fumen) const;
    /// False when the skin or the song cannot be loaded.
    Engine::Task<bool> Load(Record<Music> music, Chart chart) const;
    Engine::Task<> PlayToEnd() const;
    Engine::Task<> Submit(Record<FumenSpecification> fumen, Outcome outcome) const;
    Engine::Task<std::optional<Outcome>> Abort(std::string message) const;
    Engine::Task<> OfferPauseMenu() const;
    Engine::Task<> TellOfInterruption() const;
    Engine::Task<> FadeStage(float alpha) const;

    const Engine::Ref<NowLoadingPopup>& _loadingPopup;
    const Engine::Ref<MessagePopup>& _errorMessagePopup;

    Engine::Ref<SessionPlayer> _sessionPlayer;
    Engine::Ref<SequenceGraphView> _graphView;
    Engine::Ref<PlayMusicInformation> _fumenStatusView;
    Engine::Ref<MarkerAssetCache> _markerCache;
    /// All that belongs to the play. It is seen only from the count-in to the end of the chart.
    Engine::Ref<Engine::Group> _stage;
    /// The count-ins before the song and after a pause.
    Engine::Ref<PlayStartPopup> _startPopup;
    Engine::Ref<PlayStartPopup> _restartEffectPopup;
    Engine::Ref<RestartPopup> _restartPopup;
    std::shared_ptr<SimpleMessage> _interruptionPlayMessage;
    std::shared_ptr<SimpleMessage> _failedLoadMusic;
    std::shared_ptr<ErrorTable> _internalErrorTable;
    PlayGraph _graph;
};

}  // namespace Zentile
