/*
 * Plays motions as segments on one time line, each with a start, a length, an ease and a step
 * function. The movers' list calls State::Advance, which moves the time on through MoveTo, and
 * MoveTo steps the segments that the time has reached. The handle's changes go through Alive,
 * which gives null once the tween has ended. Steps and callbacks may rewind or kill the tween that
 * is calling them, so the code copies what it calls and looks at the state again afterwards.
 */
#include "engine/motion/Tween.h"

#include <algorithm>

#include "engine/canvas/Group.h"
#include "engine/canvas/Rect.h"
#include "engine/motion/Movers.h"
#include "engine/motion/solid/Cube.h"
#include "engine/task/CompletionSource.h"
#include "engine/time/Time.h"

namespace Engine {

/// Its life is the tween's: killing ends it. Callbacks may do anything to it, so callers hold it meanwhile.
class Tween::State final : public Lifetime {
public:
    // Segments are copied for each call, so the function is shared: Towards keeps its starting
    // value inside it, and a copy would look for a new one each time.
    struct Segment {
        double start;
        double seconds;
        Ease ease;
        std::shared_ptr<std::function<void(float)>> step;
    };

    std::vector<Segment> segments;
    double length = 0;
    bool loops = false;
    bool isKeptAtEnd = false;
    bool isPlaying = false;
    std::function<void()> onStart, onComplete, onKill;
    std::vector<CompletionSource<>> waiters;

    /// Makes a state that the owner holds, until either ends.
    static std::shared_ptr<State> OwnedBy(Lifetime& owner) {
        const auto state = std::make_shared<State>();
        if (auto home = owner.TaskHome()) state->_home = std::move(home);
        state->Keep(owner.WhenEnded([state] { state->Discard(); }));
        return state;
    }

    void Play() {
        // A tween that is kept at its end stays complete until it is rewound, so Restart rewinds
        // first.
        isPlaying = !_isComplete && !HasEnded();
        Movers<State>::Rouse(*this);
    }

    void Rewind() {
        // Counts the segments that are over and the one that may be under way. With three of one
        // second each and a time of 1.5, _next is 1 and the first two are put back.
        const std::size_t begun = _hasStarted ? std::min(_next + 1, segments.size()) : 0;
        const double reached = std::exchange(_time, 0);
        _next = 0;
        ++_run;
        isPlaying = _hasStarted = _isComplete = false;
        StepBack(begun, reached);
    }

    void Complete() {
        if (!MoveTo(length)) return;
        isPlaying = false;
        _isComplete = true;
        Call(onComplete);
        if (!_isComplete) return;  // The callback has restarted it.
        if (isKeptAtEnd) {
            // Taken out first, since a released waiter may wait again and add to the list.
            Release(std::exchange(waiters, {}));
        } else {
            Kill();
        }
    }

    void Kill() {
        // Both are taken out before Discard, which would clear the callback and drop the waiters
        // instead of completing them. A second kill finds neither.
        const auto killed = std::exchange(onKill, {});
        const auto waiting = std::exchange(waiters, {});
        Discard();
        Call(killed);
        Release(waiting);
    }

private:
    friend class Movers<State>;

    static void Release(const std::vector<CompletionSource<>>& waiting) {
        for (const CompletionSource<>& waiter : waiting) waiter.Complete();
    }

    /// Also lets go of the callbacks, which may well hold a handle to it.
    void Discard() {
        isPlaying = false;
        ++_run;
        End();
        segments.clear();
        onStart = onComplete = onKill = nullptr;
        for (const CompletionSource<>& waiter : std::exchange(waiters, {})) waiter.Drop();
    }

    bool Advance(float seconds) {
        if (!isPlaying) return false;
        const auto pin = Pin();
        const Home::Scope scope(_home);
        if (!std::exchange(_hasStarted, true)) Call(onStart);
        if (!isPlaying) return false;

        const double time = _time + seconds;
        if (!Time::HasPassed(length, time)) {
            MoveTo(time);
        } else if (!loops || length == 0) {
            Complete();
        } else if (MoveTo(length)) {
            // The time beyond the end goes into the next round: with a length of 2, a step from
            // 1.9 to 2.2 plays to 2, puts the segments back and plays to 0.2. Whole rounds in a
            // long step are skipped.
            _next = 0;
            StepBack(segments.size(), length);
            MoveTo(std::fmod(std::max(time - length, 0.0), length));
        }
        return isPlaying;
    }

    /// Plays on to `time`. False when a step rewound or killed the tween.
    bool MoveTo(double time) {
        const int run = _run;
        _time = time;
        // One step can finish a segment and begin the next: with two of one second, going from 0.9
        // to 1.3 gives the first a 1 and the second its eased 0.3.
        while (run == _run && _next < segments.size() && segments[_next].start <= time) {
            const Segment segment = segments[_next];
            const bool isOver = Time::HasPassed(segment.start + segment.seconds, time);
            // Moved on before the call, for a step that rewinds sets _next to 0 and must not have
            // it raised afterwards.
            if (isOver) ++_next;
            Step(segment,
                 isOver ? 1
                        : EaseFunction::Apply(segment.ease,
                                              static_cast<float>((time - segment.start) / segment.seconds)));
            if (!isOver) break;
        }
        return run == _run && !HasEnded();
    }

    /// Puts segments back to their beginnings, last first, so that what several move ends where the first
    /// found it.
    void StepBack(std::size_t count, double reached) {
        // The size is checked again each time, since a step that kills the tween empties the list.
        while (count-- > 0 && count < segments.size()) {
            // A segment that was not reached may have yet to take its starting value, and must not
            // take it now.
            if (segments[count].start <= reached) Step(segments[count], 0);
        }
    }

