#pragma once

#include "engine/canvas/Group.h"
#include "engine/motion/animator/Animator.h"

namespace Zentile {

/// A layer over the sixteen panels that swallows touches while it is open ("Play/InputBlocker.template"). It
/// begins closed. With an `animator`, that decides what is seen of it; without one it is seen only while
/// open. No scene places it yet.
class PanelInputBlocker final : public Engine::Component {
public:
    void Open() { SetOpen(true); }
    void Close() { SetOpen(false); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override { SetBlocking(false); }

    void SetOpen(bool isOpen);
    void SetBlocking(bool isBlocking);

    Engine::Ref<Engine::Animator> _animator;
    Engine::Ref<Engine::Group> _area;
};

}  // namespace Zentile
