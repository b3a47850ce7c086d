#pragma once

#include "engine/text/Text.h"
#include "scenes/settings/pages/EditingPage.h"

namespace Zentile {

/// The page of the touch range: how far beyond a panel a finger still presses it.
class TouchSetting final : public EditingPage {
public:
    int DefaultTouchLevel() const { return _touch.saved; }
    void SetDefaultTouchLevel(int level) { SetSaved(_touch, level); }

    int CurrentTouchLevel() const { return _touch.Current(); }
    void SetCurrentTouchLevel(int level) { _touch.SetCurrent(level); }

    Engine::Stream<int> OnChangeTouchLevel() const { return _touch.onChange.AsStream(); }

    bool IsChanged() const override { return _touch.IsChanged(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void ResetToFactory() override { SetCurrentTouchLevel(0); }

    Level _touch{*this};
    Engine::Ref<Engine::Text> _sliderText;
};

}  // namespace Zentile