    // Both take their own copy, since the call may kill the tween.
    static void Step(Segment segment, float part) {
        Log::Guarded("A tween's step", [&] { (*segment.step)(part); });
    }

    static void Call(std::function<void()> callback) {
        if (callback) Log::Guarded("A tween's callback", callback);
    }

    std::shared_ptr<Home> _home = Home::Current();
    double _time = 0;
    /// The first segment that is not over.
    std::size_t _next = 0;
    // Changes with each rewind and at the end, which tells a MoveTo under way that a step has cut
    // it short.
    int _run = 0;
    bool _hasStarted = false;
    bool _isComplete = false;
    bool _isRoused = false;
};

namespace {

/// Mixes from what `get` gives at the first step. The target is held by handle, for a sequence may outlive
/// it.
template <class Target, class Value>
Tween Towards(Target& target, auto get, auto set, Value to, auto mix, float seconds, Ease ease) {
    // Once found, the start is kept, so a loop or a restart begins from the same value even if the
    // target has moved since.
    const auto step = [=, handle = Ref(target), from = std::optional<Value>()](float part) mutable {
        if (!from) from = std::invoke(get, *handle);
        std::invoke(set, *handle, mix(*from, to, part));
    };
    return Tween::Value(target, seconds, step, ease);
}

float MixNumbers(float from, float to, float part) {
    return std::lerp(from, to, part);
}

}  // namespace

Tween Tween::Value(Lifetime& owner, float seconds, std::function<void(float)> step, Ease ease) {
    const Tween tween = Sequence(owner);
    if (const auto state = tween.Alive()) {
        state->length = std::max(0.f, seconds);
        state->segments.push_back(
            {0, state->length, ease, std::make_shared<decltype(step)>(std::move(step))});
        state->Play();
    }
    return tween;
}

Tween Tween::MoveX(Rect& rect, float anchoredX, float seconds, Ease ease) {
    const auto get = [](const Rect& own) { return own.AnchoredPosition().x; };
    const auto set = [](Rect& own, float x) { own.SetAnchoredPosition({x, own.AnchoredPosition().y}); };
    return Towards(rect, get, set, anchoredX, MixNumbers, seconds, ease);
}

Tween Tween::Fade(Group& group, float alpha, float seconds, Ease ease) {
    return Towards(group, &Group::Alpha, &Group::SetAlpha, alpha, MixNumbers, seconds, ease);
}

Tween Tween::Turn(Cube& cube, const Rotation& rotation, float seconds, Ease ease) {
    return Towards(cube, &Cube::GetRotation, &Cube::SetRotation, rotation, Rotation::Between, seconds, ease);
}

Tween Tween::Sequence(Lifetime& owner) {
    return Tween(State::OwnedBy(owner));
}

const Tween& Tween::Append(const Tween& next) const {
    const auto state = Alive(), appended = next.Alive();
    if (!state || !appended) return *this;
    for (State::Segment segment : appended->segments) {
        // Counts from the full length, waits included: after 2 seconds, a segment that began at
        // 0.5 begins at 2.5. The copy shares its function, so killing `next` does not harm it.
        segment.start += state->length;
        state->segments.push_back(std::move(segment));
    }
    state->length += appended->length;
    appended->Kill();
    return *this;
}

const Tween& Tween::AppendWait(float seconds) const {
    if (const auto state = Alive()) state->length += std::max(0.f, seconds);
    return *this;
}

const Tween& Tween::Loop() const {
    if (const auto state = Alive()) state->loops = true;
    return *this;
}

const Tween& Tween::KeepAtEnd() const {
    if (const auto state = Alive()) state->isKeptAtEnd = true;
    return *this;
}

const Tween& Tween::OnStart(std::function<void()> callback) const {
    if (const auto state = Alive()) state->onStart = std::move(callback);
    return *this;
}

const Tween& Tween::OnComplete(std::function<void()> callback) const {
    if (const auto state = Alive()) state->onComplete = std::move(callback);
    return *this;
}

const Tween& Tween::OnKill(std::function<void()> callback) const {
    if (const auto state = Alive()) state->onKill = std::move(callback);
    return *this;
}

bool Tween::IsPlaying() const {
    return _state && _state->isPlaying;
}

void Tween::Play() const {
    if (const auto state = Alive()) state->Play();
}

void Tween::Pause() const {
    if (const auto state = Alive()) state->isPlaying = false;
}

void Tween::Rewind() const {
    if (const auto state = Alive()) state->Rewind();
}

void Tween::Restart() const {
    Rewind();
    Play();
}

void Tween::Kill() const {
    if (const auto state = Alive()) state->Kill();
}

Task<> Tween::Finished(CancelToken token) const {
    if (const auto state = Alive(); state && state->isPlaying) {
        const Task<> ended = state->waiters.emplace_back().GetTask();
        // Complete brings the target to its end values; Kill ends even a tween that is kept there,
        // and releases the waiter.
        const Subscription cancelling = WhenCancelled(token, [state] {
            state->Complete();
            state->Kill();
        });
        co_await ended;
    }
    // Tells a cancelled wait from a finished one, as both complete the task.
    ThrowIfCancelled(token);
}

void Tween::AdvanceAll(float seconds) {
    Movers<State>::AdvanceAll(seconds);
}

std::shared_ptr<Tween::State> Tween::Alive() const {
    return _state && !_state->HasEnded() ? _state : nullptr;
}

}  // namespace Engine
