#include "engine/testing/Measurement.h"
#include "scenes/musicplayer/testing/MusicPlayerRig.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using Zentile::Testing::MusicPlayerRig;

/// A playlist of that many tracks, of which the last is a real and stored one: the dearest to find.
SoundTracks PlaylistOf(int count, const SoundTrack& last) {
    SoundTracks tracks;
    for (int id = 1001; std::ssize(tracks) < count - 1; ++id)
        tracks.push_back(MakeRecord<SoundSpecification>({.Identifier = id, .DataPath = std::to_string(id)}));
    tracks.push_back(last);
    return tracks;
}

/// The least that half a second of frames takes, with the playlist also shown in the open album.
double SecondsOfPlaying(MusicPlayerRig& rig, const SoundTracks& playlist) {
    rig.Find<MusicPlayerModel>().SetDisplayedTracks(playlist);
    rig.Player().SetPlaylist(playlist);
    rig.Player().SetPlayedIndex(static_cast<int>(playlist.size()) - 1);
    rig.Settle();
    double quietest = INFINITY;
    for (int run = 0; run < 40; ++run)
        quietest = std::min(quietest, SecondsOnce([&] { rig.App().StepFor(0.5); }));
    return quietest;
}

double ManyOverFew() {
    MusicPlayerRig rig;
    rig.Enter();
    rig.PlayAlbum("タイル工房");
    const SoundTrack stored = rig.Player().Played();
    return QuietestRatioOf([&] { return SecondsOfPlaying(rig, PlaylistOf(200, stored)); },
                           [&] { return SecondsOfPlaying(rig, PlaylistOf(2, stored)); }, 7);
}

const Measurement frame{"musicplayer.frame", "x", ManyOverFew};

}  // namespace
}  // namespace Zentile
