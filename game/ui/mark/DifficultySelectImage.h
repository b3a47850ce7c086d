#pragma once

#include <array>

#include "core/chart/PlayDifficulty.h"
#include "engine/canvas/Image.h"
#include "engine/controls/Button.h"

namespace Zentile {

/// The picture of the chosen difficulty ("Ui/Marks/DifficultySelect.template"). Each click of its optional
/// `switchButton` goes on to the next one, and from the hardest to the easiest.
class DifficultySelectImage final : public Engine::Component {
public:
    PlayDifficulty Difficulty() const { return _selected; }
    /// Shows the difficulty's picture. It does nothing without the image, or for a number that is no
    /// difficulty.
    void SetDifficulty(PlayDifficulty difficulty);
    /// Emits each difficulty that is set, also when it is the same as before.
    Engine::Stream<PlayDifficulty> OnChangeDifficulty() const { return _onChangeDifficulty.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    /// The pictures, indexed by difficulty.
    std::array<std::shared_ptr<Engine::Sprite>, 3> _sprites;
    Engine::Ref<Engine::Image> _difficulty;
    Engine::Ref<Engine::Button> _switchButton;
    PlayDifficulty _selected = PlayDifficulty::Basic;
    Engine::Subject<PlayDifficulty> _onChangeDifficulty{*this};
};

}  // namespace Zentile
