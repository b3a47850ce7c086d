#pragma once

#include <optional>

#include "core/chart/PlayResult.h"
#include "engine/object/Component.h"

namespace Zentile {

/// Carries the result that is being shown to the clips of the timeline beside it.
class PlayResultHolder final : public Engine::Component {
public:
    const std::optional<PlayResult>& Result() const { return _result; }
    void SetResult(std::optional<PlayResult> result) { _result = result; }

private:
    std::optional<PlayResult> _result;
};

}  // namespace Zentile
