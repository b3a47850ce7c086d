#pragma once

#include "engine/controls/Slider.h"
#include "engine/text/Text.h"
#include "scenes/musicplayer/tracks/SoundTrackPlayer.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"
#include "ui/popup/message/SimplePopup.h"

namespace Zentile {

/// The control panel, which opens with the first track: title and artist, the seek bar, play and pause, next
/// and previous, and the mark of a favourite.
class SoundPlayPresenter final : public Engine::Component {
public:
    /// The state is `Active` while the seek bar is dragged; the bar then does not follow the music.
    enum class State { Idle = 0, Active = 1 };

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void Update() override;

    void WireButtons();
    void WireSeekBar();
    void ShowTrack(const SoundTrack& track);
    void ShowPosition();
    void SeekToHandle();
    void ShowWhetherFavorite();
    Engine::Task<> MarkAsFavorite(bool isFavorite);

    Engine::Ref<SoundTrackPlayer> _soundtrackPlayer;
    Engine::Ref<Engine::Text> _titleLabel;
    Engine::Ref<Engine::Text> _artistLabel;
    /// The seek bar, whose value is in whole seconds.
    Engine::Ref<Engine::Slider> _seekbar;
    Engine::Ref<Engine::Text> _positionLabel;
    Engine::Ref<Engine::Button> _advanceButton;
    Engine::Ref<Engine::Button> _backButton;
    /// The button for play and pause. Its state is true while the music plays.
    Engine::Ref<ButtonStateSwitch> _playToggle;
    /// The favourite button. Its state is true while the track can be added to the favourites.
    Engine::Ref<ButtonStateSwitch> _mylistToggle;
    Engine::Ref<SimplePopup> _controlPanel;
    Engine::Ref<MessagePopup> _errorMessagePopup;
    std::shared_ptr<SimpleMessage> _failedSaveMessage;

    State _state = State::Idle;
};

}  // namespace Zentile
