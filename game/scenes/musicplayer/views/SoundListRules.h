#pragma once

#include "engine/object/Object.h"
#include "engine/stream/Subject.h"
#include "scenes/musicplayer/tracks/Track.h"

namespace Zentile {

/// The places of a track list's filter and order. The music player offers neither, so both leave the tracks
/// as they are, and their streams never emit.

class SoundSelectFilter final : public Engine::Component {
public:
    SoundTracks Filter(SoundTracks tracks) const { return tracks; }
    Engine::Stream<> OnChangeProperty() const { return _onChangeProperty.AsStream(); }

private:
    Engine::Subject<> _onChangeProperty{*this};
};

class SoundSorter final : public Engine::Component {
public:
    SoundTracks Sort(SoundTracks tracks) const { return tracks; }
    Engine::Stream<> OnChangeProperty() const { return _onChangeProperty.AsStream(); }

private:
    Engine::Subject<> _onChangeProperty{*this};
};

}  // namespace Zentile
