/*
 * Registers `PlaySelectCache` with the engine; its accessors are defined inside the class.
 */
#include "records/local/PlaySelectCache.h"

#include "engine/content/Registration.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<PlaySelectCache> registration;

}  // namespace
}  // namespace Zentile
