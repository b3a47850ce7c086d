#pragma once

#include "audio/effects/SoundEffectController.h"
#include "core/model/DifficultyElements.h"
#include "engine/controls/Button.h"
#include "scenes/playfield/PlayFieldRequest.h"
#include "scenes/playfield/PlayFieldResult.h"
#include "scenes/playfield/PlayFieldStatus.h"

namespace Zentile {

/// The play field by itself: one chart, as often as one likes, with its result shown and sent nowhere.
///
/// A lost focus or audio device pauses it. The back key pauses, goes on and leaves; Enter presses the main
/// button.
class PlayFieldFlow final : public Engine::Component {
public:
    enum class Stage { Loading, Ready, Playing, Paused, Result, Failed };

    /// Until this is called the scene shows that it is loading. Ends when the play is about to begin, or has
    /// been refused with a message.
    Engine::Task<> Begin(PlayFieldRequest request);
    /// The player wants to go.
    Engine::Stream<> OnLeave() const { return _onLeave.AsStream(); }

    Stage CurrentStage() const { return _stage; }

    void Describe(Engine::Fields& fields) override;

private:
    /// What tells the player why a play cannot begin or go on.
    struct Messages {
        std::string paused;
        std::string brokenChart;
        std::string emptyChart;
        std::string brokenSong;
        std::string missingSkin;
        std::string lostDevice;

        void Describe(Engine::Fields& fields);
    };

    void Wake() override;
    void Update() override;

    void ShowSong(const PlayFieldRequest& request);
    void Restart();
    void GetReady();
    void Pause(const std::string& reason);
    void ShowResult();
    void Fail(const std::string& message, std::string_view detail = {});
    void GoOn();
    void GoBack();
    void Enter(Stage stage);

    Engine::Ref<SessionPlayer> _session;
    Engine::Ref<PlayFieldStatus> _status;
    Engine::Ref<PlayFieldResult> _result;

    Engine::Ref<Engine::Text> _title;
    Engine::Ref<Engine::Text> _artist;
    DifficultyElements<Engine::Ref<Engine::Object>> _difficultyMarks;
    Engine::Ref<Engine::Object> _autoMark;
    Engine::Ref<Engine::Object> _loadingMark;
    Engine::Ref<Engine::Object> _readyMark;
    /// Gives way to the ready mark.
    Engine::Ref<Engine::Object> _comboArea;
    Engine::Ref<SoundEffectController> _sounds;

    Engine::Ref<Engine::Animator> _pausePopup;
    Engine::Ref<Engine::Animator> _resultPopup;
    Engine::Ref<Engine::Animator> _failurePopup;
    Engine::Ref<Engine::Text> _pauseReason;
    Engine::Ref<Engine::Text> _failureMessage;
    Engine::Ref<Engine::Text> _failureDetail;
    Messages _messages;

    Engine::Ref<Engine::Button> _pauseButton;
    Engine::Ref<Engine::Button> _resumeButton;
    std::vector<Engine::Ref<Engine::Button>> _restartButtons;
    std::vector<Engine::Ref<Engine::Button>> _leaveButtons;
    /// Seconds for the hands to find their place before the song starts or goes on.
    double _readySeconds = 1.5;

    Stage _stage = Stage::Loading;
    /// In game time.
    double _readySince = 0;
    int _maxCombo = 0;
    Engine::Subject<> _onLeave{*this};
};

}  // namespace Zentile
