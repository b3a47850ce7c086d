/*
 * Counts how many turns the player spends in one situation, in one scene and under one lock, and
 * throws when a stay gets too long. See carries on all three stays before it judges them.
 * IsLingering reads the same counts against a fifth of the limits, so it can warn well before an
 * error.
 */
#include "app/testing/shaker/DeadEndWatch.h"

#include "app/tour/Tourist.h"
#include "engine/base/Errors.h"
#include "engine/time/Time.h"

namespace Zentile::Shaker {
namespace {

using namespace Engine;

constexpr int kMostTurnsInASituation = 500;
constexpr int kMostTurnsInAScene = 2000;
/// This is longer than the longest wait that is meant, which is that for friends in a room.
constexpr double kLongestWaitSeconds = 240;

}  // namespace

void DeadEndWatch::See(const View& view) {
    _inSituation.Continue(view.Situation());
    _inScene.Continue(Tour::SceneName(view.scene));
    _underLock.Continue(Tour::SceneName(view.scene));
    // Only an unbroken run of locked turns adds up; one turn without a lock drops the stay.
    if (!view.isLocked) _underLock = {};

    if (_inSituation.IsEndless()) throw Error("nothing leads on from " + _inSituation.place);
    if (_underLock.IsEndless()) throw Error("the lock of " + _underLock.place + " stays");
    if (_inScene.turns > kMostTurnsInAScene) throw Error("nothing leads out of " + _inScene.place);
}

bool DeadEndWatch::IsLingering() const {
    // This begins with turn 101 in a situation or under a lock, and turn 401 in a scene.
    return std::max(_inSituation.turns, _underLock.turns) > kMostTurnsInASituation / 5 ||
           _inScene.turns > kMostTurnsInAScene / 5;
}

void DeadEndWatch::Stay::Continue(std::string_view now) {
    if (now != place) *this = {.place = std::string(now), .since = Time::Real()};
    ++turns;
}

bool DeadEndWatch::Stay::IsEndless() const {
    // Both limits must be passed: 501 quick turns within ten seconds are no dead end, nor are a
    // few turns in 300 seconds.
    return turns > kMostTurnsInASituation && Time::Real() - since > kLongestWaitSeconds;
}

}  // namespace Zentile::Shaker
