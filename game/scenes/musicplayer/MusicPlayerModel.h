#pragma once

#include "engine/object/Object.h"
#include "engine/stream/ReactiveValue.h"
#include "scenes/musicplayer/tracks/Track.h"

namespace Zentile {

/// The tracks that the music player shows: those of an album, or the favourites.
class MusicPlayerModel final : public Engine::Component {
public:
    const SoundTracks& DisplayedTracks() const { return *_displayedSounds.Get(); }
    void SetDisplayedTracks(SoundTracks tracks);

    /// Emits the shown tracks at subscription, then at each assignment, even of the same ones.
    Engine::Stream<SoundTracks> OnChangeOpenedSounds() const;

private:
    using Shared = std::shared_ptr<const SoundTracks>;

    Engine::ReactiveValue<Shared> _displayedSounds{*this, std::make_shared<const SoundTracks>()};
};

}  // namespace Zentile
