/*
 * Registers the skin type during static initialisation and reads its two animations from its
 * fields; both must be there.
 */
#include "play/session/MarkerAssetPacket.h"

#include "engine/content/Registration.h"
#include "engine/motion/animator/AnimatorController.h"

namespace Zentile {
namespace {

const Engine::Registration<MarkerAssetPacket> registration;

}  // namespace

void MarkerAssetPacket::Describe(Engine::Fields& fields) {
    fields.Required("marker", _marker);
    fields.Required("effect", _effect);
}

}  // namespace Zentile
