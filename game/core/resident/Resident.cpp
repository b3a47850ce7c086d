/*
 * Registers the `Resident` component with the engine as the program's static objects are built.
 */
#include "core/resident/Resident.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<Resident> registration;

}  // namespace
}  // namespace Zentile
