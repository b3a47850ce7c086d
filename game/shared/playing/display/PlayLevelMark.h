#pragma once

#include "engine/canvas/Image.h"

namespace Zentile {

/// One of five pictures for a level ("Play/LevelMark.template"): up to 2, 4, 6, 8, and above. No scene places
/// it yet.
class PlayLevelMark final : public Engine::Component {
public:
    float Level() const { return _level; }
    void SetLevel(float level);

    void Describe(Engine::Fields& fields) override;

private:
    using Picture = std::shared_ptr<Engine::Sprite>;

    const Picture& PictureOf(float level) const;

    Picture _lowestLevel;
    Picture _lowLevel;
    Picture _middleLevel;
    Picture _highLevel;
    Picture _highestLevel;
    Engine::Ref<Engine::Image> _target;
    float _level = 0;
};

}  // namespace Zentile
