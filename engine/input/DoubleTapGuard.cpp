#include "engine/input/DoubleTapGuard.h"

#include "engine/lifetime/Services.h"
#include "engine/time/Time.h"

namespace Engine {

void DoubleTapGuard::SetSeconds(double seconds) {
    Services::State<DoubleTapGuard>()._seconds = seconds;
}

bool DoubleTapGuard::Covers(const Object& object) {
    const double seconds = Services::State<DoubleTapGuard>()._seconds;
    for (const Object* part = &object; part; part = part->Parent()) {
        if (!Time::HasPassed(part->AppearedAt() + seconds, Time::Game())) return true;
    }
    return false;
}

}  // namespace Engine
