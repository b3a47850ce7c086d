/*
 * Registers the two components that stand for a track list's filter and order.
 */
#include "scenes/musicplayer/views/SoundListRules.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<SoundSelectFilter> filterRegistration;
const Engine::Registration<SoundSorter> sorterRegistration;

}  // namespace
}  // namespace Zentile
