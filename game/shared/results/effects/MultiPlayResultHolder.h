#pragma once

#include <optional>

#include "engine/object/Component.h"
#include "matching/protocol/Messages.h"

namespace Zentile {

/// Carries the result of a match to the clips of the timeline beside it. After a single play it has none.
class MultiPlayResultHolder final : public Engine::Component {
public:
    const std::optional<MatchingPlay::MultiPlayResult>& PlayResult() const { return _playResult; }
    void SetPlayResult(std::optional<MatchingPlay::MultiPlayResult> result) {
        _playResult = std::move(result);
    }

private:
    std::optional<MatchingPlay::MultiPlayResult> _playResult;
};

}  // namespace Zentile
