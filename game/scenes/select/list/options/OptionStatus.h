#pragma once

#include "engine/canvas/Image.h"
#include "scenes/select/model/MusicFilter.h"
#include "ui/mode/ActivityModeHolder.h"

namespace Zentile {

/// Shows its `image` while the filter hides anything. In the `Plus` mode the rules on locks and festivals do
/// not count.
class OptionStatus final : public Engine::Component {
public:
    /// Shows or hides the image. This runs by itself at the start, and whenever the filter or the mode
    /// changes.
    void Reset();

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    bool IsInForce() const;

    Engine::Ref<ActivityModeHolder> _currentMode;
    Engine::Ref<MusicFilter> _filter;
    Engine::Ref<Engine::Image> _image;
};

}  // namespace Zentile
