/*
 * Registers `MusicPlayerStatus` with the engine through one static object.
 */
#include "scenes/musicplayer/MusicPlayerStatus.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<MusicPlayerStatus> registration;

}  // namespace
}  // namespace Zentile
