#pragma once

#include <string>
#include <vector>

#include "engine/base/Bytes.h"

namespace Zentile {

/// One track as the engine knows it.
struct SoundRecord {
    /// The track's id, which is above 0.
    int Identifier = 0;
    std::string Title;
    std::string Artists;
    /// The absolute path of its enciphered file.
    std::string DataPath;
};

/// The player of the music player scene, which goes on in the background. Tracks go by their ids, and -1 is
/// none. Times are milliseconds. Main thread only, between `Init` and `Term`; it tells nothing by itself, so
/// its user asks in every frame.
class MusicSoundEngine {
public:
    virtual ~MusicSoundEngine() = default;

    virtual void Init() = 0;
    virtual void Term() = 0;

    /// These empty or replace the playlist. Afterwards nothing plays and no track is current.
    virtual void ResetPlayList() = 0;
    virtual void SetPlayList(std::vector<SoundRecord> sounds) = 0;

    /// Sets the volume, which is clamped to the range from 0 to 1.
    virtual void SetVolume(float vol) = 0;
    virtual float GetVolume() const = 0;

    /// Plays the track of that id. An id that is not in the playlist resumes the current track.
    virtual void Play(int identifier) = 0;
    virtual void Pause() = 0;
    /// These skip to the next or the previous track, and give the id of the one that is current afterwards.
    virtual int ForwardMusic() = 0;
    virtual int BackMusic() = 0;
    /// Whether a track plays. It is true from the request on, even before there is any sound.
    virtual bool IsPlaying() const = 0;

    virtual int GetDuration() const = 0;
    virtual int GetCurrentPosition() const = 0;
    virtual void SetCurrentPosition(int msec) = 0;

    /// Sets the repeat mode: 0 is off, 1 repeats all tracks and 2 repeats the current one.
    virtual void SetRepeatType(int repeatType) = 0;
    virtual void SetShuffleMode(bool enable) = 0;
    virtual std::vector<int> GetPlayOrder() const = 0;
    virtual int GetCurrentMusic() const = 0;

    /// Stores plain audio as a file that can be played from that path. True when it was written.
    virtual bool Encrypt(Engine::ByteView data, const std::string& filePath) = 0;
    /// Whether the playlist holds just the tracks of these ids, in this order.
    virtual bool IsSamePlayList(const std::vector<int>& identifiers) const = 0;
    virtual std::string GetDebugInfo() const = 0;
};

}  // namespace Zentile
