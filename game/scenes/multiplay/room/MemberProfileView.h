#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/motion/animator/Animator.h"
#include "engine/text/Text.h"
#include "ui/text/TextInjectContainer.h"

namespace Zentile {

/// The panel of one member of a room. The animator beside it has the states "Idle", in which it is hidden,
/// and "Appear". Each of its parts may be missing.
class MemberProfileView final : public Engine::Component {
public:
    std::string Name() const { return _nameView->GetText(); }
    void SetName(std::string name) { _nameView->SetText(std::move(name)); }
    /// The level on the label; 0 when none is shown.
    int Level() const;
    void SetLevel(int level) { _levelView->Set("Level", std::to_string(level)); }

    bool IsVisible() const { return _animator->CurrentState() != "Idle"; }
    /// Lets the panel appear, or hides it. One that is appearing or shown already does not appear anew.
    void SetVisible(bool isVisible);

    bool IsPreparedMarkVisible() const { return _preparedMark && _preparedMark->GetObject().IsActive(); }
    void SetPreparedMarkVisible(bool isVisible) { _preparedMark->GetObject().SetActive(isVisible); }

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { _animator = object.GetOrAdd<Engine::Animator>(); }

    Engine::Ref<Engine::Text> _nameView;
    Engine::Ref<TextInjectContainer> _levelView;
    Engine::Ref<Engine::Animator> _animator;
    Engine::Ref<Engine::Graphic> _preparedMark;
};

}  // namespace Zentile
