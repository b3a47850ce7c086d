#pragma once

#include "core/model/Music.h"
#include "engine/canvas/Image.h"
#include "engine/text/Text.h"
#include "ui/mark/DifficultyIcon.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// Reveals one chart that was won, until the player taps. It takes no focus, and always answers true.
class GachaAquisitionPopup final : public PopupFrame<bool(Record<Music>, PlayDifficulty)> {
public:
    GachaAquisitionPopup() : PopupFrame({.focus = PopupManner::Focus::Never}) {}

    Engine::Task<bool> Open(Record<Music> music, PlayDifficulty difficulty) override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    bool Answer() const override { return true; }

    Engine::Ref<Engine::Image> _jacket;
    /// A second picture of the jacket, for the animation.
    Engine::Ref<Engine::Image> _jacketEffect;
    Engine::Ref<Engine::Text> _titleLabel;
    Engine::Ref<Engine::Text> _artistLabel;
    Engine::Ref<Engine::Image> _hold;
    Engine::Ref<DifficultyIcon> _difficultyIcon;
    Engine::Ref<Engine::Button> _nextButton;
};

}  // namespace Zentile
