#pragma once

namespace Engine {

/// How scrolled content moves along one axis. Every step is exact, so the way is the same at any frame rate.
struct ScrollPhysics {
    /// The position is in canvas units, and the velocity in canvas units per second.
    float position = 0;
    float velocity = 0;

    /// Glides on, slowing down until it stops.
    void Coast(float seconds);
    /// Pulls the content to position 0 without swinging past it, and stops there.
    void SpringBack(float seconds);

    /// How far content yields when it is pulled `pull` beyond its end: less and less, never `viewLength`.
    static float Yield(float pull, float viewLength);
    /// The reverse of `Yield`.
    static float PullFor(float yield, float viewLength);
};

}  // namespace Engine
