#pragma once

#include <cstdint>

namespace Zentile {

/// The song's clock. Positions are ms of song time, and stand still within a frame.
class IConductor {
public:
    virtual ~IConductor() = default;

    virtual std::int64_t CurrentPosition() const = 0;
    /// The position with the player's display adjustment: what the picture shows.
    virtual std::int64_t CurrentDrawPosition() const = 0;
    /// The position with the player's judge adjustment: what touches are judged against.
    virtual std::int64_t CurrentJudgePosition() const = 0;
};

/// A conductor that also tells how long a marker lives, in ms.
class IPlayCoordinateSystem : public IConductor {
public:
    /// How long a marker is shown before its note's time.
    virtual std::int64_t FrontStride() const = 0;
    /// How long a marker is shown after its note's time.
    virtual std::int64_t BackStride() const = 0;
    /// How long a marker is shown in all. Because of rounding it need not be the sum of the other two.
    virtual std::int64_t Stride() const = 0;
};

class IBeatConductor {
public:
    virtual ~IBeatConductor() = default;

    /// How much of the present beat has passed, from 0 to 1.
    virtual double BeatPosition() const = 0;
};

namespace PlayCoordinateSystemSupport {

/// How far the marker of a note at `position` is in its life: 0 as it appears and 1 as it vanishes, less
/// before and more after. With the strides of a `SessionPlayer` the note's own time is 0.64625.
inline double Convert(const IPlayCoordinateSystem* system, std::int64_t position) {
    if (!system) return 0;
    const std::int64_t left = position - system->CurrentDrawPosition() + system->BackStride();
    return 1 - static_cast<double>(left) / static_cast<double>(system->Stride());
}

}  // namespace PlayCoordinateSystemSupport
}  // namespace Zentile
