#pragma once

#include "core/scene/ContextMutex.h"
#include "engine/controls/Button.h"
#include "ui/focus/FocusHierarchyContext.h"

namespace Zentile {

/// Goes back to the previous scene, or home when there is none, on the back key, while its scene is unlocked
/// and the focus stack `LeavesBackToScene`. Without a `focusHierarchy` the key does nothing. Its optional
/// `button` goes back too, whenever the scene is unlocked.
class BackReturn final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    bool MayLeave() const;
    Engine::Task<> Leave();

    Engine::Ref<ContextMutex> _mutex;
    Engine::Ref<FocusHierarchyContext> _focusHierarchy;
    Engine::Ref<Engine::Button> _button;
};

}  // namespace Zentile
