#pragma once

#include <map>

#include "audio/playback/TonwelWaveform.h"
#include "audio/songs/ResourceSpecification.h"
#include "core/model/Music.h"
#include "engine/task/Cancellation.h"
#include "engine/task/ProgressSink.h"
#include "engine/task/Task.h"

namespace Zentile {

/// The audio of the songs: each has a full track and a preview, enciphered on the song server and, once
/// downloaded, in the folder "Sounds". The last 2 tracks and 16 previews stay decoded. Main thread only; its
/// operations outlast the scene that asked. A song that is not valid has no audio and no size.
class SoundAssetPool {
public:
    using Waveform = std::shared_ptr<Tonwel::TonwelWaveform>;

    /// The address under which the files lie, without a slash at its end.
    static const std::string& Host();
    static void SetHost(std::string host);

    /// Loads a song's full track or its preview. A stored file that is damaged, or has another size than the
    /// catalogue's, is downloaded again first. When that fails an old recording plays, until the game starts
    /// anew. The size of the file that is played replaces the catalogue's, which may be wrong. A load never
    /// fails: it gives null and logs why. A caller who joins a load under way shares its location, its
    /// cancellation and its result. The pool disposes the waveform when it needs the room, so give it to a
    /// channel at once; the channel then plays on.
    static Engine::Task<Waveform> LoadSource(Record<Music> music, SoundSourceKind location,
                                             Engine::CancelToken cancellation = {});
    static Engine::Task<Waveform> LoadPreview(Record<Music> music, SoundSourceKind location,
                                              Engine::CancelToken cancellation = {});
    /// Disposes all decoded tracks and previews, for when memory is low.
    static void ClearCache();

    /// Fetches both files, also when they are there. False for a song that is not valid; a failed or
    /// cancelled transfer and a storage error are thrown. A file is replaced whole or not at all.
    static Engine::Task<bool> Download(Record<Music> music, Engine::ProgressSink progress = {},
                                       Engine::CancelToken cancellation = {});
    /// Whether both of the song's files are on the device.
    static bool IsDownloaded(const Record<Music>& music);
    /// Deletes both files of a song that is downloaded, and does nothing for any other.
    static void Remove(const Record<Music>& music);

    /// The bytes of both files, of the track and of the preview, as the catalogue tells them; 0 for a song
    /// that it lacks.
    static std::int64_t GetSize(const Record<Music>& music);
    static std::int64_t GetPlayableSize(const Record<Music>& music);
    static std::int64_t GetPreviewSize(const Record<Music>& music);

    /// Fetches the catalogue from the `ResourceCatalogSource`. Records with an impossible size are left out,
    /// and of two records of one song the first holds. False, with the catalogue as it was, when the server
    /// refuses.
    static Engine::Task<bool> Reload();
    /// Replaces the catalogue, by music id.
    static void Reload(std::map<int, ResourceSpecification> pairs);
};

}  // namespace Zentile
