/*
 * Drives a count-in through its popup's animator, whose speed, "Play" flag and current state hold
 * all that this code knows of the count.
 */
#include "shared/playing/controls/PlayStartPopup.h"

#include "engine/content/Registration.h"
#include "engine/motion/animator/Animator.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<PlayStartPopup> registration;
}

Task<Unit> PlayStartPopup::Open() {
    // Pause leaves the speed at 0, and a reopened count would stand still.
    GetAnimator().SetSpeed(1);
    return Show();
}

void PlayStartPopup::Close() {
    GetAnimator().Play("End");
}

void PlayStartPopup::Pause() {
    GetAnimator().SetSpeed(0);
}

bool PlayStartPopup::IsPlaying() const {
    return GetAnimator().GetBool("Play") || GetAnimator().CurrentState() == "Start";
}

}  // namespace Zentile
