/*
 * Works sparks out from their age instead of moving them step by step: Emit stores a birth time
 * and starting values, and PaintSpark derives place, size and colour from them at each painting.
 * Advance moves the effect's own clock, emits the births that have come due and drops sparks whose
 * life is over. A paused effect leaves the movers' list, so its clock stands still until it is
 * roused by Play or Stop.
 */
#include "engine/motion/Particles.h"

#include "engine/canvas/Painter.h"
#include "engine/content/Registration.h"

namespace Engine {
namespace {

const Registration<Particles> registration;

template <class Kind>
void ReadOverLife(Fields& fields, std::string_view name, Curve& curve) {
    const auto value = fields.Find(name);
    if (!value) return;
    curve = Curve::Read(*value);
    // PaintSpark takes the value out with std::get, which throws on another kind, so the kind is
    // checked here, at the curve's beginning.
    if (!std::holds_alternative<Kind>(curve.At(0)))
        value->node.Fail(fmt::format("must be {}", KindOf(Kind{})));
}

}  // namespace

void Particles::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields.Optional("sprite", _sprite);
    fields.Optional("burst", _burst);
    fields.Optional("rate", _rate);
    fields.Optional("duration", _duration);
    fields.Optional("life", _life);
    fields.Optional("speed", _speed);
    fields.Optional("size", _size);
    fields.Optional("spin", _spin);
    fields.Optional("spread", _spread);
    fields.Optional("gravity", _gravity);
    fields.Optional("drag", _drag);
    fields.Optional("playsWhenEnabled", _playsWhenEnabled);
    ReadOverLife<float>(fields, "scale", _scale);
    ReadOverLife<Color>(fields, "tint", _tint);
    // Both ends count, since Pick takes a range in either order and PaintSpark divides by the
    // life.
    if (!(std::min(_life.x, _life.y) > 0)) fields.Fail("life", "must be more than 0");

    // Effects that stand side by side should not look like copies.
    const std::string path = GetObject().Path();
    std::seed_seq seed(path.begin(), path.end());
    _random.seed(seed);
}

void Particles::Play() {
    // Without a rate IsEmitting is false, so each Play outside a pause gives another burst. Sparks
    // still in the air stay.
    if (_status != Status::Paused && !IsEmitting()) {
        _playedAt = _now;
        _births = 0;
        for (int spark = 0; spark < _burst; ++spark) Emit(_now);
    }
    _status = Status::Playing;
    Movers<Particles>::Rouse(*this);
}

void Particles::Pause() {
    if (IsPlaying()) _status = Status::Paused;
}

void Particles::Stop() {
    _status = Status::Stopped;
    // Sparks frozen by a pause need to be roused to live out their lives.
    Movers<Particles>::Rouse(*this);
}

void Particles::Enabled() {
    if (_playsWhenEnabled && IsStopped()) Play();
    Movers<Particles>::Rouse(*this);
}

void Particles::Disabled() {
    _status = Status::Stopped;
    _sparks.clear();
}

bool Particles::Advance(float seconds) {
    if (!IsRunning() || _status == Status::Paused) return false;
    _now += seconds;
    // Births are counted from the start, not summed up, so a long step catches up with the right
    // times: at a rate of 30, a first step of 0.05 seconds emits at 0 and 0.033.
    for (; IsEmitting() && NextBirth() <= _now; ++_births) Emit(NextBirth());
    std::erase_if(_sparks, [this](const Spark& spark) { return _now >= spark.birth + spark.life; });
    if (_sparks.empty() && !IsEmitting()) _status = Status::Stopped;
    return IsPlaying() || !_sparks.empty();
}

void Particles::Emit(double birth) {
    const Affine heading = Affine::From({}, Pick({-_spread / 2, _spread / 2}), {1, 1});
    _sparks.push_back({.birth = birth,
                       .life = Pick(_life),
                       .origin = {Pick({0, 1}), Pick({0, 1})},
                       .velocity = heading.yAxis * Pick(_speed),
                       .size = Pick(_size),
                       .spin = Pick(_spin)});
}

float Particles::Pick(Vector2 range) {
    // The standard distribution would take two logarithms for each number.
    constexpr auto kSpan = static_cast<float>(decltype(_random)::max());
    return std::lerp(range.x, range.y, static_cast<float>(_random() - decltype(_random)::min()) / kSpan);
}

void Particles::Paint(Painter& painter) {
    if (_sparks.empty()) return;
    painter.UseSprite(_sprite.get(), _sprite ? std::max(_size.x, _size.y) / _sprite->Size().x : 1);
    for (const Spark& spark : _sparks) PaintSpark(painter, spark);
}

void Particles::PaintSpark(Painter& painter, const Spark& spark) const {
    const auto age = static_cast<float>(_now - spark.birth);
    // The integral of a speed that decays exponentially: with a drag of 2, half a second of age
    // counts as (1 - 1/e) / 2, about 0.32 seconds of flight. Gravity is not slowed.
    const float flight = _drag > 0 ? -std::expm1(-_drag * age) / _drag : age;
    const Vector2 centre =
        painter.Bounds().At(spark.origin) + spark.velocity * flight + _gravity * (age * age / 2);
    // Halved because the corners below run from -1 to 1.
    const float half = spark.size * std::get<float>(_scale.At(age / spark.life)) / 2;
    const Affine place = Affine::From(centre, spark.spin * age, {half, half});
    const Color tint = std::get<Color>(_tint.At(age / spark.life));

    static constexpr int kIndices[] = {0, 1, 2, 0, 2, 3};
    const Painter::Point corners[] = {{place * Vector2{-1, -1}, {0, 1}, tint},
                                      {place * Vector2{-1, 1}, {0, 0}, tint},
                                      {place * Vector2{1, 1}, {1, 0}, tint},
                                      {place * Vector2{1, -1}, {1, 1}, tint}};
    painter.Triangles(corners, kIndices);
}

}  // namespace Engine
