/*
 * Hands the frame's time step to the tweens and, in a second call, to four lists of movers, whose
 * order lets what an earlier list rouses in a later one move in the same frame.
 */
#include "engine/motion/Motion.h"

#include "engine/motion/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/motion/animator/Animator.h"
#include "engine/motion/solid/FreeBody.h"
#include "engine/motion/timeline/TimelinePlayer.h"
#include "engine/time/Time.h"

namespace Engine::Motion {

void AdvanceTweens() {
    Tween::AdvanceAll(Time::Step());
}

void AdvanceAnimations() {
    const float seconds = Time::Step();
    Movers<Animator>::AdvanceAll(seconds);
    Movers<TimelinePlayer>::AdvanceAll(seconds);
    Movers<Particles>::AdvanceAll(seconds);
    Movers<FreeBody>::AdvanceAll(seconds);
}

}  // namespace Engine::Motion
