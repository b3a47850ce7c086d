/*
 * Registers a component that passes the title of the current track from the player to a label.
 * Data flows one way, and nothing is sent back to the player.
 */
#include "engine/content/Registration.h"
#include "engine/text/Text.h"
#include "scenes/musicplayer/tracks/SoundTrackPlayer.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Writes the title of each new current track into a label.
class SoundClipInformation final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Required("soundtrackPlayer", _soundtrackPlayer);
        fields.Beside("title", _title);
    }

private:
    void Start() override {
        // `Start` writes nothing itself, so the label keeps its text until a track is announced.
        _soundtrackPlayer->OnChangeSound().Subscribe(
            *this, [this](const SoundTrack& track) { _title->SetText(track->DisplayOrientedTitle); });
    }

    Ref<SoundTrackPlayer> _soundtrackPlayer;
    Ref<Text> _title;
};

const Registration<SoundClipInformation> registration;

}  // namespace
}  // namespace Zentile
