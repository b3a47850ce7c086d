#pragma once

#include "engine/canvas/Image.h"
#include "engine/text/Text.h"
#include "scenes/editor/model/RhythmDivision.h"

namespace Zentile {

/// One beat on the timeline's ruler: the image beside it shows its grid, and the first beat of a bar has the
/// bar's number.
class PreviewRhythmSectionView final : public Engine::Component {
public:
    RhythmDivision Division() const { return _division; }
    void SetDivision(RhythmDivision division);

    /// The number on the label; 0 when there is none.
    int MeasureIndex() const;
    void SetMeasureIndex(int index) { _label->SetText(std::to_string(index)); }

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { object.GetOrAdd<Engine::Image>(); }
    void Start() override { SetDivision(_division); }

    Engine::Ref<Engine::Text> _label;
    std::shared_ptr<Engine::Sprite> _noDivideSprite;
    std::shared_ptr<Engine::Sprite> _halfDevideSprite;
    std::shared_ptr<Engine::Sprite> _quaterDevideSprite;
    std::shared_ptr<Engine::Sprite> _eighthDevideSprite;
    std::shared_ptr<Engine::Sprite> _thridDevideSprite;
    std::shared_ptr<Engine::Sprite> _sixthDevideSprite;
    RhythmDivision _division = RhythmDivision::None;
};

}  // namespace Zentile
