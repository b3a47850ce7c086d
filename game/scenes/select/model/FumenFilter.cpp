/*
 * Registers the `FumenFilter` component with the engine through one static object.
 */
#include "scenes/select/model/FumenFilter.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {
const Engine::Registration<FumenFilter> registration;
}
}  // namespace Zentile
