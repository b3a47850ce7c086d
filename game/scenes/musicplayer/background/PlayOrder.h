#pragma once

#include <optional>
#include <random>
#include <vector>

namespace Zentile::Background {

enum class RepeatMode { Off = 0, One = 1, All = 2 };

/// In which order the tracks of a playlist are played, and which is the current one. A track is its place in
/// the playlist.
class PlayOrder {
public:
    explicit PlayOrder(unsigned seed = std::random_device()()) : _random(seed) {}

    /// Begins with another playlist, of which no track is current.
    void Reset(int trackCount);
    /// The current track stays current, and leads a shuffled order, so that all the others follow it.
    void SetShuffled(bool isShuffled);

    /// Turns a shuffled order round until it begins with that track. A plain one stays as it is.
    void LeadWith(int track);

    const std::vector<int>& Tracks() const { return _tracks; }
    /// The current track's position in `Tracks`, or -1.
    int CurrentPosition() const;
    /// The track that many positions on from `track`. The order is a ring unless repeat is off.
    std::optional<int> Beside(int track, int steps) const;

    std::optional<int> current;
    RepeatMode repeat = RepeatMode::Off;

private:
    int PositionOf(int track) const;
    void Arrange();

    std::vector<int> _tracks;
    bool _isShuffled = false;
    std::mt19937 _random;
};

}  // namespace Zentile::Background
