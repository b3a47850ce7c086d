#pragma once

#include <random>

#include "engine/canvas/Graphic.h"
#include "engine/canvas/Sprite.h"
#include "engine/motion/Movers.h"
#include "engine/motion/clip/Curve.h"

namespace Engine {

/// Sparks that are born anywhere in its rect and fly off around its up direction. They live in the rect's
/// plane, so turning the rect turns the effect. They are the same at every frame rate, and gone when it is
/// disabled.
///
///     Particles:
///       sprite: Ui/Glow.png
///       burst: 24                 # at once, when it is played
///       rate: 30                  # a second, for `duration` seconds or, without one, until it is stopped
///       life: [0.4, 0.8]          # seconds; this and the next three are one number or [least, most]
///       speed: [200, 500]         # units a second
///       size: [24, 48]
///       spin: [-90, 90]           # degrees a second
///       spread: 360               # degrees
///       gravity: [0, -600]
///       drag: 2                   # how quickly the first speed dies away, per second
///       scale: {0: 1, 1: 0}       # over a life, from 0 to 1
///       tint: {0: $paper, 1: [$gold, 0]}
///       playsWhenEnabled: true
class Particles final : public Graphic {
public:
    /// Goes on after a pause; otherwise begins anew, unless it is still giving out sparks.
    void Play();
    /// Freezes the sparks where they are.
    void Pause();
    /// Gives out no more; those in the air live out their lives.
    void Stop();

    /// True from `Play` until the effect is paused or stopped, or its last spark has died.
    bool IsPlaying() const { return _status == Status::Playing; }
    bool IsStopped() const { return _status == Status::Stopped; }
    std::size_t Count() const { return _sparks.size(); }

    void Describe(Fields& fields) override;
    void Paint(Painter& painter) override;

private:
    friend class Movers<Particles>;

    enum class Status { Stopped, Playing, Paused };

    struct Spark {
        double birth;
        float life;
        /// Where the spark was born, in fractions of the rect.
        Vector2 origin;
        Vector2 velocity;
        float size;
        float spin;
    };

    void Enabled() override;
    void Disabled() override;

    bool Advance(float seconds);
    bool IsEmitting() const {
        return !IsStopped() && _rate > 0 && (!_duration || NextBirth() < _playedAt + *_duration);
    }
    double NextBirth() const { return _playedAt + static_cast<double>(_births) / _rate; }
    void Emit(double birth);
    float Pick(Vector2 range);
    void PaintSpark(Painter& painter, const Spark& spark) const;

    std::shared_ptr<Sprite> _sprite;
    int _burst = 0;
    float _rate = 0;
    std::optional<float> _duration;
    Vector2 _life{1, 1};
    Vector2 _speed;
    Vector2 _size{32, 32};
    Vector2 _spin;
    float _spread = 360;
    Vector2 _gravity;
    float _drag = 0;
    Curve _scale{1.f};
    Curve _tint{Color{}};
    bool _playsWhenEnabled = false;

    Status _status = Status::Stopped;
    double _now = 0;
    double _playedAt = 0;
    std::int64_t _births = 0;
    std::vector<Spark> _sparks;
    std::minstd_rand _random;
    bool _isRoused = false;
};

}  // namespace Engine
