/*
 * Gives the share of a marker's life that one frame takes.
 */
#include "play/views/NormalizedFumenSpace.h"

#include "engine/content/Registration.h"
#include "engine/time/Time.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<NormalizedFumenSpace> registration;

}  // namespace

float NormalizedFumenSpace::Speed() const {
    // A life is 0.8 s, so a step of 0.02 s gives 0.025.
    return Time::Step() / LifeTime;
}

void NormalizedFumenSpace::Describe(Fields& fields) {
    fields.Optional("drawOffset", _drawOffsetMs);
}

}  // namespace Zentile
