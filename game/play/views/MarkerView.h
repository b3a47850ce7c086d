#pragma once

#include "engine/motion/animator/Animator.h"
#include "play/views/IConductor.h"

namespace Zentile {

/// The marker of one tap, or of a hold's head. It has no time of its own: it shows its animator's state
/// "Marker" at the point that the song has reached, and "Wait" outside its life.
class MarkerView final : public Engine::Component {
public:
    void SetAnimation(std::shared_ptr<Engine::AnimatorController> controller) {
        _animator->SetController(std::move(controller));
    }

    /// Whether the marker is still needed: false once the song has moved so far from its time, either way,
    /// that it may be destroyed.
    bool IsShowable() const;
    /// Shows the present moment. Each frame does so by itself.
    void Refresh();

    void Describe(Engine::Fields& fields) override;

    Engine::Ref<IPlayCoordinateSystem> Conductor;
    /// The note's time, in ms.
    std::int64_t Timing = 0;

private:
    void Wake() override;
    void Update() override { Refresh(); }

    double Age() const { return PlayCoordinateSystemSupport::Convert(Conductor.Get(), Timing); }

    Engine::Ref<Engine::Animator> _animator;
};

}  // namespace Zentile
