/*
 * Registers PlayerAccountRecords with the engine; no other behaviour is defined here.
 */
#include "records/player/PlayerAccountRecords.h"

#include "engine/content/Registration.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<PlayerAccountRecords> registration;

}  // namespace
}  // namespace Zentile
