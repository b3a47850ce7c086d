#include "engine/content/Registration.h"
#include "engine/controls/ScrollView.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Turns its `target` by each turn of the wheel over its own object that nothing nearer takes.
class WheelRelay final : public Component, public WheelHandler {
public:
    void Wheel(const WheelEvent& wheel) override { _target->Wheel(wheel); }
    void Describe(Fields& fields) override { fields.Required("target", _target); }

private:
    Ref<ScrollView> _target;
};

const Registration<WheelRelay> registration;

}  // namespace
}  // namespace Zentile
