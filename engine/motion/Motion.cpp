#include "engine/motion/Motion.h"

#include "engine/motion/animator/Animator.h"
#include "engine/time/Time.h"

namespace Engine::Motion {

void AdvanceTweens() {}

void AdvanceAnimations() {
    Movers<Animator>::AdvanceAll(Time::Step());
}

}  // namespace Engine::Motion
