#pragma once

#include "engine/object/Component.h"

namespace Zentile {

/// Starts the show of the animator beside it over.
class ShowReset final : public Engine::Component {
public:
    /// Fires the trigger "Reset".
    void Reset();

private:
    void AddNeeded(Engine::Object& object) override;
};

}  // namespace Zentile
