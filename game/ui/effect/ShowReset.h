#pragma once

#include "engine/object/Component.h"

namespace Zentile {

/// Makes the animator beside it play its entrance again from the start.
class ShowReset final : public Engine::Component {
public:
    /// Fires the trigger "Reset".
    void Reset();

private:
    void AddNeeded(Engine::Object& object) override;
};

}  // namespace Zentile
