#include <cmath>
#include <numbers>

#include "engine/canvas/Rect.h"
#include "engine/content/Registration.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Turns its rect towards another. `offsetAngle` is the way it points at rest, in degrees anticlockwise from
/// the right: up, unless set. No scene places it yet.
class TargetDirectionTracker final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Optional("target", _target);
        fields.Optional("offsetAngle", _offsetAngle);
    }

private:
    void AddNeeded(Object& object) override { object.GetOrAdd<Rect>(); }

    void Update() override {
        if (!_target) return;
        Rect& self = *GetObject().Get<Rect>();
        self.SetWorldRotation(DegreesOf(_target->WorldPosition() - self.WorldPosition()) - _offsetAngle);
    }

    static float DegreesOf(Vector2 way) {
        constexpr float kShortestWay = 1e-5f;
        return way.Length() > kShortestWay ? std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float> : 0;
    }

    Ref<Rect> _target;
    float _offsetAngle = 90;
};

const Registration<TargetDirectionTracker> registration;

}  // namespace
}  // namespace Zentile
