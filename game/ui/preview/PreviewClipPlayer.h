#pragma once

#include <optional>

#include "audio/playback/TonwelChannel.h"
#include "core/model/Music.h"
#include "engine/stream/Subject.h"

namespace Zentile {

/// Plays the preview of the song under the cursor, over and over, on the channel beside it
/// ("Ui/PreviewPlayer.template"). One preview is loaded at a time and only the newest request waits, so quick
/// moves end with the last song playing. Unplugging the headphones pauses it.
class PreviewClipPlayer final : public Engine::Component {
public:
    enum class Mode { Download = 0, Streaming = 1 };

    /// Queues the song, to be taken up in a later update. It is streamed unless it is downloaded, and always
    /// with `strictlyStreaming`. Returns false for a song that is not valid, or is playing or being loaded
    /// already.
    bool Request(Record<Music> music, bool strictlyStreaming = false);
    /// Pauses at once, and keeps a preview that is being loaded from starting. A request that still waits
    /// stays, and plays unless a load was under way.
    void Stop();

    bool IsPlaying() const { return _channel->IsPlaying(); }
    bool IsBuffering() const { return _prepareWork && _prepareWork->IsPending(); }

    float Volume() const { return _channel->Volume(); }
    void SetVolume(float volume) { _channel->SetVolume(volume); }

    /// Emits each song whose preview could not be loaded.
    Engine::Stream<Record<Music>> OnFailedPlayback() const { return _onFailedPlayback.AsStream(); }

private:
    /// What the load under way does when it ends.
    enum class ControlRequest { None = 0, Play = 1, Stop = 2 };

    struct CommandRequest {
        Record<Music> music;
        Mode mode{};
    };

    void AddNeeded(Engine::Object& object) override { _channel = object.GetOrAdd<Tonwel::TonwelChannel>(); }
    void Wake() override;
    void Start() override;
    void Update() override;

    /// Whether the song plays, or will once it is loaded.
    bool WillPlay(const Record<Music>& music) const;
    Engine::Task<bool> Prepare(CommandRequest command);

    ControlRequest _controlRequest = ControlRequest::None;
    Engine::Ref<Tonwel::TonwelChannel> _channel;
    std::optional<Engine::Task<bool>> _prepareWork;
    std::optional<CommandRequest> _currentCommand;
    std::optional<CommandRequest> _reservedCommand;
    Engine::Subject<Record<Music>> _onFailedPlayback{*this};
};

}  // namespace Zentile
