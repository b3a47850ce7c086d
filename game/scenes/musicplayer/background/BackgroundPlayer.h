#pragma once

#include <condition_variable>
#include <mutex>
#include <set>
#include <string>
#include <thread>

#include "core/storage/StorageCipher.h"
#include "engine/task/Cancellation.h"
#include "scenes/musicplayer/background/PlayOrder.h"
#include "scenes/musicplayer/background/TrackOutput.h"

namespace Zentile::Background {

/// Plays a list of enciphered Ogg Vorbis files, which go by their paths. It needs no frames: a thread of its
/// own loads each track and moves on at its end, so the music goes on while the window is hidden.
///
/// Every command takes effect on what the getters say at once; only the sound waits for the load. A file that
/// does not decode is logged, removed so that it can be fetched again, and passed over. Any thread but the
/// audio thread may call it.
class BackgroundPlayer {
public:
    BackgroundPlayer(Engine::SoundOutput& output, StorageCipher cipher);
    ~BackgroundPlayer() { Close(); }

    /// Ends its thread and leaves the output, which may then end before this does. Only `WaitUntilIdle` may
    /// be called afterwards.
    void Close();

    /// Writes a file that can be played from that path. False when it cannot be written.
    bool Store(Engine::ByteView vorbis, const std::string& path);

    /// Stops, and leaves no track current.
    void SetPlayList(std::vector<std::string> paths);
    /// Plays that track from its beginning, and makes it the first of a shuffled order, so that all the
    /// others follow it. False when it is not in the list.
    bool Play(const std::string& path);
    /// Goes on with the current track, if there is one.
    void Resume();
    void Pause();
    /// Makes the next (1) or the previous (-1) track of the order current, without starting or stopping. With
    /// repeat off there is nothing after the last, and before the first only its own beginning.
    void Skip(int direction);
    void Seek(int milliseconds);

    /// Sets what follows a track's end. With repeat off the player stops on the last track.
    void SetRepeatMode(RepeatMode mode);
    void SetShuffleMode(bool isShuffled);
    /// Sets the volume, from 0 to 1.
    void SetVolume(float volume) { _output->volume = volume; }
    float Volume() const { return _output->volume; }

    bool IsPlayRequested() const;
    /// The path of the current track; empty when there is none.
    std::string CurrentPath() const;
    std::vector<std::string> OrderedPaths() const;
    /// The current track's position and duration, in milliseconds. The duration is 0 until it has been
    /// loaded.
    int Position() const;
    int Duration() const;

    /// A snapshot of the player's state, for diagnosis.
    struct Status {
        std::string_view request;
        std::string_view sound;
        /// The place in the playlist of the track that is being loaded, and the current track's position in
        /// the order; -1 for none.
        int loadingTrack = -1;
        int orderPosition = -1;
    };
    Status GetStatus() const;

    /// Returns once its thread has caught up: no track is being loaded, and none stands at its end.
    void WaitUntilIdle() const;

private:
    using Lock = std::unique_lock<std::mutex>;

    // Its thread
    void Run();
    void LoadCurrent(Lock& lock);
    Engine::Result<Engine::Pcm> Load(const std::string& path, const Engine::CancelToken& token) const;
    void MoveOnAtEnd();
    void PassOverCurrent();

    // With the mutex held
    bool NeedsLoad() const { return _order.current && !_track && !_broken.contains(CurrentPathLocked()); }
    const std::string& CurrentPathLocked() const { return _paths[*_order.current]; }
    void MakeCurrent(std::optional<int> track);
    void MoveTo(double seconds);
    /// Brings the output, and the thread, in line with the state.
    void Proceed();

    const StorageCipher _cipher;

    mutable std::mutex _mutex;
    mutable std::condition_variable _caughtUp;
    std::vector<std::string> _paths;
    PlayOrder _order;
    /// The paths that could not be loaded, until they are stored or asked for anew.
    std::set<std::string> _broken;
    /// The sound of the current track, once it has been loaded.
    std::shared_ptr<const Engine::Pcm> _track;
    /// Cancels the load under way, once nobody waits for its track.
    std::stop_source _load;
    /// The second of the track at which the sound will go on. While it plays, the output has the true
    /// position.
    double _restSeconds = 0;
    bool _isPlayRequested = false;
    bool _isClosing = false;

    Doorbell _work;
    /// The way to the sound device; none once the player is closed.
    std::optional<TrackOutput> _output;
    std::thread _thread;
};

}  // namespace Zentile::Background
